#pragma once

#include <cstdint>

namespace Orvanta {

// A hero that a player could also run as.
struct PlayerHero {
    int32_t HeroID = 0;  // 0 is none
    int32_t HeroLevel = 0;
    int32_t SelectedSkinID = 0;
};

}  // namespace Orvanta
