#pragma once

#include <optional>

#include "foundations/Singleton.h"
#include "ports/Controls.h"

namespace Orvanta {

enum class ScreenMode { FullScreen, Borderless, Windowed };
enum class GameQuality { High, Medium, Low, Ultra };

// What the player chose on this device.
struct GameOptionSaveData {
    OVInputType InputType = OVInputType::DIRECTION_BUTTONS;
    Orvanta::ScreenMode ScreenMode = Orvanta::ScreenMode::Windowed;
    std::optional<Orvanta::GameQuality> GameQuality;  // until he chooses, the machine decides
};

class UserDataManager final : public Singleton<UserDataManager> {
public:
    Orvanta::GameOptionSaveData GameOptionSaveData;

    void InitializeSingleton() override;
    void SaveGameOptions() const;
};

}  // namespace Orvanta
