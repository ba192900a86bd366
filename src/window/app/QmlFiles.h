#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Orvanta {

// What screens and models look like stands in QML files. Those of a module can be named in all others after
// `import Orvanta` or `import Orvanta.Models`, wherever they lie, so no two of it may have the same name. They are read
// when they are first shown and then kept compiled in the user's cache: a change needs no build, only a new start.
enum class QmlModule { Screens, Models };

// Those of the game are known from the start; tests and tools add folders of their own. A model that is known already stays as
// it is.
void AddQmlFolder(const std::string& folder, QmlModule module = QmlModule::Screens);

// "/home/me/orvanta/src/client/hud/RestartUI.qml" for "RestartUI"; empty if there is none.
std::string FindQmlFile(std::string_view name, QmlModule module = QmlModule::Screens);
std::vector<std::string> AllQmlFiles();

}  // namespace Orvanta
