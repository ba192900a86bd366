#pragma once

#include <optional>

#include "account/UserData.h"
#include "data/localization/LocalizationManager.h"
#include "foundations/Singleton.h"
#include "interfaces/Controls.h"

namespace Orvanta {

enum class ScreenMode { FullScreen, Borderless, Windowed };
enum class GameQuality { High, Medium, Low, Ultra };

// The player's settings on this device.
struct GameOptionSaveData {
    OVInputType InputType = OVInputType::DIRECTION_BUTTONS;
    Orvanta::ScreenMode ScreenMode = Orvanta::ScreenMode::Windowed;
    // Empty until the player chooses a quality. Until then, the quality depends on the graphics card.
    std::optional<Orvanta::GameQuality> GameQuality;
    LocaleType SelectedLocale = LocaleType::EN_US;
    std::string SelectedRegion;                                    // empty until one has been chosen
    int GlobalVolume = 100, MusicVolume = 100, SoundVolume = 100;  // percent
    bool MuteAll = false, MuteMusic = false, MuteSound = false;
    int SelectedGameMode = 0;  // index of the mode that is selected in the lobby
};

// Posted when the settings have been saved.
struct GameOptionsEvent {};

// The player's account, and the player's settings on this device.
class UserDataManager final : public Singleton<UserDataManager> {
public:
    Orvanta::GameOptionSaveData GameOptionSaveData;
    Orvanta::UserData UserData;  // as the backend last sent it, perhaps in an earlier session

    void InitializeSingleton() override;
    void SaveGameOptions() const;  // also posts GameOptionsEvent
    // Makes later calls use the backend of this region. If `region` is empty, the title asks the player to
    // choose one.
    void SelectRegion(std::string_view region);
};

// The player's account, for code that only reads it.
inline const UserData& CurrentUser() {
    return UserDataManager::Instance().UserData;
}

}  // namespace Orvanta
