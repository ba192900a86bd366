#include "app/StartQt.h"

#include <QtGui/QGuiApplication>
#include <QtQuick3D/QQuick3D>
#include <cstdlib>

#include "app/QmlFiles.h"
#include "assets/ContentFolders.h"
#include "core/Files.h"
#include "core/Log.h"
#include "storage/Preferences.h"

namespace Orvanta {

namespace {

// Exits because the connection to the display is lost. Skips all destructors, since those of Qt and the
// graphics driver can fail without a display. Saves the preferences of all game instances, since Qt may
// report the loss while no instance is current.
[[noreturn]] void ExitAfterDisplayLoss() {
    ConsoleLog(LogLevel::Error, "The connection to the display is lost, so the game ends");
    SaveAllPreferences();
    std::_Exit(1);
}

LogLevel LogLevelOf(QtMsgType type) {
    switch (type) {
        case QtWarningMsg:
            return LogLevel::Warning;
        case QtCriticalMsg:
        case QtFatalMsg:
            return LogLevel::Error;
        default:
            return LogLevel::Info;
    }
}

void HandleQtMessage(QtMsgType type, const QMessageLogContext& /*where*/, const QString& text) {
    ConsoleLog(LogLevelOf(type), text.toStdString());
    const bool isDisplayLost =
        text.startsWith("The X11 connection broke") || text.startsWith("The Wayland connection");
    if (isDisplayLost) ExitAfterDisplayLoss();
    if (type != QtFatalMsg) return;
    // Usually, a fatal message means that Qt can't open the display or use OpenGL. The process exits here,
    // because Qt would abort it after the message, as if the game had crashed.
    ConsoleLog(
        LogLevel::Error, "The game needs a display and OpenGL. A server needs neither: ./play --headless");
    std::_Exit(1);
}

}  // namespace

void StartQt() {
    if (QCoreApplication::instance()) return;
    static char name[] = "orvanta";
    static char* arguments[] = {name, nullptr};
    static int argumentCount = 1;
    qInstallMessageHandler(HandleQtMessage);
    // Never deleted, since all windows of the process use it.
    [[maybe_unused]] static const auto* application = new QGuiApplication(argumentCount, arguments);
    QGuiApplication::setQuitOnLastWindowClosed(false);  // GameWindow quits after a last frame
    const bool canRender3D = QGuiApplication::platformName() != "offscreen";
    if (canRender3D) QSurfaceFormat::setDefaultFormat(QQuick3D::idealSurfaceFormat());
    // QML files are loaded from the source folders, so a changed screen only needs a restart, not a build.
    AddQmlFolder(FolderNearProgram("src/window"));
    AddQmlFolder(FolderNearProgram("src/client"));
    for (const std::string& folder : ContentFolders()) AddQmlFolder(folder + "/models", QmlModule::Models);
}

}  // namespace Orvanta
