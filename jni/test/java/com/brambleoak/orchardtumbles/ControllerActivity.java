package com.brambleoak.orchardtumbles;

import com.brambleoak.client.jni.DeviceManager;

public class ControllerActivity {
    public static void logPurchase(double amount, String currency) {
        DeviceManager.note("logPurchase " + amount + " " + currency);
    }

    public static void logAchievedLevel(int level) { DeviceManager.note("logAchievedLevel " + level); }
}
