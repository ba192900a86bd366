#pragma once

namespace Orvanta {

// What the player's hands feel.
struct Vibration {
    float Strength = 0;      // 0 to 1
    double Seconds = 0;      // 0 is a short knock
    float Frequency = 0.5f;  // from 0, a rumble, to 1, a buzz
    bool Loop = false;       // until the next one
};

}  // namespace Orvanta
