/*
 * Lets QML look up a model's file by name and build the value for its `act` property.
 */
#include "stage/ModelFiles.h"

#include <QtCore/QCoreApplication>
#include <QtQml/QQmlEngine>

#include "app/QmlFiles.h"
#include "core/Log.h"
#include "core/Text.h"
#include "stage/Motion.h"

namespace Orvanta {

namespace {

void RegisterModelFiles() {
    qmlRegisterSingletonType<ModelFiles>(
        "Orvanta", 1, 0, "ModelFiles", [](QQmlEngine*, QJSEngine*) -> QObject* { return new ModelFiles; });
}
// Runs when the application object is constructed, so QML loaded after that can import the
// singleton.
Q_COREAPP_STARTUP_FUNCTION(RegisterModelFiles)

}  // namespace

QUrl ModelFiles::find(const QString& model) {
    if (model.isEmpty()) return {};
    const std::string path = FindQmlFile(model.toStdString(), QmlModule::Models);
    if (path.empty()) ConsoleLog(LogLevel::Error, Format("There is no {0}.qml to show", model.toStdString()));
    return QUrl::fromLocalFile(QString::fromStdString(path));
}

QVariant ModelFiles::act(const QString& clip, double time) {
    // Blend keeps its default of 1, so Motion doesn't mix in a previous clip.
    return QVariant::fromValue(Act{.Clip = clip, .Time = time});
}

}  // namespace Orvanta
