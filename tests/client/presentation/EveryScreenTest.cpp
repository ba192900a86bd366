#include <gtest/gtest.h>

#include "BackendServer.h"
#include "assets/Assets.h"
#include "core/Log.h"
#include "core/Text.h"
#include "foundations/DebugSetting.h"
#include "presentation/SceneScreens.h"
#include "race/RacingPlayer.h"
#include "settings/SettingUI.h"
#include "title/TestClient.h"

namespace Orvanta {
namespace {

// Returns the visible texts that contain Korean although English is selected, except that of the button that
// switches to Korean.
std::string FindKorean() {
    if (LocalizationManager::Get("btn_yes") != "Yes") return {};
    const auto isKorean = [](std::string_view text) {
        return text != "한국어" && std::ranges::any_of(text, [](char byte) {
            return byte >= '\xEA' && byte <= '\xED';  // the first bytes of Hangul syllables in UTF-8
        });
    };
    std::string found;
    for (const Element* each : UIManager::Instance().Object().GetAll<Element>())
        if (const std::string text = Text(each->Object()).Get(); isKorean(text))
            found += Format(" {0} '{1}'", each->Object().Name(), text);
    return found;
}

// Opens each screen of the scene as the setting "Open" in DebugSetting.txt does. Returns the logged problems
// and the Korean texts, with the name of the screen.
std::string OpenEach(TestGame& player, const char* scene) {
    std::string problems, screen;
    const LogRedirection capture([&](LogLevel level, std::string_view text) {
        const bool isExpected = text.find("there are no game servers") != text.npos ||
                                // Expected in a race without an account.
                                text.find("User is null") != text.npos;
        if (level != LogLevel::Info && !isExpected) problems += Format("{0}: {1}\n", screen, text);
    });
    const auto screens =
        player.On([scene] { return Assets().Load<SceneScreens>(Format("screens/{0}", scene)); });
    for (const auto& [layer, names] : screens->Layers)
        for (const std::string& name : names) {
            screen = name;
            player.On([&name] { Post(DebugSetting{.Open = name}); });
            player.RunFrames(10);
            const std::string korean = player.On(&FindKorean);
            if (!korean.empty()) problems += Format("{0} is partly in Korean:{1}\n", screen, korean);
            player.On([] { UIManager::Instance().CloseAllUI(); });
            player.RunFrames(2);
        }
    return problems;
}

// Each screen must also open without the data that its caller usually sets, and after the language has
// changed.
TEST(EveryScreen, OpensInTheLobby) {
    const BackendServer backend({.Folder = FreshFolder()});
    TestClient player(backend.Address(), backend.Certificate(), FreshFolder(), SceneType::LOBBY);
    ASSERT_TRUE(player.WaitsFor("_playerName"));
    player.Type("Kim\n");
    ASSERT_TRUE(player.GoesToTheLobby());
    for (const LocaleType language : {LocaleType::KO_KR, LocaleType::EN_US}) {
        player.On([language] {
            UIManager::Instance().OpenUI<SettingUI>();
            LocalizationManager::SelectLocale(language);
            UIManager::Instance().CloseAllUI();
        });
        player.RunFrames(70);  // countdowns update their text once a second
        EXPECT_EQ(OpenEach(player, "Lobby"), "");
        EXPECT_EQ(OpenEach(player, "AllScenes"), "");
    }
}

TEST(EveryScreen, OpensInARace) {
    RacingPlayer player({.Map = "Harbour"});
    ASSERT_TRUE(player.WaitsFor(GamePhase::Running));
    EXPECT_EQ(OpenEach(player, "Level"), "");
}

}  // namespace
}  // namespace Orvanta
