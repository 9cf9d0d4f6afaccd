import Capacitor
import UIKit
import WebKit

class SceneDelegate: UIResponder, UIWindowSceneDelegate {
    var window: UIWindow?
    private var stay = UIBackgroundTaskIdentifier.invalid

    func scene(_ scene: UIScene, willConnectTo session: UISceneSession, options connectionOptions: UIScene.ConnectionOptions) {
        guard let windowScene = scene as? UIWindowScene else { return }

        let controller = AppViewController()
        window = UIWindow(windowScene: windowScene)
        window?.rootViewController = controller
        window?.makeKeyAndVisible()

        SceneDelegateProxy.shared.scene(scene, willConnectTo: session, options: connectionOptions)

        // The tap on a notice may have started the app.
        controller.loadViewIfNeeded()
        let app = UIApplication.shared.delegate as? AppDelegate
        app?.notificationRouter = controller.bridge?.notificationRouter
        if let response = connectionOptions.notificationResponse { app?.tapped(response) }
    }

    /// What has been sent as the user leaves the app still gets its answer: iOS grants half a minute. Else the connection
    /// breaks, and iOS sends the request again by itself once the user is back: it would be stored twice.
    func sceneDidEnterBackground(_ scene: UIScene) {
        endStay()
        // The task must end, also when the scene has gone meanwhile: so it keeps this object.
        stay = UIApplication.shared.beginBackgroundTask(withName: "answers") { self.endStay() }
    }

    func sceneWillEnterForeground(_ scene: UIScene) {
        endStay()
    }

    private func endStay() {
        guard stay != .invalid else { return }
        UIApplication.shared.endBackgroundTask(stay)
        stay = .invalid
    }

    func scene(_ scene: UIScene, openURLContexts URLContexts: Set<UIOpenURLContext>) {
        SceneDelegateProxy.shared.scene(scene, openURLContexts: URLContexts)
    }

    func scene(_ scene: UIScene, continue userActivity: NSUserActivity) {
        SceneDelegateProxy.shared.scene(scene, continue: userActivity)
        // The plugin for WeChat waits for its answer under a name that Capacitor doesn't post.
        NotificationCenter.default.post(name: Notification.Name("capacitorContinueUserActivity"), object: ["userActivity": userActivity])
    }
}

class AppViewController: CAPBridgeViewController {
    private var loading: NSKeyValueObservation?

    /// Upright from the start; single pages turn the screen themselves.
    override func setScreenOrientationDefaults() {
        supportedOrientations = [UIInterfaceOrientation.portrait.rawValue]
    }

    override func capacitorDidLoad() {
        guard let webView = webView, let handler = webView.navigationDelegate as? WKScriptMessageHandler else { return }
        let controller = webView.configuration.userContentController
        controller.removeScriptMessageHandler(forName: "bridge")
        controller.add(OwnPageOnly(handler), name: "bridge")
    }

    /// The launch screen stays until the first page has loaded.
    override func viewDidLoad() {
        super.viewDidLoad()
        guard let cover = UIStoryboard(name: "LaunchScreen", bundle: nil).instantiateInitialViewController()?.view else { return }
        cover.frame = view.bounds
        cover.autoresizingMask = [.flexibleWidth, .flexibleHeight]
        view.addSubview(cover)
        loading = webView?.observe(\.isLoading, options: [.new]) { _, change in
            if change.newValue == false { cover.removeFromSuperview() }
        }
    }
}

/// Only the app's own page may talk to the phone: web pages in frames see the same channel.
class OwnPageOnly: NSObject, WKScriptMessageHandler {
    private weak var handler: WKScriptMessageHandler?

    init(_ handler: WKScriptMessageHandler) {
        self.handler = handler
    }

    func userContentController(_ controller: WKUserContentController, didReceive message: WKScriptMessage) {
        if message.frameInfo.isMainFrame {
            handler?.userContentController(controller, didReceive: message)
        }
    }
}
