package com.zorvani.app;

import android.content.ComponentName;
import android.content.Intent;
import android.content.res.Configuration;
import android.net.Uri;
import android.os.Bundle;
import android.view.KeyEvent;
import com.getcapacitor.BridgeActivity;
import com.getcapacitor.Logger;
import com.getcapacitor.PluginHandle;
import ee.forgr.capacitor.social.login.GoogleProvider;
import ee.forgr.capacitor.social.login.SocialLoginPlugin;

public class MainActivity extends BridgeActivity {

    /**
     * Removes the link or the push message with which the app was started if Android passes it a second time: after it has ended the
     * app in the background, or when the customer opens the app from the list of recent apps. New links arrive in another way.
     */
    @Override
    protected void onCreate(Bundle savedInstanceState) {
        boolean isFromHistory = (getIntent().getFlags() & Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0;
        if (savedInstanceState != null || isFromHistory) setIntent(new Intent(Intent.ACTION_MAIN));
        // the camera preview would be restored without its arguments, and the app would crash
        if (savedInstanceState != null) savedInstanceState.remove("android:fragments");
        super.onCreate(savedInstanceState);
    }

    /** Passes the result of Google's account selection to the sign-in plugin, which only gets it from the activity. */
    @Override
    protected void onActivityResult(int requestCode, int resultCode, Intent data) {
        super.onActivityResult(requestCode, resultCode, data);
        boolean isGoogle =
            requestCode >= GoogleProvider.REQUEST_AUTHORIZE_GOOGLE_MIN &&
            requestCode < GoogleProvider.REQUEST_AUTHORIZE_GOOGLE_MAX;
        PluginHandle signIn = isGoogle && getBridge() != null ? getBridge().getPlugin("SocialLogin") : null;
        if (signIn != null) ((SocialLoginPlugin) signIn.getInstance()).handleGoogleLoginIntent(requestCode, data);
    }

    /** Passes the back button to the web view. Otherwise the camera preview, which takes the focus, would swallow it. */
    @Override
    public boolean dispatchKeyEvent(KeyEvent event) {
        if (event.getKeyCode() == KeyEvent.KEYCODE_BACK && getBridge() != null) getBridge().getWebView().requestFocus();
        return super.dispatchKeyEvent(event);
    }

    /** Ignores an error of the camera preview: if the phone is rotated while the app is in the background, it uses a closed camera. */
    @Override
    public void onConfigurationChanged(Configuration newConfig) {
        try {
            super.onConfigurationChanged(newConfig);
        } catch (RuntimeException error) {
            Logger.error("The rotation could not be handled", error);
        }
    }

    /** Makes links to the shop's web site that the app opens itself open in the browser: otherwise they would open in the app again. */
    @Override
    public void startActivity(Intent intent, Bundle options) {
        boolean isWebLink = Intent.ACTION_VIEW.equals(intent.getAction()) && intent.getPackage() == null;
        ComponentName handler = intent.resolveActivity(getPackageManager());
        if (isWebLink && intent.getComponent() == null && handler != null && handler.getPackageName().equals(getPackageName())) {
            Intent webPage = new Intent(Intent.ACTION_VIEW, Uri.fromParts("https", "", null));
            intent.setSelector(webPage.addCategory(Intent.CATEGORY_BROWSABLE));
        }
        super.startActivity(intent, options);
    }
}
