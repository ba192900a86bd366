#pragma once

#include <cstdint>

namespace Orvanta {

// A hero that a player owns. Some matches let the player switch to another of these heroes.
struct PlayerHero {
    int32_t HeroID = 0;  // 0 if there is no hero
    int32_t HeroLevel = 0;
    int32_t SelectedSkinID = 0;
};

}  // namespace Orvanta
