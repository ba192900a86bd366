/*
 * Runs several game clients against one backend and checks that a party holds together through
 * joining, races, lost connections, a crashed host and removals. The fixture starts the backend,
 * gathers players into a party and describes what a lobby shows as a short text, such as "Kim*
 * Lee", which the tests compare. The games advance only while their frames are run: waiting for a
 * condition runs a frame of the match server, if there is one, and of each player in turn, so the
 * others stay alive while one is awaited.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "BackendServer.h"
#include "account/FrontendServiceClient.h"
#include "calls/Group.h"
#include "calls/UserData.h"
#include "hud/solo/LeaderboardUI.h"
#include "interfaces/Screens.h"
#include "level/objects/OVGoalArea.h"
#include "lobby/modes/GameModeSelectionSlotUI.h"
#include "lobby/modes/SelectedMode.h"
#include "lobby/records/LeaderboardSlotUI.h"
#include "match/GameManager.h"
#include "match/GameModeManager.h"
#include "match/players/PlayerManager.h"
#include "online/GroupSessionManager.h"
#include "presentation/UIManager.h"
#include "race/PlayRace.h"
#include "race/ServedMatch.h"
#include "screens/SimulatedInput.h"
#include "screens/items/KeyFocus.h"
#include "simulation/hero/OVHeroController.h"
#include "support/FreshFolder.h"
#include "support/ResponseDroppingProxy.h"
#include "title/TestClient.h"

namespace Orvanta {
namespace {

// Several players with the game. The first one creates a party, and the others join with its code.
class Party : public testing::Test {
protected:
    // Destruction runs in reverse, so the games end before the match server and the backend. These
    // two are optional so that a test can stop and replace them. An entry in `players` may be null
    // after a test has dropped that game.
    const std::string folder = FreshFolder();
    std::optional<BackendServer> backend;
    std::optional<TestGame> server;
    std::vector<std::unique_ptr<TestClient>> players;

    // The backend is given the path of this program, so the program is written first. Tests then
    // watch for the file `arguments` in the same folder and serve the match themselves in
    // `server`.
    Party() {
        WriteServerProgram(folder);
        StartBackend();
    }
    // With port 0 the system picks a free port; a fixed one is needed only to come back at the
    // same address. The folder stays the same, so a new backend finds the data of the last one.
    void StartBackend(int port = 0) {
        backend.emplace(
            BackendServer::Settings{.Folder = folder, .Port = port, .ServerProgram = folder + "/server"});
    }
    // Ten steps of six frames make a second: 10 seconds are 100 rounds and 600 frames for each
    // player. Unlike `PlayUntil`, it neither skips dropped players nor runs the match server.
    void RunSeconds(int seconds) {
        for (int i = 0; i < seconds * 10; ++i)
            for (const auto& player : players) player->RunInOneStep(6);
    }
    void LoseBackendFor(int seconds) {
        // The address must be read while the backend still exists. The port follows the last
        // colon: an address that ends in ":5000" gives 5000. The games go on trying the old
        // address, so the new backend has to use the same port.
        const std::string address = backend->Address();
        backend.reset();
        RunSeconds(seconds);
        StartBackend(std::stoi(address.substr(address.rfind(':') + 1)));
    }

    // Starts the games and brings their players into one party. The player with the index `playerOnAddress`
    // connects to `address` instead of the backend's.
    void Gather(int count, size_t playerOnAddress = 4, const std::string& address = "") {
        // Names are handed out in this order, so Kim is the host and at most four players can
        // gather. The default index 4 matches nobody. `players` has to be empty at the start, or
        // the names would no longer fit the indices.
        for (const char* name : {"Kim", "Lee", "Ann", "Bo"}) {
            if (int(players.size()) == count) break;
            players.push_back(
                std::make_unique<TestClient>(players.size() == playerOnAddress ? address : backend->Address(),
                    backend->Certificate(), FreshFolder(), SceneType::LOBBY));
            TestClient& player = *players.back();
            ASSERT_TRUE(player.WaitsFor("_playerName"));
            player.Type(std::string(name) + "\n");
            ASSERT_TRUE(player.GoesToTheLobby());
        }
        players[0]->On([] { GroupSessionManager::Instance().CreateGroup(); });
        // There is no party to read the code from until it has been created, so the code is
        // fetched only after Kim's lobby shows the party.
        ASSERT_TRUE(PlayUntil([this] { return ShownParty(0) == "Kim*"; }));
        const std::string code =
            players[0]->On([] { return GroupSessionManager::Instance().GroupInfo()->GroupName; });
        for (int i = 1; i < count; ++i) {
            players[size_t(i)]->Touch("_btnJoin");
            players[size_t(i)]->Type(code);
            players[size_t(i)]->Touch("_btnEnter");
            ASSERT_TRUE(PlayUntil([&] { return ShownParty(0) == ShownParty(i); }));
        }
    }

    // Returns the party members that this player's lobby shows: "*" follows the host's name, and members who
    // still race are in brackets.
    std::string ShownParty(int player) {
        return players[size_t(player)]->On([] {
            std::string all;
            const GroupSessionInfo* party = GroupSessionManager::Instance().GroupInfo();
            if (!party) return all;
            for (const GroupParticipantInfo& each : party->GetParticipants()) {
                // The tag "Kim#0001" becomes "Kim", and a racing host is shown as "(Kim)*".
                // Without a party the text is empty.
                const std::string name = each.RunnerTag.substr(0, each.RunnerTag.find('#'));
                if (!all.empty()) all += " ";
                all += each.IsPlaying ? "(" + name + ")" : name;
                if (each.UserId == party->HostUid) all += "*";
            }
            return all;
        });
    }
    bool AllShowParty(const std::string& party) {
        for (int i = 0; i < int(players.size()); ++i)
            if (players[size_t(i)] && ShownParty(i) != party) return false;
        return true;
    }
    // Runs 60 frames for each second, so by default it gives up after 3600. The condition is
    // tested before each frame and once more for the result, so it must still hold when asked
    // again.
    template <class Condition>
    bool PlayUntil(const Condition& condition, int seconds = 60) {
        for (int frame = 0; frame < seconds * 60 && !condition(); ++frame) {
            if (server) server->RunFrames(1);
            for (const auto& player : players)
                if (player) player->RunFrames(1);
        }
        return condition();
    }
    bool AreAllIn(GamePhase phase) {
        for (const auto& player : players)
            if (player && !player->On([phase] { return OV::CurrentPhase() == phase; })) return false;
        return true;
    }
    bool AreAllIn(SceneType scene) {
        for (const auto& player : players)
            if (player && !player->On([scene] { return GameSceneManager::CurrentSceneType() == scene; }))
                return false;
        return true;
    }
    // Chooses the map of the next race, as the host.
    void ChooseMap(const char* mapId) {
        players[0]->On([mapId] {
            Frontend::GroupStreamObject choice;
            choice.set_mapid(mapId);
            GroupSessionManager::Instance().SendGroupRequest(Frontend::GROUP_NOTIFICATION_MAP_CHANGE, choice);
        });
    }
    // Bots are active players too, so the total wouldn't tell how many members have arrived. This
    // reads the game it runs in, so pass it to `On`.
    static int CountHumans() {
        int humans = 0;
        for (const Participant* participant : PlayerManager::ActivePlayers())
            humans += participant->IsBot() ? 0 : 1;
        return humans;
    }
};

// Both players also have the game open on a second device, which stays in the lobby.
TEST_F(Party, RacesWithEachMemberOnceHoweverManyDevicesTheyAreOn) {
    Gather(2);
    for (int i = 0; i < 2; ++i) {
        const std::string data = FreshFolder();
        // The account files make the new folder another device of the same player. Players 2 and 3
        // thus belong to Kim and Lee.
        for (const auto& file : std::filesystem::directory_iterator(players[size_t(i)]->On(DataFolder)))
            if (file.path().filename().string().starts_with("account"))
                std::filesystem::copy(file, data / file.path().filename());
        players.push_back(
            std::make_unique<TestClient>(backend->Address(), backend->Certificate(), data, SceneType::LOBBY));
        ASSERT_TRUE(players.back()->GoesToTheLobby());
    }
    ASSERT_TRUE(PlayUntil([this] { return AllShowParty("Kim* Lee"); }));
    ChooseMap("Orvanta-Harbour");
    // Lee is renamed on one device. During the race the party goes on showing Lee, and Leo appears
    // when the members are back.
    players[1]->On([] {
        Frontend::UpdateNicknameRequest name;
        name.set_nickname("Leo");
        FrontendServiceClient::Instance().Call(Calls::UserData::UpdateNickname, name);
    });
    ASSERT_TRUE(PlayUntil([this] {
        return players[3]->On([] { return UserDataManager::Instance().UserData.Nickname == "Leo"; }) &&
               players[0]->Reads("_mapNameText") == "Harbour";
    })) << "the other devices should show the new name and map";
    players[0]->Touch("_btnPlay");
    const auto phaseOf = [this](size_t player) {
        return players[player]->On([] { return OV::CurrentPhase(); });
    };
    ASSERT_TRUE(
        PlayUntil([&] { return phaseOf(0) == GamePhase::Running && phaseOf(1) == GamePhase::Running; }));
    EXPECT_EQ(players[0]->On(CountHumans), 2);
    for (size_t other : {2u, 3u})
        EXPECT_EQ(players[other]->On([] { return GameSceneManager::CurrentSceneType(); }), SceneType::LOBBY);
    EXPECT_TRUE(
        PlayUntil([this] { return ShownParty(2) == "(Kim)* (Lee)" && ShownParty(3) == "(Kim)* (Lee)"; }, 5))
        << ShownParty(2);
    for (size_t racer : {0u, 1u})
        players[racer]->On([] { GameManager::Restart(GameManager::ShutdownReason_ReturnToLobby); });
    EXPECT_TRUE(PlayUntil([this] { return AreAllIn(SceneType::LOBBY) && AllShowParty("Kim* Leo"); }))
        << ShownParty(0);
}

// Counts how often a game is told to start the party's race, so that a repeated call shows up. The
// test starts and stops the listening inside the same game, and the counter has to live until
// then.
struct RaceStartCounter final : Listener<GroupPlayEvent> {
    int Count = 0;
    void OnEvent(const GroupPlayEvent& /*call*/) override { ++Count; }
};

