#include "app/QmlFiles.h"

#include <QtQml/QQmlComponent>
#include <map>
#include <stdexcept>

#include "core/Files.h"
#include "core/Log.h"
#include "core/Text.h"

namespace Orvanta {

namespace {

using PathsByName = std::map<std::string, std::string, std::less<>>;

constexpr std::string_view QmlExtension = ".qml";

// Returns the paths of all registered QML files in a module, by type name. They are static, since all game
// instances of the process share their QML types.
PathsByName& PathsIn(QmlModule module) {
    static PathsByName screens, models;
    return module == QmlModule::Models ? models : screens;
}

// Returns "RestartUI" for "hud/RestartUI.qml".
std::string TypeNameOf(std::string_view file) {
    const std::string_view fileName = file.substr(file.rfind('/') + 1);
    return std::string(fileName.substr(0, fileName.size() - QmlExtension.size()));
}

void RegisterType(const std::string& path, const char* import, const std::string& name) {
    const QUrl url = QUrl::fromLocalFile(QString::fromStdString(path));
    const bool isSingleton = ReadFile(path).find("pragma Singleton") != std::string::npos;
    if (isSingleton)
        qmlRegisterSingletonType(url, import, 1, 0, name.c_str());
    else
        qmlRegisterType(url, import, 1, 0, name.c_str());
}

}  // namespace

void AddQmlFolder(const std::string& folder, QmlModule module) {
    PathsByName& paths = PathsIn(module);
    const char* import = module == QmlModule::Models ? "Orvanta.Models" : "Orvanta";
    for (const std::string& file : ListFilesBelow(folder)) {
        if (!file.ends_with(QmlExtension)) continue;
        const std::string path = PathBelow(folder, file);
        const std::string name = TypeNameOf(file);
        const auto [registered, isNew] = paths.emplace(name, path);
        const std::string& registeredPath = registered->second;
        if (isNew) {
            RegisterType(path, import, name);
            continue;
        }
        if (registeredPath == path) continue;  // the folder was already added, for example by another test
        // Only models may share a name, and only if they are in different folders. The game then uses the one
        // in the folder that was added first.
        const bool areInOneFolder = registeredPath.starts_with(folder + "/");
        const bool mayShareName = module == QmlModule::Models && !areInOneFolder;
        if (!mayShareName)
            throw std::logic_error(Format("{0} and {1} need different names", registeredPath, path));
    }
}

std::string FindQmlFile(std::string_view name, QmlModule module) {
    const PathsByName& paths = PathsIn(module);
    const auto path = paths.find(name);
    return path == paths.end() ? std::string() : path->second;
}

std::vector<std::string> AllQmlFiles() {
    std::vector<std::string> files;
    for (const QmlModule module : {QmlModule::Screens, QmlModule::Models})
        for (const auto& [name, path] : PathsIn(module)) files.push_back(path);
    return files;
}

QObject* CreateQmlObject(QQmlEngine& engine, std::string_view name, const QVariantMap& properties) {
    QQmlComponent type(&engine, QUrl::fromLocalFile(QString::fromStdString(FindQmlFile(name))));
    // If the file has an error, createWithInitialProperties crashes in Qt 6.4.
    QObject* object = type.isReady() ? type.createWithInitialProperties(properties) : nullptr;
    if (!object) {
        const std::string error = type.errorString().trimmed().toStdString();
        ConsoleLog(LogLevel::Error, Format("Can't create an object from {0}.qml: {1}", name, error));
    }
    return object;
}

}  // namespace Orvanta
