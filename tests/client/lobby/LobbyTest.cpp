/*
 * Plays through the lobby as Kim would, with clicks, keys, gamepad buttons and drags, and checks
 * what the screens, the stored settings and the account hold afterwards. Handlers that matter for
 * the first sync are registered before the lobby is entered, since entering already syncs;
 * replacing one later changes what the next sync brings. Waits for animations and timers are
 * counted in frames of 1/60 second, while waits for the backend run until a condition holds. The
 * local counters and switches that handlers share with a test are atomic, because handlers answer
 * on other threads.
 */
#include <algorithm>
#include <nlohmann/json.hpp>
#include <thread>

#include "animation/Animator.h"
#include "calls/Friend.h"
#include "calls/Group.h"
#include "calls/Matchmake.h"
#include "calls/UserData.h"
#include "core/Files.h"
#include "data/regions/StageInfo.h"
#include "data/shop/ProductData.h"
#include "level/storage/MapUtils.h"
#include "lobby/LobbyFixture.h"
#include "lobby/TopFrameUI.h"
#include "lobby/currency/CurrencyChangeBroadcaster.h"
#include "lobby/gallery/GalleryController.h"
#include "lobby/lives/LifePurchaseUI.h"
#include "lobby/modes/LastPlayedModeUILoader.h"
#include "lobby/party/PlayerInfoUI.h"
#include "presentation/popups/AnnouncementUI.h"
#include "screens/items/KeyFocus.h"
#include "settings/InGameSettingUI.h"
#include "settings/SettingUI.h"
#include "show/Visual.h"
#include "storage/Preferences.h"

