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

// Exits without destructors, since those of Qt and the graphics driver can fail without a display. Saves the
// preferences of all game instances, since Qt may report the loss while no instance is current.
void ExitWithoutDisplay() {
    ConsoleLog(LogLevel::Error, "The connection to the display is lost, so the game ends");
    SaveAllPreferences();
    std::_Exit(1);
}

void LogQtMessage(QtMsgType type, const QMessageLogContext& /*where*/, const QString& text) {
    constexpr LogLevel levels[] = {
        LogLevel::Info, LogLevel::Warning, LogLevel::Error, LogLevel::Error, LogLevel::Info};  // by QtMsgType
    ConsoleLog(levels[type], text.toStdString());
    const bool isDisplayLost =
        text.startsWith("The X11 connection broke") || text.startsWith("The Wayland connection");
    if (isDisplayLost) ExitWithoutDisplay();
    if (type != QtFatalMsg) return;
    // Qt would abort the process after this message.
    ConsoleLog(
        LogLevel::Error, "The game needs a display and OpenGL. A server runs without: ./play --headless");
    std::_Exit(1);
}

}  // namespace

void StartQt() {
    if (QCoreApplication::instance()) return;
    static char name[] = "orvanta";
    static char* arguments[] = {name, nullptr};
    static int count = 1;
    qInstallMessageHandler(LogQtMessage);
    [[maybe_unused]] static const auto* application = new QGuiApplication(count, arguments);
    QGuiApplication::setQuitOnLastWindowClosed(false);   // GameWindow quits after a last frame
    if (QGuiApplication::platformName() != "offscreen")  // which renders no 3D
        QSurfaceFormat::setDefaultFormat(QQuick3D::idealSurfaceFormat());
    AddQmlFolder(FolderNearProgram("src/window"));
    // By this path, since the build folder has a folder "src/client" too.
    AddQmlFolder(FolderNearProgram("src/window/../client"));
    for (const std::string& folder : ContentFolders()) AddQmlFolder(folder + "/models", QmlModule::Models);
}

}  // namespace Orvanta
