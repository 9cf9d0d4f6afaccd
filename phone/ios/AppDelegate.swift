import Capacitor
import UIKit
import UserNotifications

@UIApplicationMain
class AppDelegate: UIResponder, UIApplicationDelegate, UNUserNotificationCenterDelegate {
    var window: UIWindow?

    /// Capacitor's way to the plugins, once they have loaded with its view.
    weak var notificationRouter: NotificationRouter? {
        didSet {
            if let response = earlyTap { tapped(response) }
        }
    }
    private var earlyTap: UNNotificationResponse?
    private var lastTapped = ""

    func application(_ application: UIApplication, didFinishLaunchingWithOptions launchOptions: [UIApplication.LaunchOptionsKey: Any]?) -> Bool {
        // The system reports the tap that has started the app only to who listens by now.
        UNUserNotificationCenter.current().delegate = self
        // Answers, and the passwords in their addresses, are kept nowhere.
        URLCache.shared = URLCache(memoryCapacity: 0, diskCapacity: 0, diskPath: nil)
        return true
    }

    func application(_ application: UIApplication,
                     configurationForConnecting connectingSceneSession: UISceneSession,
                     options: UIScene.ConnectionOptions) -> UISceneConfiguration {
        let configuration = UISceneConfiguration(name: "Default Configuration", sessionRole: connectingSceneSession.role)
        configuration.delegateClass = SceneDelegate.self
        return configuration
    }

    func application(_ application: UIApplication, didRegisterForRemoteNotificationsWithDeviceToken deviceToken: Data) {
        NotificationCenter.default.post(name: .capacitorDidRegisterForRemoteNotifications, object: deviceToken)
    }

    func application(_ application: UIApplication, didFailToRegisterForRemoteNotificationsWithError error: Error) {
        NotificationCenter.default.post(name: .capacitorDidFailToRegisterForRemoteNotifications, object: error)
    }

    func userNotificationCenter(_ center: UNUserNotificationCenter,
                                willPresent notification: UNNotification,
                                withCompletionHandler completionHandler: @escaping (UNNotificationPresentationOptions) -> Void) {
        guard let router = notificationRouter else { return completionHandler([]) }
        router.userNotificationCenter(center, willPresent: notification, withCompletionHandler: completionHandler)
    }

    func userNotificationCenter(_ center: UNUserNotificationCenter,
                                didReceive response: UNNotificationResponse,
                                withCompletionHandler completionHandler: @escaping () -> Void) {
        tapped(response)
        completionHandler()
    }

    /// Hands each tap on once: of the one that has started the app, the system may tell this delegate, the scene or both.
    func tapped(_ response: UNNotificationResponse) {
        guard let router = notificationRouter else {
            earlyTap = response
            return
        }
        earlyTap = nil
        let notice = "\(response.notification.request.identifier) \(response.notification.date)"
        guard notice != lastTapped else { return }
        lastTapped = notice
        router.userNotificationCenter(.current(), didReceive: response, withCompletionHandler: {})
    }
}
