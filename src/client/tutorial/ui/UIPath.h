#pragma once

#include <string_view>

#include "presentation/IBaseUI.h"

namespace Orvanta {

// Finds an element by its path in a layer: "LobbyUI/_btnPlay". If several have the same name, the path also
// contains the key of one: "LyrithWorldUI/_menu/_toggleMaps MyMaps". Logs an error and returns an empty
// widget if there is none.
Widget FindUIElement(UILayerType layer, std::string_view uiPath);

}  // namespace Orvanta
