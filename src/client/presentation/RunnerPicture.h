#pragma once

#include "data/heroes/CharacterSkinData.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

// Returns the path of the picture of a runner in this skin, for Image::Set(). Empty if `skin` is null.
inline std::string RunnerPicturePath(const CharacterSkinData* skin) {
    return skin ? AtlasManager::GetSprite(skin->RunnerBgPath) : "";
}

}  // namespace Orvanta