// Two full races with an outage between them: the party must survive both a race and the loss of
// the backend. The second round also shows that nothing of the first is in its way.
TEST_F(Party, OfFourRacesTogetherTwice) {
    Gather(4);
    RaceStartCounter calls;
    players[0]->On([&] { calls.StartListening(); });
    for (int race = 0; race < 2; ++race) {
        if (race == 1) LoseBackendFor(10);
        ASSERT_TRUE(PlayUntil([this] { return ShownParty(0) == "Kim* Lee Ann Bo"; }))
            << "all members should be shown once they have reconnected";
        server.emplace();
        players[0]->Touch("_btnPlay");
        // The file is the sign that a match server is wanted, and the match is then served here.
        // It's deleted afterwards, or the second race would take the old file for its own.
        ASSERT_TRUE(PlayUntil([this] { return FileExists(folder + "/arguments"); }));
        server->On([this] { ServeMatchOf(folder); });
        DeleteFile(folder + "/arguments");
        ASSERT_TRUE(PlayUntil([this] { return AreAllIn(GamePhase::Running); }));
        for (const auto& player : players) EXPECT_EQ(player->On(CountHumans), 4);
        EXPECT_EQ(calls.Count, race + 1) << "the race should start once for each member";
        server->On([] {
            GameModeManager::Instance().EndMatch(PlayerManager::ActivePlayers().front()->GetPlayerRef());
        });
        ASSERT_TRUE(PlayUntil([this] { return AreAllIn(GamePhase::GameResult); }));
        for (const auto& player : players)
            player->On([] { GameManager::Restart(GameManager::ShutdownReason_ReturnToLobby); });
        ASSERT_TRUE(PlayUntil([this] { return AreAllIn(SceneType::LOBBY); }));
        ASSERT_TRUE(PlayUntil([this] { return AllShowParty("Kim* Lee Ann Bo"); }));
        for (const auto& player : players) ASSERT_TRUE(player->GoesToTheLobby());
    }
    players[0]->On([&] { calls.StopListening(); });
}

