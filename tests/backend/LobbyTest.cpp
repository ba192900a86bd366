/*
 * Starts a backend on a fresh folder, creates a player and checks the responses that this player
 * gets about the account, maps, shop, friends and leaderboards. The fixture loads the data tables
 * before it creates the player, and the tests send their requests through that player. ResultOf
 * gives them the content of a response, CodeOf its status alone. Several checks compare IDs
 * between two responses, or between a response and the loaded tables, so a changed table can fail
 * a test just as changed code can.
 */
#include <google/protobuf/timestamp.pb.h>
#include <gtest/gtest.h>

#include <set>

#include "TestPlayer.h"
#include "calls/Friend.h"
#include "calls/Group.h"
#include "calls/Leaderboard.h"
#include "calls/Map.h"
#include "calls/Shop.h"
#include "calls/UserData.h"
#include "core/Clock.h"
#include "core/GameInstance.h"
#include "data/DataManager.h"
#include "data/constants/GameConfigData.h"
#include "data/items/ItemData.h"
#include "data/progression/MissionData.h"
#include "support/FreshFolder.h"

// The client can't reach the lobby unless the backend's responses contain this data.

namespace Orvanta {
namespace {

// Members are constructed in the order of their declaration, so the instance and its scope exist
// before the backend does. The constructor's body runs after them.
class LobbyResponses : public testing::Test {
protected:
    GameInstance instance;
    GameInstance::Scope scope{instance};
    BackendServer backend{{.Folder = FreshFolder()}};
    // Optional, because a plain member would be created before the constructor's body has loaded
    // the tables.
    std::optional<TestPlayer> player;

