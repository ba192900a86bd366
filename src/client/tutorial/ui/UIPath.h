#pragma once

#include <string_view>

#include "presentation/IBaseUI.h"

namespace Orvanta {

// Finds an element by its path in a layer, such as "LobbyUI/_btnPlay". If several elements have the same
// name, the path must also contain a key, as in "LyrithWorldUI/_menu/_toggleMaps MyMaps". Logs an error and
// returns an empty widget if there is no such element.
Widget FindUIElement(UILayerType layer, std::string_view uiPath);

}  // namespace Orvanta