// A dropped response means that the backend has answered but the game doesn't know it. Here that
// happens while the race is being prepared, and the race must still begin with both humans.
TEST_F(Party, RacesWithMembersWhoLostTheirConnectionForAMoment) {
    for (const size_t loser : {1u, 0u}) {  // first a member, then the host
        SCOPED_TRACE(loser);
        ResponseDroppingProxy proxy(backend->Address());
        // Only the player with this index goes through the proxy. The macro ends the test if
        // gathering fails, which a plain call wouldn't do.
        ASSERT_NO_FATAL_FAILURE(Gather(2, loser, proxy.Address()));
        players[0]->Touch("_btnPlay");
        for (const auto& player : players)
            ASSERT_TRUE(PlayUntil([&] { return player->Sees("_timeRoot") || player->Sees("_joiningRoot"); }));
        ASSERT_TRUE(PlayUntil([this] { return FileExists(folder + "/arguments"); }));
        // The proxy is armed first, and then a request is made whose response it can swallow. The
        // match is served only after that, so the loss comes before the race.
        proxy.DropNextResponse();
        players[loser]->On([] { FrontendServiceClient::Instance().TrySync(); });
        ASSERT_TRUE(PlayUntil([&] { return proxy.HasDroppedResponse(); }));
        server.emplace();
        server->On([this] { ServeMatchOf(folder); });
        DeleteFile(folder + "/arguments");
        ASSERT_TRUE(PlayUntil([this] { return AreAllIn(GamePhase::Running); }))
            << players[loser]->Reads("_messageTxt");
        for (const auto& player : players) EXPECT_EQ(player->On(CountHumans), 2);
        // The games go first, as they use the server and, in one case, the proxy that ends with
        // this round. The next round has to gather from an empty list.
        players.clear();
        server.reset();
    }
}

