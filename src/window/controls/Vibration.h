#pragma once

namespace Orvanta {

// A vibration of the player's gamepad.
struct Vibration {
    float Strength = 0;      // 0 to 1
    double Seconds = 0;      // the duration; 0 means a short knock
    float Frequency = 0.5f;  // from 0, a low rumble, to 1, a high buzz
    bool Loop = false;       // lasts until the next vibration, at most a minute
};

}  // namespace Orvanta
