/*
 * Drives the choice of a server region from the title scene to the lobby and back through the
 * settings. The fixture installs a list of open regions and answers the region popup with events
 * and clicks; the tests then read the saved region. They also check that a single region is taken
 * without asking, and that the region decides the server entry and the map storage.
 */
#include "account/OVServiceEndpointFactory.h"
#include "account/PlayerAccount.h"
#include "calls/Map.h"
#include "data/constants/GameConfigData.h"
#include "interfaces/MapStore.h"
#include "lobby/LobbyFixture.h"
#include "presentation/popups/AnnouncementUI.h"
#include "settings/RegionsUI.h"

namespace Orvanta {
namespace {

class Regions : public Lobby {
protected:
    static void OpenRegions(std::vector<std::string> regions) {
        GameConfigValues config = *DataManager::GameConfig;
        config.OpenRegions = std::move(regions);
        DataManager::GameConfig.Install(std::make_shared<const GameConfigValues>(config));
    }
    static const std::string& Chosen() {
        return UserDataManager::Instance().GameOptionSaveData.SelectedRegion;
    }
    static void Choose(const char* region) {
        RunUntil([] { return !!Item("_btnSelect"); });
        EXPECT_FALSE(Button(Item("_btnSelect").Object()).Interactable())
            << "the button should be disabled until a region is selected";
        // Escape must leave the popup open, or the click below would find no button. Of the two
        // posted events the last one counts: Choose("Europe") posts asia, then Europe, and Europe
        // is saved.
        Press("<Keyboard>/escape");
        Post(RegionSelectEvent{"asia"});
        Post(RegionSelectEvent{region});
        Click("_btnSelect");
    }
};

TEST_F(Regions, AreChosenOnceAndChangedInTheSettings) {
    std::atomic<bool> isBackendAway = true;
    // While the flag is set, requests for the stages fail, which leads to an announcement and then
    // to a second choice of the region.
    backend.On(Calls::Map::GetStages, [&isBackendAway](auto&, auto&, auto&) {
        return isBackendAway ? grpc::Status(grpc::StatusCode::ABORTED, "not now") : grpc::Status::OK;
    });
    OpenRegions({"Europe", "asia"});
    UseBackend(backend.Address(), backend.Certificate());
    const PlayerAccount account;
    GameSceneManager::SetGameScene(SceneType::TITLE);
    RunUntil([] { return !!Item("_btnSelect"); });
    EXPECT_FALSE(AuthManager::Instance().IsSignedIn())
        << "the game shouldn't sign in before a region is selected";
    Choose("asia");
    RunUntil([] { return UIManager::Instance().IsOpenedUI<AnnouncementUI>(); });
    // The backend must answer again before the popup closes, since the next choice has to get as
    // far as the lobby.
    isBackendAway = false;
    UIManager::Instance().CloseUI<AnnouncementUI>();
    Choose("Europe");
    EXPECT_EQ(Chosen(), "europe");
    RunUntil([] { return UIManager::Instance().IsOpenedUI<LobbyUI>(); });

    Click("_settingBtn");
    Click("_btnRegions");
    Choose("asia");
    RunUntil([] { return GameSceneManager::CurrentSceneType() == SceneType::TITLE; });
    EXPECT_EQ(Chosen(), "asia");
    EXPECT_FALSE(AuthManager::Instance().IsSignedIn())
        << "the player should sign in again, because each region has its own accounts";
}

TEST_F(Regions, ArentOfferedIfThereIsOnlyOne) {
    OpenRegions({"World"});
    // With one region the task is finished on return, without a frame or a click, and the name is
    // saved in lower case.
    const Task<> decision = RegionsUI::Decide();
    EXPECT_TRUE(decision.Done());
    EXPECT_EQ(Chosen(), "world");
}

TEST_F(Regions, HaveTheirOwnServersAndMaps) {
    auto regions = std::remove_cvref_t<decltype(*DataManager::StageInfo)>();
    for (const char* name : {"World", "Asia"}) {
        StageInfo region;
        region.Region = name;
        if (std::string_view(name) == "Asia") region.FrontendAddr = "https://127.0.0.1:1";
        region.StorageBucketPath = Format("maps-of-{0}", name);
        regions.Add(region);
    }
    DataManager::StageInfo.Replace(regions);
    const PlayerAccount account;
    EXPECT_EQ(MapStore->StoreAddress(), "gs://maps-of-World");
    UserDataManager::Instance().SelectRegion("Asia");
    EXPECT_EQ(OVServiceEndpointFactory::CurrentStageInfo().Region, "Asia");
    EXPECT_EQ(MapStore->StoreAddress(), "gs://maps-of-Asia");
}

}  // namespace
}  // namespace Orvanta
