import Capacitor
import UIKit
import UserNotifications

#if canImport(FBSDKCoreKit)
import FBSDKCoreKit
#endif

// What the plugins need of the app's delegate, beside the class that the project brings.
@objc extension AppDelegate {

    func application(
        _ application: UIApplication,
        willFinishLaunchingWithOptions launchOptions: [UIApplication.LaunchOptionsKey: Any]?
    ) -> Bool {
        UNUserNotificationCenter.current().delegate = firstTap
        #if canImport(FBSDKCoreKit)
        if Bundle.main.object(forInfoDictionaryKey: "FacebookAppID") != nil {
            startFacebook(application, launchOptions)
        }
        #endif
        return true
    }

    func application(
        _ application: UIApplication,
        didRegisterForRemoteNotificationsWithDeviceToken deviceToken: Data
    ) {
        NotificationCenter.default.post(name: .capacitorDidRegisterForRemoteNotifications, object: deviceToken)
    }

    func application(
        _ application: UIApplication,
        didFailToRegisterForRemoteNotificationsWithError error: Error
    ) {
        NotificationCenter.default.post(name: .capacitorDidFailToRegisterForRemoteNotifications, object: error)
    }
}

private let firstTap = FirstTap()

/// The message that starts the app is told only to somebody who hears from the first moment. The plugins come later, and then
/// hear for themselves.
private class FirstTap: NSObject, UNUserNotificationCenterDelegate {

    func userNotificationCenter(
        _ center: UNUserNotificationCenter,
        didReceive response: UNNotificationResponse,
        withCompletionHandler done: @escaping () -> Void
    ) {
        var waiting: NSObjectProtocol?
        waiting = NotificationCenter.default.addObserver(forName: .capacitorViewDidAppear, object: nil, queue: .main) { _ in
            if let waiting { NotificationCenter.default.removeObserver(waiting) }
            center.delegate?.userNotificationCenter?(center, didReceive: response, withCompletionHandler: done)
        }
    }
}

#if canImport(FBSDKCoreKit)
private func startFacebook(_ application: UIApplication, _ launchOptions: [UIApplication.LaunchOptionsKey: Any]?) {
    _ = FBSDKCoreKit.ApplicationDelegate.shared.application(application, didFinishLaunchingWithOptions: launchOptions)

    // Facebook's own app leads back by a link, which reaches only the scene
    NotificationCenter.default.addObserver(forName: .capacitorOpenURL, object: nil, queue: .main) { notification in
        guard let link = notification.object as? [String: Any], let url = link["url"] as? URL else { return }
        let options = link["options"] as? [UIApplication.OpenURLOptionsKey: Any] ?? [:]
        _ = FBSDKCoreKit.ApplicationDelegate.shared.application(
            application,
            open: url,
            sourceApplication: options[.sourceApplication] as? String,
            annotation: options[.annotation]
        )
    }
}
#endif