namespace Orvanta {
namespace {

using grpc::Status;

TEST_F(Lobby, ShowsThePlayerAndTheRunner) {
    backend.On(Calls::Sync::Sync, [](auto&, auto&, auto& response) {
        *response.mutable_userstate() = KimWithGold(100);
        response.mutable_userstate()->mutable_userdata()->set_runnertag("Kim#0007");
        response.mutable_userstate()->add_mailbox()->set_mailid("unread");
        return Status::OK;
    });
    Enter();
    EXPECT_NE(Reads("_txtPlayerName").find("#0007"), std::string::npos);
    EXPECT_TRUE(Item("_alarmMailBox").Active());
    Click("_btnPlayerName");
    EXPECT_TRUE(UIManager::Instance().IsOpenedUI<AnnouncementUI>())
        << "a message should say that the tag was copied";
    const Visual* runner =
        LoadedScenes().Find("Lobby")->Find("Gallery")->FindBelow("Runner")->GetInChildren<Visual>();
    ASSERT_TRUE(runner);
    EXPECT_EQ(runner->Asset(), "Zivor");
}

TEST_F(Lobby, ClosesPopupsByAPressBesideThem) {
    Enter();
    // Waits half a second before and after the click, which gives a popup time to open and to
    // close before the list of open UIs is read.
    const auto closesByPressAt = [](Vector2 position) {
        RunFrames(30);
        SimulatedFinger::Mouse().Click(position);
        RunFrames(30);
        return UIManager::Instance().IsUIListEmpty();
    };
    for (const char* button : {"_btnFriends", "_btnTasks", "_settingBtn"}) {
        Click(button);
        // The press inside comes first, since the press at x = 20 closes the popup and clears the
        // way to the next button.
        EXPECT_FALSE(closesByPressAt({960, 540})) << button;
        EXPECT_TRUE(closesByPressAt({20, 540})) << button;
    }
}

TEST_F(Lobby, OpensAndClosesItsScreensWithAGamepad) {
    const auto press = [](Control button) {
        Press(button);
        RunFrames(60);
    };
    Enter();
    RunFrames(60);
    // Closes the attendance rewards.
    if (!UIManager::Instance().IsUIListEmpty()) press("<Gamepad>/buttonEast");
    for (const char* button :
        {"_btnRunners", "_btnMyRoom", "_btnPowerUps", "_btnShop", "_btnTasks", "_btnMailBox", "_btnFriends",
            "_btnParty", "_btnJoin", "_btnOpenAccountLevelReward", "_settingBtn"}) {
        const Widget item = Item(button);
        ASSERT_TRUE(item) << button;
        // The area itself is remembered, so that the last check can demand the focus back on the
        // very same button and not merely somewhere in the lobby.
        auto* area = qobject_cast<TouchArea*>(Element::Of(item.Object())->Item());
        Focus().MoveTo(*area);
        press("<Gamepad>/buttonSouth");
        EXPECT_FALSE(UIManager::Instance().IsUIListEmpty()) << button;
        EXPECT_NE(Focus().Focused(), area) << button;
        press("<Gamepad>/buttonEast");
        EXPECT_TRUE(UIManager::Instance().IsUIListEmpty()) << button;
        EXPECT_EQ(Focus().Focused(), area) << button;
    }
}

TEST_F(Lobby, ShowsTheCommunityButtonIfTheRegionHasAPage) {
    Enter();
    EXPECT_FALSE(Item("_btnSocial").Active());
    std::remove_cvref_t<decltype(*DataManager::StageInfo)> regions;
    for (auto [name, region] : DataManager::StageInfo) {
        region.SupportUrl = "https://example.org/runners";
        regions.Add(region);
    }
    DataManager::StageInfo.Replace(regions);
    // The lobby was already shown when the regions changed, so it has to be refreshed before the
    // button can appear.
    UIManager::Instance().RefreshUI<LobbyUI>();
    EXPECT_TRUE(Item("_btnSocial").Active());
}

TEST_F(Lobby, SyncsTheAccountOnce) {
    std::atomic<int> syncs = 0;
    std::atomic<bool> hasAskedForInvites = false;
    backend.On(Calls::Sync::Sync, [&](auto&, auto&, auto& response) {
        *response.mutable_userstate() = KimWithGold(100);
        // Enough tickets, so the lobby doesn't sync again for a new one.
        response.mutable_userstate()->mutable_userdata()->set_boxticket(9);
        ++syncs;
        return Status::OK;
    });
    backend.On(Calls::Friend::ListFriendInvites, [&](auto&, auto&, auto&) {
        hasAskedForInvites = true;
        return Status::OK;
    });
    Enter();
    // The count is read only after the lobby has asked for invites, so syncs that are sent between
    // Enter and that request are counted too.
    RunUntil([&] { return hasAskedForInvites.load(); });
    EXPECT_EQ(syncs, 1);
}

TEST_F(Lobby, KeepsTheLastSoloModeClosedInAParty) {
    backend.On(Calls::Sync::Sync, [](auto&, auto&, auto& response) {
        *response.mutable_userstate() = KimWithGold(100);
        response.mutable_userstate()->set_currentgroupid("party");
        return Status::OK;
    });
    // Stored before Enter, so that the lobby finds a mode it could reopen. The group id from the
    // sync is what has to keep it closed.
    LastPlayedModeUILoader::Instance().SetLastPlayedMatch(MatchType::DailyPuzzle, "");
    Enter();
    EXPECT_TRUE(UIManager::Instance().IsUIListEmpty()) << "the puzzle shouldn't open in a party";
}

// The host has the widest name plates: they also have the button that removes a member.
TEST_F(Lobby, ShowsTheNamesOfAPartySideBySide) {
    backend.On(Calls::Sync::Sync, [](auto&, auto&, auto& response) {
        *response.mutable_userstate() = KimWithGold(100);
        response.mutable_userstate()->set_currentgroupid("party");
        return Status::OK;
    });
    backend.On(Calls::Group::GroupStream, [](auto& context, auto& stream) {
        const std::string host = KimWithGold(100).userdata().userid();
        Frontend::GroupStreamObject message;
        // One message object serves for all writes: the group and host ids stay set while the
        // type, and then the member, change. The host is named before anybody joins.
        message.set_groupid("party");
        message.set_type(Frontend::GROUP_NOTIFICATION_HOST_CHANGE);
        message.set_hostuid(host);
        stream.Write(message);
        message.set_type(Frontend::GROUP_NOTIFICATION_JOIN);
        for (const std::string& member : {host, std::string("2"), std::string("3"), std::string("4")}) {
            message.set_uid(member);
            message.set_runnertag("Maximilianus#0001");
            stream.Write(message);
        }
        while (!context.IsCancelled()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        // Reached only once the client cancels; returning earlier would end the stream.
        return Status::OK;
    });
    Enter();
    const auto findPlates = [] {
        std::vector<Widget> plates;
        for (const PlayerInfoUI* each : UIManager::Instance().Object().GetAll<PlayerInfoUI>())
            if (each->Object().Active()) plates.push_back(each->Self());
        return plates;
    };
    RunUntil([&] { return findPlates().size() == 4; });
    RunFrames(120);  // until the camera stands still
    std::vector<Widget> plates = findPlates();
    // Rebuilding the plates and running a frame before measuring makes their sizes and positions
    // belong to the same layout.
    for (const Widget& plate : plates) plate.Rebuild();
    RunFrames(1);
    // Sorted from left to right, because only neighbours are compared below and the order in which
    // plates are found doesn't tell where they stand.
    std::ranges::sort(plates, {}, [](const Widget& plate) { return plate.Middle().x; });
    for (size_t i = 1; i < plates.size(); ++i) {
        // Plates are clear of each other when their middles are further apart than half of both
        // widths together: widths of 200 and 160 need more than 180.
        const float distance = plates[i].Middle().x - plates[i - 1].Middle().x;
        EXPECT_GT(distance, (plates[i].Size().x + plates[i - 1].Size().x) / 2)
            << "the name plates " << i - 1 << " and " << i << " shouldn't overlap";
    }
}

TEST_F(Lobby, SearchesForARaceUntilItFailsOrIsCancelled) {
    std::atomic<int> searches = 0;
    std::atomic<bool> isServerAssigned = false, fails = false;
    // Three searches run through this handler. The first waits for a cancel, the second assigns a
    // server and then sends nothing more, and the third assigns one and fails.
    backend.On(Calls::Matchmake::Matchmake, [&](auto& context, auto& stream) {
        Frontend::MatchmakeRequest request;
        stream.Read(&request);
        ++searches;
        if (isServerAssigned) stream.Write(Frontend::MatchmakeResponse());
        if (fails) return Status(grpc::StatusCode::NOT_FOUND, "the server can't begin");
        while (!context.IsCancelled()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        return Status::OK;
    });
    Enter();
    EXPECT_FALSE(Item("_alarmMailBox").Active()) << "an empty mailbox shouldn't be marked";
    Press("<Keyboard>/enter");  // the play button has the focus
    EXPECT_EQ(Reads("_txtTime"), "00:00");
    EXPECT_FALSE(Item("_moneyUis"));
    // 65 seconds at 60 frames each go past a full minute, so the label has to carry over to 01:05.
    RunFrames(65 * 60);
    EXPECT_EQ(Reads("_txtTime"), "01:05");
    EXPECT_NE(Reads("_tipText"), "");
    Click("_btnBack");
    EXPECT_TRUE(Item("_btnPlay"));
    EXPECT_TRUE(Item("_moneyUis"));
    EXPECT_FALSE(UIManager::Instance().IsOpenedUI<AnnouncementUI>()) << "cancelling shouldn't show a message";

    isServerAssigned = true;
    // The first pass covers a server that was assigned but never gets the race going, the second
    // an error from the backend. Each has its own message, and both have to leave the player in a
    // usable lobby.
    for (const auto why : {LocalizationKey::ERROR_MSG_JOIN_MATCH, LocalizationKey::ERROR_MSG_FIND_MATCH}) {
        // Set before the click, because the handler reads it as soon as the search begins.
        fails = why == LocalizationKey::ERROR_MSG_FIND_MATCH;
        Click("_btnPlay");
        if (!fails) {
            RunUntil([] { return bool(Item("_joiningRoot")); });
            Press("<Keyboard>/escape");
            EXPECT_TRUE(Item("_joiningRoot"))
                << "the player shouldn't be able to cancel once a server is assigned";
            // The handler stays silent in this pass, so the message has to come from the game's
            // own time limit, which 31 seconds must outlast.
            RunFrames(31 * 60);
        }
        RunUntil([] { return UIManager::Instance().IsOpenedUI<AnnouncementUI>(); });
        EXPECT_EQ(Reads("_messageTxt"), LocalizationManager::Get(why));
        EXPECT_TRUE(UIManager::Instance().IsOpenedUI<LobbyUI>());
        EXPECT_FALSE(UIManager::Instance().IsEscapeLocked);
        RunFrames(70);  // the close button is disabled at first
        Click("_closeBtn");
    }
    EXPECT_EQ(searches, 3);
}

TEST_F(Lobby, ShowsSparksAtEachClick) {
    Enter();
    const Vector2 sky{900, 800};
    SimulatedFinger::Mouse().Click(sky);
    RunFrames(1);
    EXPECT_LT((Item("_uiParticlePivot").ScreenPoint() - sky).Length(), 1);
}

TEST_F(Lobby, IsReachedWithTheBackKey) {
    Enter();
    // A touch makes the settings show the button for touch controls.
    SimulatedFinger().Click(Item("_settingBtn"));
    EXPECT_TRUE(UIManager::Instance().IsOpenedUI<SettingUI>());
    EXPECT_FALSE(Item("_btnPlay"));
    Click("_btnControls");
    EXPECT_TRUE(Item("_buttonSizeScaler"));
    Click("_layout TOUCH");
    EXPECT_TRUE(OVInputManager::Instance().IsTouch());
    // Each press goes back one step, from the controls to the settings and from there to the
    // lobby. In the lobby itself, the same key opens the in-game settings.
    Press("<Keyboard>/escape");
    EXPECT_FALSE(Item("_buttonSizeScaler"));
    EXPECT_FALSE(OVInputManager::Instance().IsTouch())
        << "a layout that was only tried out shouldn't stay selected";
    Press("<Keyboard>/escape");
    EXPECT_TRUE(Item("_btnPlay"));
    Press("<Keyboard>/escape");
    EXPECT_TRUE(UIManager::Instance().IsOpenedUI<InGameSettingUI>());
}

TEST_F(Lobby, ReturnsToTheTitleWhenTheBackendIsLost) {
    // Syncs fail from the start, yet Enter still waits for the lobby to open. The title is checked
    // only after the message has been closed.
    backend.On(
        Calls::Sync::Sync, [](auto&, auto&, auto&) { return Status(grpc::StatusCode::NOT_FOUND, ""); });
    Enter();
    RunUntil([] { return UIManager::Instance().IsOpenedUI<AnnouncementUI>(); });
    RunFrames(70);  // the close button is disabled at first
    Click("_closeBtn");
    EXPECT_EQ(GameSceneManager::NextOrCurrentSceneType(), SceneType::TITLE);
}

TEST_F(Lobby, AppliesAndStoresSettingsAtOnce) {
    // Static, so the provider still exists after the test body has ended, in case GoogleAccounts
    // goes on using it.
    static struct : AccountProvider {
        bool IsAvailable() override { return true; }
    } google;
    GoogleAccounts.Plug(google);
    Enter();
    // A reference, so the check further down sees the value after the slider has moved.
    const GameOptionSaveData& options = UserDataManager::Instance().GameOptionSaveData;
    Click("_settingBtn");
    EXPECT_FALSE(Preferences().Has("GameOptionData")) << "the defaults shouldn't be stored";
    Click("_tglLocale KO_KR");
    EXPECT_EQ(LocalizationManager::Get("btn_yes"), "예");
    EXPECT_EQ(Reads("_txtConnectGoogleBtn"), "Google 계정 연결");
    Click("_tglScreenMode FullScreen");
    EXPECT_TRUE(Window().FullScreen());
    // The volume is cut to a whole number: 73.9 is kept as 73, while rounding would give 74.
    Slider(Item("_sliderMusicVolume").Object()).SetValue(73.9f);
    EXPECT_EQ(options.MusicVolume, 73);

    const auto stored = ParseJson(Preferences().Get("GameOptionData", ""), "options");
    EXPECT_EQ(stored["_selectedLocale"], int(LocaleType::KO_KR));
    EXPECT_EQ(stored["_screenMode"], int(ScreenMode::FullScreen));
    EXPECT_EQ(stored["_musicVolume"], 73);
    EXPECT_FALSE(stored.contains("_gameQuality")) << "the quality should still be automatic";
}

TEST_F(Lobby, DeletesAnAccountOnlyIfTheBackendDoes) {
    Enter();
    // Kim's draft on this device shows whether local files go together with the account, and
    // whether they stay when the backend refuses.
    const std::string draft = MapUtils::MapLocalPath("kim", "Castle") + ".draft";
    ReplaceFile(draft, "");
    Click("_settingBtn");
    Click("_btnDeleteAccount");
    Click("_btnConfirm");
    RunUntil([] { return UIManager::Instance().IsOpenedUI<AnnouncementUI>(); });
    EXPECT_TRUE(AuthManager::Instance().IsSignedIn());
    EXPECT_TRUE(FileExists(draft));
    RunFrames(70);
    Click("_closeBtn");

    // The refusal is tested first, as a success removes the account and the draft that both halves
    // need.
    canDeleteAccount = true;
    Click("_btnDeleteAccount");
    Click("_btnConfirm");
    RunUntil([] { return !AuthManager::Instance().IsSignedIn(); });
    EXPECT_EQ(GameSceneManager::NextOrCurrentSceneType(), SceneType::TITLE);
    EXPECT_EQ(KnownAccount().Nickname, "");
    EXPECT_FALSE(FileExists(draft));
}

TEST_F(Lobby, CountsGainsWhenTheirAnimationPlays) {
    Enter();
    const MoneyUI& gold = *UIManager::Instance().GetUI<TopFrameUI>()->Object().GetInChildren<MoneyUI>();
    const auto shown = [&gold] { return gold.Self().Setting("amount"); };
    EXPECT_EQ(shown(), "100");
    // Registered after Enter, so the lobby opens with 100 and the next sync brings a gain of 200.
    backend.On(Calls::Sync::Sync, [](auto&, auto&, auto& response) {
        *response.mutable_userstate() = KimWithGold(300);
        return Status::OK;
    });
    CurrencyChangeBroadcaster::HoldBackGains();
    ResultOf(Client().Sync());
    // The account has the new gold at once; only the display lags behind.
    EXPECT_EQ(KnownAccount().Gold, 300);
    EXPECT_EQ(shown(), "100");
    CurrencyChangeBroadcaster::PlayAcquireEffect();
    EXPECT_EQ(shown(), "300");
}

TEST_F(Lobby, SellsLives) {
    // The handler reads this at each sync, so changing it alters what the backend says Kim owns
    // while the game still knows the old number.
    std::atomic<int> gems = 0;
    backend.On(Calls::Sync::Sync, [&](auto&, auto&, auto& response) {
        *response.mutable_userstate() = KimWithGold(0);
        response.mutable_userstate()->mutable_userdata()->set_gem(gems);
        return Status::OK;
    });
    Enter();
    Offer({.ProductId = DataManager::GameConfig->ChallengeMediumLifeProductId,
        .NameKey = "content_life_name",
        .CurrencyType = CurrencyType::Gem,
        .Price = 5,
        .RewardIds = {"challenge_medium_life"},
        .BuyLimitCount = -1});

    ResultOf(LifePurchaseUI::OpenTab(LifePurchaseType::ChallengeNormalLife));
    RunFrames(2);
    EXPECT_FALSE(Item("_showAdButton")) << "without advertisements, the button should be hidden";
    Click("_purchaseButton");  // Kim has no gems
    EXPECT_TRUE(UIManager::Instance().IsOpenedUI<AnnouncementUI>())
        << "a message should say where gems come from";
    UIManager::Instance().CloseUI<AnnouncementUI>();
    UIManager::Instance().CloseUI<LifePurchaseUI>();
    gems = 5;  // Kim has won them in another window of the game
    // The test doesn't sync here itself. The price is 5, so the purchase can work only if
    // reopening the screen fetches the new balance.
    ResultOf(LifePurchaseUI::OpenTab(LifePurchaseType::ChallengeNormalLife));
    Click("_purchaseButton");
    Click("_btnConfirm");
    RunUntil([&] { return !Item("_purchaseButton").Interactable(); });
    EXPECT_EQ(boughtProductId, "challenge_medium_life");
}

TEST_F(Lobby, ShowsARunnerWhoReactsToTheMouse) {
    Enter();
    const GameObject& gallery = *LoadedScenes().Find("Lobby")->Find("Gallery");
    GameObject& runner = *gallery.FindBelow("Runner");
    const auto yaw = [&runner] { return runner.Rotation().Euler().y; };
    const Vector2 middle{960, 560};
    SimulatedFinger mouse = SimulatedFinger::Mouse();
    RunFrames(90);  // the runner greets the player first

    mouse.MoveTo({1800, 560});
    RunFrames(60);
    // Read with the pointer near the right edge and compared with the yaw near the left one. It
    // has to grow by more than 40 degrees, so a turn the wrong way fails as well.
    const float right = yaw();
    mouse.MoveTo({100, 560});
    RunFrames(60);
    EXPECT_GT(yaw() - right, 40) << "the runner should look at the pointer";

    const Animator& body = *gallery.GetInChildren<Animator>();
    mouse.Click(middle);
    RunFrames(3);
    EXPECT_NE(body.State().Name, "Idle") << "the runner should react to a click";
    // Lets the reaction to the click end, so that the last check for Idle concerns the drag alone.
    RunFrames(120);
    mouse.Press(middle);
    // The pointer is held still for a second before the yaw is read, so that turning towards the
    // pointer doesn't add to the drag.
    RunFrames(60);
    const float before = yaw();
    mouse.MoveBy({-200, 0});
    RunFrames(2);
    // 200 pixels to the left turn the runner by 60 degrees, 0.3 for each pixel, with the opposite
    // sign.
    EXPECT_NEAR(yaw() - before, 60, 1) << "the runner should turn with a drag";
    mouse.Release();
    RunFrames(3);
    EXPECT_EQ(body.State().Name, "Idle") << "a drag shouldn't count as a click";
}

}  // namespace
}  // namespace Orvanta
