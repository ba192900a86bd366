#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// The vibration of the gamepad and the camera shake for an event in a race.
struct HapticAndCameraShakeData {
    std::string Event = Column("event");
    float HapticStrength = Column("haptic_strength");    // 0 to 1
    float HapticDuration = Column("haptic_duration");    // seconds; 0 is a short pulse
    float HapticFrequency = Column("haptic_frequency");  // 0 is a low rumble, 1 a high buzz
    bool HapticLoop = Column("haptic_loop");             // until the next vibration
    float ShakeDuration = Column("shake_duration");      // seconds
    float ShakeAmplitude = Column("shake_amplitude");    // percent of the screen's height
    float ShakeFrequency = Column("shake_frequency");    // swings per second
};

namespace DataManager {
inline const Table<HapticAndCameraShakeData, &HapticAndCameraShakeData::Event> HapticAndCameraShakeData{
    "HapticAndCameraShakeData"};
}

}  // namespace Orvanta
