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

// Nobody who plays in English reads Korean, besides the button that leads there.
std::string FindKorean() {
    if (LocalizationManager::Get("btn_yes") != "Yes") return {};
    const auto isKorean = [](std::string_view text) {
        return text != "한국어" && std::ranges::any_of(text, [](char byte) {
            return byte >= '\xEA' && byte <= '\xED';  // where a letter of Hangul begins
        });
    };
    std::string found;
    for (const Element* each : UIManager::Instance().Object().GetAll<Element>())
        if (const std::string text = Text(each->Object()).Get(); isKorean(text))
            found += Format(" {0} '{1}'", each->Object().Name(), text);
    return found;
}

// By a line in DebugSetting.txt, as somebody who builds the game does. Returns what goes wrong, below the screen's name.
std::string OpenEach(TestGame& player, const char* scene) {
    std::string problems, screen;
    const LogSink before = ReplaceConsoleLog([&](LogLevel level, std::string_view text) {
        const bool isExpected = text.find("there are no game servers") != text.npos ||
                                text.find("User is null") != text.npos;  // who races without an account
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
    ReplaceConsoleLog(before);
    return problems;
}

// Even if nobody has told it what to show, and also after the player has seen it in another language.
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
        player.RunFrames(70);  // clocks write each second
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
