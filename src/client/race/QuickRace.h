#pragma once

#include <string>
#include <vector>

#include "controls/PlayerControls.h"
#include "sound/SoundManager.h"

namespace Orvanta {

// What the player wants to start with.
struct QuickRaceChoice {
    std::string Map = "Harbour";
    std::string Hero = "Zivor";

    // Reads and removes its options at the beginning of a program's arguments: --map NAME --hero NAME
    static QuickRaceChoice TakeFrom(std::vector<std::string>& arguments);
};

// Puts the player into a level at once: alone, and with nobody who counts laps.
class QuickRace {
public:
    explicit QuickRace(const QuickRaceChoice& choice);

private:
    PlayerControls _controls;
    SoundManager _sounds;
};

}  // namespace Orvanta
