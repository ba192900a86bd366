#pragma once

#include <cstdint>

namespace Orvanta {

// A hero that a player owns, and could switch to in a match.
struct PlayerHero {
    int32_t HeroID = 0;  // 0 if there is no hero
    int32_t HeroLevel = 0;
    int32_t SelectedSkinID = 0;
};

}  // namespace Orvanta
