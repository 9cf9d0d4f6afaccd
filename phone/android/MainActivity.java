package com.wenvora.app;

import android.os.Build;
import android.os.Bundle;
import android.webkit.WebSettings;
import androidx.core.splashscreen.SplashScreen;
import androidx.core.view.ViewCompat;
import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {

    /** Android 7 has no dark ones for the bar at the bottom. */
    private final boolean whiteKeys = Build.VERSION.SDK_INT < Build.VERSION_CODES.O;

    @Override
    protected void onCreate(Bundle savedInstanceState) {
        SplashScreen launchScreen = SplashScreen.installSplashScreen(this);
        super.onCreate(savedInstanceState);
        if (getBridge() != null) followTextSize(getBridge().getWebView().getSettings());
        if (whiteKeys || Build.VERSION.SDK_INT == Build.VERSION_CODES.Q) leaveRoomToSystem();
        // The launch screen stays until the first page has loaded.
        launchScreen.setKeepOnScreenCondition(() -> getBridge() != null && getBridge().getWebView().getProgress() < 100);
    }

    /**
     * The user's text size becomes the size that the pages measure by. A web view's own zoom enlarges the texts alone,
     * without a limit, and leaves the room around them as it is.
     */
    private void followTextSize(WebSettings settings) {
        settings.setTextZoom(100);
        settings.setDefaultFontSize(Math.round(16 * getResources().getConfiguration().fontScale));
    }

    /**
     * Keeps the page between the system's own bars, as older Androids do by themselves. Capacitor makes room for the
     * keyboard twice on Android 10, which leaves none for the page (its bug 8601), and gives all bars the page's ground.
     */
    private void leaveRoomToSystem() {
        ViewCompat.setOnApplyWindowInsetsListener(getWindow().getDecorView(), null);
        getWindow().setStatusBarColor(0xFFEDEDED);
        getWindow().setNavigationBarColor(whiteKeys ? 0xFF000000 : 0xFFEDEDED);
    }
}
