#pragma once

#include <optional>

#include "account/UserData.h"
#include "foundations/Singleton.h"
#include "ports/Controls.h"

namespace Orvanta {

enum class ScreenMode { FullScreen, Borderless, Windowed };
enum class GameQuality { High, Medium, Low, Ultra };

// What the player chose on this device.
struct GameOptionSaveData {
    OVInputType InputType = OVInputType::DIRECTION_BUTTONS;
    Orvanta::ScreenMode ScreenMode = Orvanta::ScreenMode::Windowed;
    std::optional<Orvanta::GameQuality> GameQuality;               // until he chooses, the machine decides
    int GlobalVolume = 100, MusicVolume = 100, SoundVolume = 100;  // percent
    bool MuteAll = false, MuteMusic = false, MuteSound = false;
};

class UserDataManager final : public Singleton<UserDataManager> {
public:
    Orvanta::GameOptionSaveData GameOptionSaveData;
    Orvanta::UserData UserData;  // as the backend told it last, maybe before this start

    void InitializeSingleton() override;
    void SaveGameOptions() const;
};

}  // namespace Orvanta
