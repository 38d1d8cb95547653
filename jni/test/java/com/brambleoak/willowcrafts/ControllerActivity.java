package com.brambleoak.willowcrafts;

import com.brambleoak.client.jni.DeviceManager;

public class ControllerActivity {
    public static native void nativeCallOnApplicatinStart();

    public static void startFromThread() throws InterruptedException {
        Thread thread = new Thread(ControllerActivity::nativeCallOnApplicatinStart);
        thread.start();
        thread.join();
    }

    public static void startPurchase(String request) { DeviceManager.note("startPurchase " + request); }

    public static String isAdvertisementReady(String unused) { return "[" + unused + "] \uD83D\uDE00 é"; }

    public static String showAppOpenAds() { return null; }
}
