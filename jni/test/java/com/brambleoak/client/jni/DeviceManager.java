package com.brambleoak.client.jni;

import java.lang.ref.WeakReference;
import java.util.ArrayList;
import java.util.List;

public class DeviceManager {
    private static final List<String> calls = new ArrayList<>();
    private static final List<WeakReference<String>> passed = new ArrayList<>();

    private static String network = "";

    // For the test.
    public static void setNetwork(String status) { network = status; }

    public static void load(String library) { System.load(library); }

    public static void note(String call) { calls.add(call); }

    public static String takeCalls() {
        String all = String.join("\n", calls);
        calls.clear();
        return all;
    }

    public static void callBack(String action, String parameter) throws InterruptedException {
        Thread thread = new Thread(() -> nativeCallAction(action, parameter));
        thread.start();
        thread.join();
    }

    public static String countStillHeld() {
        System.gc();
        int held = 0;
        for (WeakReference<String> text : passed) if (text.get() != null) held++;
        return held + " of " + passed.size();
    }

    private static String pass(String text) {
        passed.add(new WeakReference<>(text));
        return text;
    }

    // What the game calls.
    public static native void nativeCallAction(String action, String parameter);

    public static String isIphoneX() { return "1"; }

    public static String getCpuTime() { return pass(new String("1234 seconds")); }

    public static String getNetworkStatus() {
        if (network.isEmpty()) throw new IllegalStateException("no radio");
        return network;
    }

    public static void openDownloadUrl(String link) { note("openDownloadUrl " + pass(link)); }

    public static void exit() { note("exit"); }
}
