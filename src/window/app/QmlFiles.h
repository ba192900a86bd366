#pragma once

#include <string>
#include <string_view>

namespace Orvanta {

// The pictures of screens and models lie beside their classes, as QML files. All of them can be named in all
// others after `import Orvanta`, wherever they lie, so no two may have the same name. They are read when they are
// first shown and then kept compiled in the user's cache: a change needs no build, only a new start.
//
// Those of the game are known from the start; tests and tools add folders of their own.
void AddQmlFolder(const std::string& folder);

// "/home/me/orvanta/src/client/hud/RestartUI.qml" for "RestartUI"; empty if there is none.
std::string FindQmlFile(std::string_view name);

}  // namespace Orvanta
