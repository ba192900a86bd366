#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// How a moment of the race feels to a player: a rumble of the gamepad and a shaking picture.
struct HapticAndCameraShakeData {
    std::string Event = Column("event");
    float HapticStrength = Column("haptic_strength");    // 0 to 1
    float HapticDuration = Column("haptic_duration");    // seconds; 0 is a short knock
    float HapticFrequency = Column("haptic_frequency");  // from 0, a rumble, to 1, a buzz
    bool HapticLoop = Column("haptic_loop");             // until something else is felt
    float ShakeDuration = Column("shake_duration");      // seconds
    float ShakeAmplitude = Column("shake_amplitude");    // in hundredths of the picture's height
    float ShakeFrequency = Column("shake_frequency");    // swings a second
};

namespace DataManager {
inline const Table<HapticAndCameraShakeData, &HapticAndCameraShakeData::Event> HapticAndCameraShakeData{
    "HapticAndCameraShakeData"};
}

}  // namespace Orvanta
