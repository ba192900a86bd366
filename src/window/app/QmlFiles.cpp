#include "app/QmlFiles.h"

#include <map>
#include <stdexcept>

#include "core/Files.h"
#include "core/Text.h"

namespace Orvanta {

namespace {

using PathsByName = std::map<std::string, std::string, std::less<>>;

constexpr std::string_view Extension = ".qml";

// Static, since QML types belong to the process.
PathsByName& PathsIn(QmlModule module) {
    static PathsByName screens, models;
    return module == QmlModule::Models ? models : screens;
}

}  // namespace

void AddQmlFolder(const std::string& folder, QmlModule module) {
    PathsByName& paths = PathsIn(module);
    const char* import = module == QmlModule::Models ? "Orvanta.Models" : "Orvanta";
    for (const std::string& file : ListFilesBelow(folder)) {
        if (!file.ends_with(Extension)) continue;
        const std::string path = PathBelow(folder, file);
        std::string name = file.substr(file.rfind('/') + 1);
        name.resize(name.size() - Extension.size());

        const auto [known, isNew] = paths.emplace(name, path);
        if (!isNew && known->second == path) continue;
        const bool isReplaced = module == QmlModule::Models && !known->second.starts_with(folder + "/");
        if (!isNew && isReplaced) continue;
        if (!isNew) throw std::logic_error(Format("{0} and {1} need different names", known->second, path));
        const QUrl url = QUrl::fromLocalFile(QString::fromStdString(path));
        if (ReadFile(path).find("pragma Singleton") != std::string::npos)
            qmlRegisterSingletonType(url, import, 1, 0, name.c_str());
        else
            qmlRegisterType(url, import, 1, 0, name.c_str());
    }
}

std::string FindQmlFile(std::string_view name, QmlModule module) {
    const PathsByName& paths = PathsIn(module);
    const auto found = paths.find(name);
    return found == paths.end() ? std::string() : found->second;
}

std::vector<std::string> AllQmlFiles() {
    std::vector<std::string> files;
    for (const QmlModule module : {QmlModule::Screens, QmlModule::Models})
        for (const auto& [name, path] : PathsIn(module)) files.push_back(path);
    return files;
}

}  // namespace Orvanta
