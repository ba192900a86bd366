/*
 * Connects the game to the desktop through Qt, D-Bus and the device files of Linux. The functions
 * share no state of their own. The D-Bus calls don't wait for a reply, so a missing service
 * neither delays the game nor shows up as an error.
 */
#include "app/Desktop.h"

#include <QtDBus/QDBusConnection>
#include <QtDBus/QDBusMessage>
#include <QtDBus/QDBusPendingCall>
#include <QtGui/QClipboard>
#include <QtGui/QDesktopServices>
#include <QtGui/QGuiApplication>
#include <QtGui/QInputDevice>
#include <algorithm>

#include "app/ToQt.h"
#include "core/Files.h"

namespace Orvanta {

bool OpenInBrowser(std::string_view address) {
    const QUrl url(ToQt(address), QUrl::StrictMode);
    // Strict parsing leaves the URL empty if the address is malformed, so it fails this test too.
    // QUrl converts the scheme to lower case, so "HTTPS" also passes.
    const bool isWeb = url.scheme() == "https" || url.scheme() == "http";
    return isWeb && !url.host().isEmpty() && QDesktopServices::openUrl(url);
}

void CopyToClipboard(std::string_view text) {
    QGuiApplication::clipboard()->setText(ToQt(text));
}

void ShowNotification(std::string_view title, std::string_view message) {
    if (QGuiApplication::applicationState() == Qt::ApplicationActive) return;
    constexpr const char* service = "org.freedesktop.Notifications";
    constexpr const char* interface = service;  // has the same name
    QDBusMessage call =
        QDBusMessage::createMethodCall(service, "/org/freedesktop/Notifications", interface, "Notify");
    const uint replacedNotification = 0;  // none
    const int defaultTimeout = -1;
    const QString noIcon;
    const QStringList noActions;
    const QVariantMap noHints;
    const QString body = ToQt(message).toHtmlEscaped();  // unlike a title, a body can contain HTML tags
    // Qt derives the D-Bus signature from the C++ types of these arguments. Their order and types
    // must therefore match Notify; for example, the replaced notification must stay unsigned and
    // the timeout signed.
    call << QGuiApplication::applicationName() << replacedNotification << noIcon << ToQt(title) << body
         << noActions << noHints << defaultTimeout;
    QDBusConnection::sessionBus().asyncCall(call);
}

// Calls the desktop's screen saver service over D-Bus. This has no effect on desktops without such a service.
void KeepDisplayAwake() {
    QDBusMessage call = QDBusMessage::createMethodCall("org.freedesktop.ScreenSaver",
        "/org/freedesktop/ScreenSaver", "org.freedesktop.ScreenSaver", "Inhibit");
    call << QGuiApplication::applicationName() << "A race is on";
    // The reply with the cookie for ending the request is dropped, so the request lasts as long as
    // the program's bus connection.
    QDBusConnection::sessionBus().asyncCall(call);
}

bool HasGraphicsCard() {
    // Linux numbers render nodes from 128, so this looks for the first one.
    return FileExists("/dev/dri/renderD128");
}

bool HasTouchScreen() {
    return std::ranges::any_of(QInputDevice::devices(),
        [](const QInputDevice* device) { return device->type() == QInputDevice::DeviceType::TouchScreen; });
}

}  // namespace Orvanta
