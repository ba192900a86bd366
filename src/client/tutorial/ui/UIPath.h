#pragma once

#include <string_view>

#include "presentation/IBaseUI.h"

namespace Orvanta {

// What stands at a place below the screens of a layer: "LobbyUI/_btnPlay". Of several of the same name it is the one with the
// key that follows: "LyrithWorldUI/_menu/_toggleMaps MyMaps". None if there is none, which is logged.
Widget FindUIElement(UILayerType layer, std::string_view uiPath);

}  // namespace Orvanta
