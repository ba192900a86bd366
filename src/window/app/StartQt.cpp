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

// Without its display the game can't go on, and nothing that Qt or the driver would still tidy up can end well. Qt says so where
// no game is current: between two frames, or in the thread that draws.
void EndWithoutDisplay() {
    ConsoleLog(LogLevel::Error, "The display is gone, so the game ends");
    SaveAllPreferences();
    std::_Exit(1);
}

void LogQtMessage(QtMsgType type, const QMessageLogContext& /*where*/, const QString& text) {
    const LogLevel levels[] = {
        LogLevel::Info, LogLevel::Warning, LogLevel::Error, LogLevel::Error, LogLevel::Info};
    ConsoleLog(levels[type], text.toStdString());
    if (text.startsWith("The X11 connection broke") || text.startsWith("The Wayland connection"))
        EndWithoutDisplay();
    if (type != QtFatalMsg) return;
    // Qt has just said why it gives up, and would crash the process next.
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
    QGuiApplication::setQuitOnLastWindowClosed(false);   // the game has a last frame to run
    if (QGuiApplication::platformName() != "offscreen")  // which draws nothing in 3D
        QSurfaceFormat::setDefaultFormat(QQuick3D::idealSurfaceFormat());
    AddQmlFolder(FolderNearProgram("src/window"));
    AddQmlFolder(FolderNearProgram("src/window/../client"));  // not the build's src/client
    for (const std::string& folder : ContentFolders()) AddQmlFolder(folder + "/models", QmlModule::Models);
}

}  // namespace Orvanta
