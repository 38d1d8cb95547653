package com.brambleoak.willowcrafts;

import com.brambleoak.client.jni.DeviceManager;

import java.util.ArrayList;
import java.util.List;

public class ControllerActivity {
    public static native void nativeCallOnApplicatinStart();

    public static void startFromThread() throws InterruptedException {
        Thread thread = new Thread(ControllerActivity::nativeCallOnApplicatinStart);
        thread.start();
        thread.join();
    }

    // For the test: the states with which the store answers at once, and behind a ";" those that the next start hears.
    private static String answers = "";
    private static final List<String> owed = new ArrayList<>();

    public static void answerPurchases(String states) { answers = states; }

    private static void answer(String product, String states) throws InterruptedException {
        for (String state : states.split(","))
            if (!state.isEmpty())
                DeviceManager.callBack("purchaseAction", "{\"state\":" + state + ",\"productId\":\"" + product + "\"}");
    }

    // What the game calls.
    public static void initPurchase(String unused) throws InterruptedException {
        for (String product : new ArrayList<>(owed)) answer(product, "10000");
    }

    public static void finishPurchase(String request) { owed.remove(productOf(request)); }

    private static String productOf(String request) { return request.replaceAll("^.*:\"|\"}$", ""); }

    public static void startPurchase(String request) throws InterruptedException {
        DeviceManager.note("startPurchase " + request);
        if (answers.equals("none")) throw new IllegalStateException("no store");
        String product = productOf(request);
        String[] parts = answers.split(";", -1);
        answer(product, parts[0]);
        if (parts.length > 1) owed.add(product);
    }

    public static String isAdvertisementReady(String unused) {
        return answers.isEmpty() ? "[" + unused + "] \uD83D\uDE00 é" : "admob_mediation";
    }

    public static String showAppOpenAds() { return null; }
}
