#pragma once

#include "foundations/Singleton.h"
#include "ports/Controls.h"

namespace Orvanta {

// What the player chose on this device.
struct GameOptionSaveData {
    OVInputType InputType = OVInputType::DIRECTION_BUTTONS;
    int GlobalVolume = 100, MusicVolume = 100, SoundVolume = 100;  // percent
    bool MuteAll = false, MuteMusic = false, MuteSound = false;
};

class UserDataManager final : public Singleton<UserDataManager> {
public:
    Orvanta::GameOptionSaveData GameOptionSaveData;

    void InitializeSingleton() override;
    void SaveGameOptions() const;
};

}  // namespace Orvanta