// The host's device runs the race. A member whose game doesn't respond delays the race only for a short time,
// in which the others can run around.
TEST_F(Party, RacesOnTheMapThatItsHostHasChosen) {
    Gather(3);
    ChooseMap("Orvanta-Harbour");
    for (const auto& player : players)
        ASSERT_TRUE(PlayUntil([&] { return player->Reads("_mapNameText") == "Harbour"; }));
    players[1]->On([] { Screens->Announce("The host has left, so the race is over."); });
    players[0]->Touch("_btnPlay");
    players[0]->Touch("_btnPlay");  // a double click
    players[2]->HangFor(20);
    // Ann's game is taken out of `players`, so the helpers go on without it. The conditions below
    // run its frames themselves, so that it can catch up and be told that it's too late.
    const auto late = std::move(players.back());
    players.pop_back();
    ASSERT_TRUE(PlayUntil([this] { return AreAllIn(SceneType::GAME_LOBBY); }));
    EXPECT_EQ(players[0]->Reads("_btnReady"), "Start now");
    EXPECT_EQ(players[1]->Reads("_btnReady"), "Ready");
    EXPECT_FALSE(players[1]->Sees("_messageTxt")) << "the message about the previous race should have closed";
    const auto areRacing = [&] {
        late->RunFrames(1);
        return AreAllIn(SceneType::IN_GAME) && AreAllIn(GamePhase::Running);
    };
    ASSERT_TRUE(PlayUntil(areRacing));
    EXPECT_EQ(players[1]->On(CountHumans), 2);
    EXPECT_EQ(players[1]->On([] { return GameManager::Room().MapName; }), "Harbour");
    const auto isTold = [&] {
        late->RunFrames(1);
        return late->Reads("_messageTxt") == "The race has already begun.";
    };
    ASSERT_TRUE(PlayUntil(isTold));
    EXPECT_EQ(late->On([] { return GameSceneManager::CurrentSceneType(); }), SceneType::LOBBY);

    // With one life left, this death puts the host out of the race, and the button for leaving
    // appears.
    players[0]->On([] {
        PlayerManager::Local()->Life = 1;
        (*OVHeroController::Local)->OnDead();
    });
    ASSERT_TRUE(PlayUntil([this] { return players[0]->Reaches("_btnLobby"); }, 10));
    players[0]->RunFrames(60);
    players[0]->Touch("_btnLobby");
    players[0]->RunFrames(60);
    EXPECT_EQ(players[0]->Reads("_messageTxt"), "Leave the race? That ends it for everyone.");
    players[0].reset();  // as when the host's game crashes
    ASSERT_TRUE(PlayUntil([this] { return AreAllIn(SceneType::LOBBY); }));
}

