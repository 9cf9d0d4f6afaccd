package com.wenvora.app;

import android.os.Bundle;
import androidx.core.splashscreen.SplashScreen;
import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {

    /** The launch screen stays until the first page has loaded. */
    @Override
    protected void onCreate(Bundle savedInstanceState) {
        SplashScreen launchScreen = SplashScreen.installSplashScreen(this);
        super.onCreate(savedInstanceState);
        launchScreen.setKeepOnScreenCondition(() -> getBridge() != null && getBridge().getWebView().getProgress() < 100);
    }
}
