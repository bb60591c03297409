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
     * Android hands over the link or the message that started the app again when it has ended the app in the background, or
     * when the customer finds the app among the last ones. It was followed then; a new one comes by itself.
     */
    @Override
    protected void onCreate(Bundle savedInstanceState) {
        boolean isFromHistory = (getIntent().getFlags() & Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0;
        if (savedInstanceState != null || isFromHistory) setIntent(new Intent(Intent.ACTION_MAIN));
        // the camera's live picture would come back without what it needs, and end the app
        if (savedInstanceState != null) savedInstanceState.remove("android:fragments");
        super.onCreate(savedInstanceState);
    }

    /** Google may ask which account the app may know. The sign-in waits for the answer, and hears it only from here. */
    @Override
    protected void onActivityResult(int requestCode, int resultCode, Intent data) {
        super.onActivityResult(requestCode, resultCode, data);
        boolean isGoogle =
            requestCode >= GoogleProvider.REQUEST_AUTHORIZE_GOOGLE_MIN &&
            requestCode < GoogleProvider.REQUEST_AUTHORIZE_GOOGLE_MAX;
        PluginHandle signIn = isGoogle && getBridge() != null ? getBridge().getPlugin("SocialLogin") : null;
        if (signIn != null) ((SocialLoginPlugin) signIn.getInstance()).handleGoogleLoginIntent(requestCode, data);
    }

    /** The camera's live picture takes the focus and with it the button that leads back, and does nothing with either. */
    @Override
    public boolean dispatchKeyEvent(KeyEvent event) {
        if (event.getKeyCode() == KeyEvent.KEYCODE_BACK && getBridge() != null) getBridge().getWebView().requestFocus();
        return super.dispatchKeyEvent(event);
    }

    /** When the phone turns while the app is left, the camera's live picture reaches for a camera that it has let go. */
    @Override
    public void onConfigurationChanged(Configuration newConfig) {
        try {
            super.onConfigurationChanged(newConfig);
        } catch (RuntimeException error) {
            Logger.error("The turn was not followed", error);
        }
    }

    /** The app takes links to the shop's web site. A page of it that the app itself opens belongs to the browser. */
    @Override
    public void startActivity(Intent intent, Bundle options) {
        boolean isPage = Intent.ACTION_VIEW.equals(intent.getAction()) && intent.getPackage() == null;
        ComponentName taker = intent.resolveActivity(getPackageManager());
        if (isPage && intent.getComponent() == null && taker != null && taker.getPackageName().equals(getPackageName())) {
            Intent anyPage = new Intent(Intent.ACTION_VIEW, Uri.fromParts("https", "", null));
            intent.setSelector(anyPage.addCategory(Intent.CATEGORY_BROWSABLE));
        }
        super.startActivity(intent, options);
    }
}