TEST_F(Party, SeesTheWinnersTimeAfterATimeAttack) {
    Gather(2);
    ChooseMap("Orvanta-Meadow Dash");
    ASSERT_TRUE(PlayUntil([&] { return players[0]->Reads("_mapNameText") == "Meadow Dash"; }));
    players[0]->Touch("_btnPlay");
    ASSERT_TRUE(PlayUntil([this] { return AreAllIn(SceneType::IN_GAME) && AreAllIn(GamePhase::Running); }));
    // Kim is moved onto the goal instead of running there. That must open the board for Lee too,
    // with Kim's name and the same time in the first row.
    players[0]->On([] {
        const OVGoalArea* goal = OVGoalArea::Instance->Get();
        (*OVHeroController::Local)->Object().SetPosition(goal->Object().Position());
    });
    const auto isBoardOpen = [] { return UIManager::Instance().GetUI<LeaderboardUI>()->Active(); };
    ASSERT_TRUE(PlayUntil([&] { return players[0]->On(isBoardOpen) && players[1]->On(isBoardOpen); }));
    const auto readRow = [](size_t row) {
        const GameObject& board = UIManager::Instance().GetUI<LeaderboardUI>()->Object();
        const GameObject& slot = board.GetAll<LeaderboardSlotUI>().at(row)->Object();
        return Text(*slot.FindBelow("_textName")).Get() + " " + Text(*slot.FindBelow("_textTime")).Get();
    };
    const std::string winner = players[0]->On([&] { return readRow(0); });
    // Dashes stand for a missing time, so the winner's row must not end in them.
    EXPECT_TRUE(winner.starts_with("Kim") && !winner.ends_with("--:--.---")) << winner;
    EXPECT_EQ(players[1]->On([&] { return readRow(0); }), winner);
    EXPECT_TRUE(players[1]->Reads("_textName").starts_with("Lee")) << "Lee should be second, without a time";
}

// The member has started another race at the same moment.
TEST_F(Party, StartsWithoutAMemberWhoHasStartedAnotherRace) {
    Gather(2);
    ChooseMap("Orvanta-Harbour");
    ASSERT_TRUE(PlayUntil([&] { return players[0]->Reads("_mapNameText") == "Harbour"; }));
    // Lee enters a race alone before the host presses Play. Both races must then run with one
    // human, and neither may wait for the other.
    players[1]->On([] { PlayRace({.Map = "Meadow Dash"}); });
    players[0]->Touch("_btnPlay");
    ASSERT_TRUE(PlayUntil([this] { return AreAllIn(GamePhase::Running) && AreAllIn(SceneType::IN_GAME); }));
    for (const auto& player : players) EXPECT_EQ(player->On(CountHumans), 1);
    for (const auto& player : players)
        player->On([] { GameManager::Restart(GameManager::ShutdownReason_ReturnToLobby); });
    ASSERT_TRUE(PlayUntil([this] { return AreAllIn(SceneType::LOBBY); }));
    EXPECT_TRUE(PlayUntil([this] { return AllShowParty("Kim* Lee"); }))
        << "the party should be complete again";
}