    LobbyResponses() {
        Time().Drive({});
        DataManager::Load();
        player.emplace(backend);
    }
};

// Tests for an empty text separately, because find_first_not_of returns npos for that as well.
// "12" passes; "-1" and "1.5" don't.
bool IsNumber(const std::string& text) {
    return !text.empty() && text.find_first_not_of("0123456789") == text.npos;
}

TEST_F(LobbyResponses, ContainAPlayableAccount) {
    const Commons::UserState state = player->State();
    EXPECT_EQ(state.userdata().userid(), player->Id);
    EXPECT_EQ(state.userdata().accountlevel(), 1);
    EXPECT_TRUE(state.userdata().nickname().empty()) << "the lobby must ask new players for their name";
    EXPECT_GT(state.claimabletasks().at("event_first_access"), 0);

    // Stops the test if there is no hero, because the loop below would then pass without checking
    // anything.
    ASSERT_GE(state.heroes_size(), 1);
    for (const Commons::HeroEntry& runner : state.heroes()) {
        EXPECT_GE(runner.level(), 1);
        EXPECT_TRUE(IsNumber(runner.heroid()) && IsNumber(runner.selectedskinid()));
    }
    EXPECT_TRUE(IsNumber(state.selectedheroid()) && IsNumber(state.selectedskinid()));
    EXPECT_LE(state.equippeddeckitemids_size(), 6);
    EXPECT_EQ(state.owneddeckitems_size(), int(DataManager::BasicUserData->StartingDeckItemIds.size()));

    // Collects the task IDs of both lists. With 5 missions in each, 10 different IDs prove that no
    // task occurs twice; one that is in both lists would leave 9.
    std::set<std::string> missions;
    for (const auto* list : {&state.dailymissions(), &state.passmissions()})
        for (const Commons::DailyMission& mission : *list) {
            EXPECT_TRUE(DataManager::DailyMissionData.Find(mission.taskid())) << mission.taskid();
            EXPECT_TRUE(mission.has_record() && mission.has_expiration());
            missions.insert(mission.taskid());
        }
    EXPECT_EQ(state.dailymissions_size(), 5) << "DailyMissionData.tsv has too few with the "
                                                "expected_daily_mission_reward_points of GameConfigData.tsv";
    EXPECT_EQ(state.passmissions_size(), 5) << "DailyMissionData.tsv has too few with the "
                                               "expected_pass_mission_reward_points of GameConfigData.tsv";
    EXPECT_EQ(missions.size(), 10u);
}

TEST_F(LobbyResponses, ContainStagesAndADailyPuzzle) {
    // The copy stays valid even if the response that it comes from is a temporary.
    const auto stages = ResultOf(player->Call(Calls::Map::GetStages)).stages();
    int prologue = 0;
    for (const auto& [id, stage] : stages) {
        EXPECT_EQ(stage.docid(), id);
        EXPECT_EQ(stage.creatorid(), "Orvanta");
        EXPECT_EQ(stage.mapmode(), "TimeAttack");  // the client keeps records only for this mode
        // The comparison gives 0 or 1, so this counts the stages whose ID has the prefix.
        prologue += id.starts_with("Prologue-");
    }
    // The target must be reachable: if it were 3, there would have to be at least 3 prologue
    // stages.
    EXPECT_GE(prologue, DataManager::GameConfig->UnlockContentTargetStage);

    const auto puzzle = ResultOf(player->Call(Calls::Map::GetDailyPuzzle));
    EXPECT_EQ(puzzle.map().creatorid(), "Orvanta");
    EXPECT_GT(puzzle.expiration().seconds(), time(nullptr));

    Frontend::GetMapRequest wanted;
    wanted.set_creatorid("Orvanta");
    wanted.set_mapname(puzzle.map().mapname());
    // Looking the puzzle up by creator and name must lead to the same map. The same name with
    // another creator finds nothing, and that gives a response without a map.
    EXPECT_EQ(ResultOf(player->Call(Calls::Map::GetMap, wanted)).map().docid(), puzzle.map().docid());
    wanted.set_creatorid(player->Id);
    EXPECT_FALSE(ResultOf(player->Call(Calls::Map::GetMap, wanted)).has_map());
}

TEST_F(LobbyResponses, ContainAShopWhoseLayoutMatchesItsProducts) {
    const std::set<std::string> sections = {"SpecialOffer", "BattlePass", "TodayItem", "RunnerSkin",
        "RunnerAndItem", "Currency", "BoxTicket", "LootBox"};
    std::set<std::string> products;
    const auto catalog = ResultOf(player->Call(Calls::Shop::GetCatalog));
    for (const Commons::Product& product : catalog.products()) {
        EXPECT_TRUE(product.has_start_time() && product.has_end_time() && product.has_restock_duration());
        // insert() returns false in `second` if the ID is already in the set, so a product that is
        // listed twice fails here.
        EXPECT_TRUE(products.insert(product.product_id()).second) << product.product_id();
    }
    const auto layout = ResultOf(player->Call(Calls::Shop::GetLayout)).layout();
    EXPECT_GT(layout.components_size(), 0);
    for (const Frontend::LayoutComponents& section : layout.components()) {
        // A section with an unknown category fails. A category that the layout doesn't use isn't
        // reported.
        EXPECT_TRUE(sections.contains(section.category())) << section.category();
        EXPECT_GT(section.components_size(), 0);
        for (const Frontend::LayoutComponent& slot : section.components())
            EXPECT_TRUE(products.contains(slot.productid())) << slot.productid();
    }
}

TEST_F(LobbyResponses, ContainCommunityMapsAndEmptyLists) {
    Frontend::ListCommunityMapsRequest wanted;
    wanted.set_mapmode("Main");
    const auto maps = ResultOf(player->Call(Calls::Map::ListCommunityMaps, wanted)).maps();
    EXPECT_GT(maps.size(), 0);
    for (const Commons::MapEntry& map : maps)
        EXPECT_TRUE(map.publishdata().has_publisheddate()) << map.mapname();
    // The mode stays "Main", which has just found maps, so the tag alone must empty the list.
    wanted.add_tags("no such tag");
    EXPECT_EQ(ResultOf(player->Call(Calls::Map::ListCommunityMaps, wanted)).maps_size(), 0);
    // For these lists only the status matters: they must be answered even if there is nothing in
    // them.
    EXPECT_EQ(CodeOf(player->Call(Calls::Map::ListMyMaps)), StatusCode::OK);
    EXPECT_EQ(CodeOf(player->Call(Calls::Group::ListInvites)), StatusCode::OK);
    EXPECT_EQ(CodeOf(player->Call(Calls::Friend::ListFriendInvites)), StatusCode::OK);
}

// The leaderboard's screen closes if one of these responses is missing.
TEST_F(LobbyResponses, ContainLeaderboardsAndPlayerCards) {
    // Gives the leaderboard a second row. The two players aren't friends, so the request for
    // friends only must leave one row.
    const TestPlayer other(backend, "Lee");
    Frontend::GetMmrLeaderboardRequest board;
    EXPECT_EQ(ResultOf(player->Call(Calls::Leaderboard::GetMmrLeaderboard, board)).leaderboard_size(), 2);
    board.set_friendsonly(true);
    EXPECT_EQ(ResultOf(player->Call(Calls::Leaderboard::GetMmrLeaderboard, board)).leaderboard_size(), 1);

    Frontend::LookupUserRequest wanted;
    wanted.set_userid(other.Id);
    const auto card = ResultOf(player->Call(Calls::UserData::LookupUser, wanted));
    EXPECT_TRUE(card.has_lifetimeplaydata());
    EXPECT_TRUE(IsNumber(card.hero().heroid()));
    EXPECT_EQ(card.deckitems_size(), 6);
    wanted.set_userid("nobody");
    EXPECT_EQ(CodeOf(player->Call(Calls::UserData::LookupUser, wanted)), StatusCode::NotFound);

    Frontend::ListOnlineStatusesRequest friends;
    // Each requested tag needs its own status. If the repeated tag were merged, there would be 2
    // statuses instead of 3.
    for (const char* tag : {"Lee#0002", "Ann#0003", "Lee#0002"}) friends.add_runnertags(tag);
    EXPECT_EQ(ResultOf(player->Call(Calls::Friend::ListOnlineStatuses, friends)).statuses_size(), 3);
}

}  // namespace
}  // namespace Orvanta
