/*
 * Makes objects from QML files and keeps one component per module and name, so that later calls
 * reuse it instead of loading the file again.
 */
#include "stage/QmlFactory.h"

#include <QtQml/QQmlComponent>

#include "core/Log.h"
#include "core/Text.h"

namespace Orvanta {

QmlFactory::QmlFactory(QQmlEngine& engine) : _engine(engine) {}
QmlFactory::~QmlFactory() = default;

std::unique_ptr<QObject> QmlFactory::Make(const std::string& name, QmlModule module) {
    // The entry stays even if the file is missing. Its null component makes later calls return
    // null without searching or logging again.
    const auto [entry, isNew] = _components.try_emplace({module, name});
    std::unique_ptr<QQmlComponent>& component = entry->second;
    if (isNew) {  // only the first call logs problems
        const std::string path = FindQmlFile(name, module);
        if (path.empty()) {
            ConsoleLog(LogLevel::Error, Format("There is no {0}.qml to show", name));
            return nullptr;
        }
        component =
            std::make_unique<QQmlComponent>(&_engine, QUrl::fromLocalFile(QString::fromStdString(path)));
        if (component->isError()) ConsoleLog(LogLevel::Error, component->errorString().toStdString());
    }
    if (!component || !component->isReady()) return nullptr;
    std::unique_ptr<QObject> object(component->create());
    // The caller's unique_ptr deletes the object, so the JavaScript garbage collector must not.
    QQmlEngine::setObjectOwnership(object.get(), QQmlEngine::CppOwnership);
    return object;
}

}  // namespace Orvanta
