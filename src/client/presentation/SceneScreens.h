#pragma once

#include <map>
#include <string>
#include <vector>

#include "assets/AssetKind.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// The screens of a scene by layer, the lowest first. They are listed in files like
// content/screens/Level.screens.json:
//
//     { "Bottom": ["WorldEffectTextUI"], "Top": ["TopBarUI", "RoundTimerUI"] }
struct SceneScreens {
    static constexpr AssetSource Source{.Extension = ".screens.json"};
    static SceneScreens FromFile(const AssetFile& file);

    std::map<UILayerType, std::vector<std::string>> Layers;  // the class names of the screens
};

}  // namespace Orvanta
