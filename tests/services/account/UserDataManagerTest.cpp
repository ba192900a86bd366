/*
 * Checks how UserDataManager reads the game options from the preferences and writes them back.
 * Each run needs its own GameInstance, and the data folder must be set before the manager is first
 * used, because the options come from there.
 */
#include "account/UserDataManager.h"

#include <gtest/gtest.h>

#include "data/localization/LocalizationManager.h"
#include "storage/DataFolder.h"
#include "storage/Preferences.h"
#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

TEST(UserDataManager, LoadsTheLanguage) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    SetDataFolder(FreshFolder());
    Preferences().Set("GameOptionData", R"({"_selectedLocale":2})");
    LocalizationManager::Load();
    // Called for its effect: creating the manager applies the stored locale, so the text below is
    // Korean.
    UserDataManager::Instance();
    EXPECT_EQ(LocalizationManager::Get("btn_next"), "다음");
}

TEST(UserDataManager, StoresTheVolumes) {
    const std::string folder = FreshFolder();
    // Both rounds use one folder. The first finds the defaults, a volume of 100 and music on, and
    // saves 40 and muted, which the second must find.
    for (const bool isFirst : {true, false}) {
        GameInstance instance;
        const GameInstance::Scope scope(instance);
        SetDataFolder(folder);
        LocalizationManager::Load();
        GameOptionSaveData& options = UserDataManager::Instance().GameOptionSaveData;
        EXPECT_EQ(options.SoundVolume, isFirst ? 100 : 40);
        EXPECT_EQ(options.MuteMusic, !isFirst);
        options.SoundVolume = 40;
        options.MuteMusic = true;
        UserDataManager::Instance().SaveGameOptions();
    }
}

TEST(UserDataManager, IgnoresInvalidOptions) {
    const struct {
        const char* stored;
        ScreenMode screen;
        std::optional<GameQuality> quality;
    } cases[] = {
        {"{}", ScreenMode::Windowed, {}},
        {R"({"_selectedLocale":0})", ScreenMode::Windowed, {}},
        {R"({"_screenMode":0,"_gameQuality":2})", ScreenMode::FullScreen, GameQuality::Low},
        {R"({"_screenMode":7,"_gameQuality":"fine"})", ScreenMode::Windowed, {}},
    };
    // A value that can't be used falls back to its default without an error: screen mode 7 gives
    // Windowed, and the quality "fine" gives no quality.
    for (const auto& c : cases) {
        GameInstance instance;
        const GameInstance::Scope scope(instance);
        SetDataFolder(FreshFolder());
        Preferences().Set("GameOptionData", c.stored);
        const GameOptionSaveData& options = UserDataManager::Instance().GameOptionSaveData;
        EXPECT_EQ(options.ScreenMode, c.screen) << c.stored;
        EXPECT_EQ(options.GameQuality, c.quality) << c.stored;
        EXPECT_EQ(options.SelectedLocale, LocaleType::EN_US) << c.stored;
    }
}

}  // namespace
}  // namespace Orvanta
