import Capacitor
import UIKit
import UserNotifications

#if canImport(FBSDKCoreKit)
import FBSDKCoreKit
#endif

// Extends the app delegate of the generated project with the methods that the plugins need.
@objc extension AppDelegate {

    func application(
        _ application: UIApplication,
        willFinishLaunchingWithOptions launchOptions: [UIApplication.LaunchOptionsKey: Any]?
    ) -> Bool {
        UNUserNotificationCenter.current().delegate = launchTapHandler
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

private let launchTapHandler = LaunchTapHandler()

/// Keeps the tap on the push message that has started the app until the plugins are loaded, and passes it to them. iOS only sends it
/// to a delegate that is set during the launch.
private class LaunchTapHandler: NSObject, UNUserNotificationCenterDelegate {

    func userNotificationCenter(
        _ center: UNUserNotificationCenter,
        didReceive response: UNNotificationResponse,
        withCompletionHandler done: @escaping () -> Void
    ) {
        var observer: NSObjectProtocol?
        observer = NotificationCenter.default.addObserver(forName: .capacitorViewDidAppear, object: nil, queue: .main) { _ in
            if let observer { NotificationCenter.default.removeObserver(observer) }
            center.delegate?.userNotificationCenter?(center, didReceive: response, withCompletionHandler: done)
        }
    }
}

#if canImport(FBSDKCoreKit)
private func startFacebook(_ application: UIApplication, _ launchOptions: [UIApplication.LaunchOptionsKey: Any]?) {
    _ = FBSDKCoreKit.ApplicationDelegate.shared.application(application, didFinishLaunchingWithOptions: launchOptions)

    // Facebook's app returns to this app by a link, which only the scene delegate receives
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
