#pragma once

#include <optional>

#include "account/UserData.h"
#include "data/localization/LocalizationManager.h"
#include "foundations/Singleton.h"
#include "interfaces/Controls.h"

namespace Orvanta {

enum class ScreenMode { FullScreen, Borderless, Windowed };
enum class GameQuality { High, Medium, Low, Ultra };

// What the player chose on this device.
struct GameOptionSaveData {
    OVInputType InputType = OVInputType::DIRECTION_BUTTONS;
    Orvanta::ScreenMode ScreenMode = Orvanta::ScreenMode::Windowed;
    std::optional<Orvanta::GameQuality> GameQuality;  // until the player chooses, the machine decides
    LocaleType SelectedLocale = LocaleType::EN_US;
    std::string SelectedRegion;                                    // empty until one has been chosen
    int GlobalVolume = 100, MusicVolume = 100, SoundVolume = 100;  // percent
    bool MuteAll = false, MuteMusic = false, MuteSound = false;
    int SelectedGameMode = 0;  // the card, from 0
};

// The player has chosen something else.
struct GameOptionsEvent {};

class UserDataManager final : public Singleton<UserDataManager> {
public:
    Orvanta::GameOptionSaveData GameOptionSaveData;
    Orvanta::UserData UserData;  // as the backend told it last, maybe before this start

    void InitializeSingleton() override;
    void SaveGameOptions() const;  // and tells those who apply them
    // Calls from now on go there. Without one the player is asked at the next start.
    void SelectRegion(std::string_view region);
};

}  // namespace Orvanta