// A mode that the host selects must reach the other member's lobby together with a map for it.
// Going back to matched races must clear the map again.
TEST_F(Party, GetsAMapForTheModeThatItsHostSelects) {
    Gather(2);
    players[0]->Touch("_btnMode");
    players[0]->Touch("_btnHelp");  // of the last card
    players[0]->Touch("_btnSelect");
    ASSERT_TRUE(PlayUntil([this] { return players[1]->Reads("_txtTitle") == "Falling sky"; }));
    const auto isMarked = [] {
        const auto cards = UIManager::Instance().Object().GetAll<GameModeSelectionSlotUI>();
        return cards.back()->Object().FindBelow("_selectedRoot")->Active();
    };
    EXPECT_TRUE(PlayUntil([&] { return players[0]->On(isMarked); }, 5));
    players[0]->Touch("_btnBack");
    EXPECT_NE(players[1]->Reads("_mapNameText"), "");
    players[0]->On([] {
        const GameObject* mode = UIManager::Instance().Object().FindBelow("_btnMode");
        Button(*mode).Focus();
    });
    // The first press activates the focused mode button. Two presses must be enough to end at the
    // Play button without a touch.
    for (int press = 0; press < 2; ++press) {
        players[0]->Press("<Gamepad>/buttonSouth");
        players[0]->RunFrames(60);
    }
    EXPECT_EQ(players[0]->On([] { return Focus().Focused()->objectName(); }), "_btnPlay")
        << "the Play button should have the focus";
    players[0]->On([] { SelectedMode::Select(0); });  // back to matched races
    ASSERT_TRUE(PlayUntil([this] { return players[1]->Reads("_txtTitle") == "Battle run"; }));
    EXPECT_EQ(players[1]->Reads("_mapNameText"), "");
}

// Lee leaves and joins by direct calls to the backend, past the session manager of this game, as
// another window with the same account would. The game looks again by syncing, and must then show
// the right party and tell Lee about it.
TEST_F(Party, FollowsItsMemberWhoJoinedInAnotherWindow) {
    Gather(2);
    const std::string code =
        players[0]->On([] { return GroupSessionManager::Instance().GroupInfo()->GroupName; });
    players[1]->On([] { FrontendServiceClient::Instance().Call(Calls::Group::LeaveGroup); });
    ASSERT_TRUE(PlayUntil([this] { return ShownParty(0) == "Kim*"; }));
    const auto lookAgain = [&] { players[1]->On([] { FrontendServiceClient::Instance().Sync(); }); };
    lookAgain();
    EXPECT_TRUE(PlayUntil([this] { return ShownParty(1).empty(); }));
    // Lee founds a party first, so the game has to switch from one party to another, not just fill
    // an empty place.
    players[1]->On([] { GroupSessionManager::Instance().CreateGroup(); });
    ASSERT_TRUE(PlayUntil([this] { return ShownParty(1) == "Lee*"; }));
    players[1]->On([&code] {
        Frontend::JoinGroupRequest request;
        request.set_roomcode(code);
        FrontendServiceClient::Instance().Call(Calls::Group::JoinGroup, request);
    });
    ASSERT_TRUE(PlayUntil([&] {
        lookAgain();
        return ShownParty(1) == "Kim* Lee";
    }));
    EXPECT_TRUE(PlayUntil([this] {
        const std::string message = players[1]->Reads("_messageTxt");
        if (players[1]->Reaches("_closeBtn")) players[1]->Touch("_closeBtn");
        return message == "You are in another party now.";
    }));
}

// Gathering has put Lee into the party, so Lee has to leave it before a code can be entered.
TEST_F(Party, IsNotFoundByAWrongCode) {
    Gather(2);
    players[1]->Touch("_btnCancel");
    ASSERT_TRUE(PlayUntil([this] { return players[1]->Reaches("_btnJoin"); }));
    players[1]->Touch("_btnJoin");
    ASSERT_TRUE(PlayUntil([this] { return players[1]->Reaches("_roomCode"); }));
    players[1]->On([] { SimulateTyping("wrong"); });
    ASSERT_TRUE(PlayUntil([this] { return players[1]->Reaches("_btnEnter"); }));
    players[1]->Touch("_btnEnter");
    EXPECT_TRUE(PlayUntil(
        [this] { return players[1]->Reads("_messageTxt") == "There is no party with this code."; }));
}

// The code is typed with Enter, which already joins. The later presses go to whatever has the
// focus then, and none of them may take Lee out of the party again.
TEST_F(Party, KeepsAMemberWhoPressesEnterRepeatedly) {
    Gather(2);
    const std::string code =
        players[0]->On([] { return GroupSessionManager::Instance().GroupInfo()->GroupName; });
    TestClient& lee = *players[1];
    lee.Touch("_btnCancel");
    ASSERT_TRUE(PlayUntil([&] { return lee.Reaches("_btnJoin"); }));
    lee.Touch("_btnJoin");
    ASSERT_TRUE(PlayUntil([&] { return lee.Reaches("_roomCode"); }));
    lee.On([&code] { SimulateTyping(code + "\n"); });
    for (int press = 0; press < 4; ++press) {
        lee.Press("<Keyboard>/enter");
        RunSeconds(1);
    }
    EXPECT_TRUE(AllShowParty("Kim* Lee"));
}

// Gathering already made a party, so Kim leaves it and founds a new one by touch. The button for
// leaving then appears under the finger: it's visible at once but can't be reached for a moment.
TEST_F(Party, StaysOpenWhenItsFounderPressesTwice) {
    Gather(1);
    players[0]->Touch("_btnCancel");
    ASSERT_TRUE(PlayUntil([this] { return ShownParty(0).empty() && players[0]->Reaches("_btnParty"); }));
    players[0]->Touch("_btnParty");
    ASSERT_TRUE(PlayUntil([this] { return players[0]->Reaches("_groupPartyNew"); }));
    players[0]->Touch("_groupPartyNew");
    ASSERT_TRUE(PlayUntil([this] { return players[0]->Sees("_groupPartyLeave"); }));
    EXPECT_FALSE(players[0]->Reaches("_groupPartyLeave"))
        << "a double click shouldn't reach the button that appears at the same place";
    EXPECT_TRUE(PlayUntil([this] { return players[0]->Reaches("_groupPartyLeave"); }));
}

TEST_F(Party, NotifiesAMemberWhoWasRemovedWhileDisconnected) {
    Gather(2);
    const auto seeBackendAt = [this](const std::string& address) {
        players[1]->On([&] { ClientWithTestBackend::UseBackend(address, backend->Certificate()); });
    };
    // Lee is pointed to an address where no backend answers, and the short outage cuts the
    // connection that Lee still has. Kim finds the backend again at its old address and can remove
    // Lee, who doesn't notice.
    seeBackendAt("https://127.0.0.1:1");
    LoseBackendFor(1);
    ASSERT_TRUE(PlayUntil([this] { return players[0]->Sees("_btnKick") && ShownParty(0) == "Kim* Lee"; }));
    players[0]->Touch("_btnKick");
    ASSERT_TRUE(PlayUntil([this] { return ShownParty(0) == "Kim*"; }));
    EXPECT_NE(ShownParty(1), "") << "Lee is disconnected and should still see the party";
    EXPECT_EQ(players[1]->Reads("_textPlayButton"), "Reconnecting");
    seeBackendAt(backend->Address());
    ASSERT_TRUE(
        PlayUntil([this] { return players[1]->Reads("_messageTxt") == "You are no longer in the party."; }));
    const std::string code =
        players[0]->On([] { return GroupSessionManager::Instance().GroupInfo()->GroupName; });
    players[1]->On([&code] { GroupSessionManager::Instance().JoinGroup(code); });
    EXPECT_TRUE(PlayUntil([this] { return AllShowParty("Kim* Lee"); }));
}

// When the host leaves, the next member in the list takes over and can remove others. Ann misses
// the notification because her stream is closed, and has to learn of the removal through a sync.
TEST_F(Party, GetsANewHostWhoCanRemoveMembers) {
    Gather(3);
    players[0]->Touch("_btnCancel");
    ASSERT_TRUE(PlayUntil([this] {
        return ShownParty(0).empty() && ShownParty(1) == "Lee* Ann" && ShownParty(2) == "Lee* Ann";
    }));
    // Closes the group stream, as in a race: Ann gets no notifications.
    players[2]->On([] { GroupSessionManager::Instance().CloseGroup(); });
    players[1]->Touch("_btnKick");
    ASSERT_TRUE(PlayUntil([this] { return ShownParty(1) == "Lee*" && ShownParty(2).empty(); }));
    players[2]->On([] { FrontendServiceClient::Instance().Sync(); });
    ASSERT_TRUE(
        PlayUntil([this] { return players[2]->Reads("_messageTxt") == "You are no longer in the party."; }));
    EXPECT_TRUE(players[2]->Sees("_btnJoin"));
}

}  // namespace
}  // namespace Orvanta
