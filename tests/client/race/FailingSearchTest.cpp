#include <csignal>
#include <filesystem>
#include <thread>

#include "connection/BackendProcess.h"
#include "core/Files.h"
#include "online/GroupSessionManager.h"
#include "race/ServedMatch.h"
#include "support/FreshFolder.h"
#include "title/TestClient.h"

namespace Orvanta {
namespace {

// The backend, the game server or the host stops while Kim searches for a race, alone or in a party with Lee.
// The parameter is the number of players.
class FailingSearch : public testing::TestWithParam<int> {
protected:
    const std::string folder = FreshFolder();
    TestGame owner;
    std::unique_ptr<BackendProcess> backend;
    std::vector<std::unique_ptr<TestClient>> players;
    std::string lastMessage;  // the message that the last call of GetsOut has closed

    FailingSearch() {
        // The backend starts game servers with the program next to its own. This one only records how it was
        // started.
        std::filesystem::copy_file(BACKEND_PROGRAM, folder + "/orvanta-backend");
        std::filesystem::create_symlink(WriteServerProgram(folder), folder + "/orvanta-headless");
        const std::string program = folder + "/program";
        constexpr const char* script =
            "#!/bin/sh\necho $$ >'{0}/backend'\nexec '{0}/orvanta-backend' \"$@\"\n";
        ReplaceFile(program, Format(script, folder), 0700);
        owner.On([&] {
            SetDataFolder(folder + "/data");
            backend = std::make_unique<BackendProcess>(program);
        });
        while (!backend->IsReady()) std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
    ~FailingSearch() override {
        SignalBackend(SIGKILL);
        if (FileExists(folder + "/process")) kill(std::stoi(ReadFile(folder + "/process")), SIGKILL);
    }
    void SignalBackend(int signal) const { kill(std::stoi(ReadFile(folder + "/backend")), signal); }

    template <class Condition>
    bool PlayUntil(const Condition& condition, int seconds = 60, int step = 1) {
        for (int frame = 0; frame < seconds * 60 && !condition(); frame += step)
            for (const auto& player : players)
                if (player) player->RunInOneStep(step);
        return condition();
    }
    void Gather() {
        const int count = GetParam();
        for (const char* name : {"Kim", "Lee"}) {
            if (int(players.size()) == count) break;
            players.push_back(std::make_unique<TestClient>(
                backend->Address(), backend->Certificate(), FreshFolder(), SceneType::LOBBY));
            ASSERT_TRUE(players.back()->WaitsFor("_playerName"));
            players.back()->Type(std::string(name) + "\n");
            ASSERT_TRUE(players.back()->GoesToTheLobby());
        }
        if (count == 1) return;
        const auto isParty = [](size_t size) {
            const GroupSessionInfo* party = GroupSessionManager::Instance().GroupInfo();
            return party && party->GetParticipants().size() == size && !party->HostUid.empty();
        };
        players[0]->On([] { GroupSessionManager::Instance().CreateGroup(); });
        ASSERT_TRUE(PlayUntil([&] { return players[0]->On([&] { return isParty(1); }); }));
        const std::string code =
            players[0]->On([] { return GroupSessionManager::Instance().GroupInfo()->GroupName; });
        players[1]->On([code] { GroupSessionManager::Instance().JoinGroup(code); });
        for (const auto& player : players)
            ASSERT_TRUE(PlayUntil([&] { return player->On([&] { return isParty(2); }); }));
    }
    // Presses Play until a game server is assigned and the search can't be cancelled any more. The first
    // attempts can fail, because the backend may not know yet that all members are back in the lobby.
    void Search() {
        const auto isServerAssigned = [&host = *players[0]] {
            if (host.Reaches("_closeBtn")) host.Touch("_closeBtn");
            if (host.Reaches("_btnPlay")) host.Touch("_btnPlay");
            return host.Sees("_joiningRoot");
        };
        ASSERT_TRUE(PlayUntil(isServerAssigned));
        for (const auto& player : players)
            ASSERT_TRUE(PlayUntil([&] { return player->Sees("_timeRoot") || player->Sees("_joiningRoot"); }));
        EXPECT_FALSE(players[0]->Reaches("_btnBack"));
    }
    // Closes messages and cancels waiting, until the player can press Play in the lobby or on the title
    // screen.
    bool GetsOut(TestClient& player) {
        const auto isOut = [&] {
            if (player.Reaches("_closeBtn")) {
                lastMessage = player.Reads("_messageTxt");
                player.Touch("_closeBtn");
            }
            if (player.Reaches("_btnBack")) player.Touch("_btnBack");
            return player.Reaches("_btnPlay") || player.Reaches("_btnGoToLobby");
        };
        return PlayUntil(isOut, 120, 6);
    }
};

TEST_P(FailingSearch, CanBeLeftWhenTheBackendStops) {
    ASSERT_NO_FATAL_FAILURE(Gather());
    for (const int failure : {SIGSTOP, SIGKILL}) {
        SCOPED_TRACE(failure);
        ASSERT_NO_FATAL_FAILURE(Search());
        SignalBackend(failure);
        for (const auto& player : players) EXPECT_TRUE(GetsOut(*player));
        if (failure == SIGKILL) return;
        SignalBackend(SIGCONT);
        for (const auto& player : players) ASSERT_TRUE(player->GoesToTheLobby());
    }
}

TEST_P(FailingSearch, CanBeLeftWhenTheGameServerStops) {
    ASSERT_NO_FATAL_FAILURE(Gather());
    for (const int failure : {SIGKILL, SIGSTOP}) {
        SCOPED_TRACE(failure);
        DeleteFile(folder + "/arguments");
        ASSERT_NO_FATAL_FAILURE(Search());
        ASSERT_TRUE(PlayUntil([&] { return IsMatchWanted(folder); }));
        kill(std::stoi(ReadFile(folder + "/process")), failure);
        for (const auto& player : players) {
            EXPECT_TRUE(GetsOut(*player));
            // With a frozen server, the player may already have joined the match.
            if (failure != SIGKILL) continue;
            EXPECT_EQ(lastMessage, player == players[0]
                                       ? "No race was found. Please try again."
                                       : "No race was found. Your party's host can try again.");
        }
        for (const auto& player : players) ASSERT_TRUE(player->GoesToTheLobby());
    }
}

TEST_P(FailingSearch, CanBeLeftByMembersWhenTheHostStops) {
    ASSERT_NO_FATAL_FAILURE(Gather());
    ASSERT_NO_FATAL_FAILURE(Search());
    const std::unique_ptr<TestClient> host = std::move(players[0]);
    players.erase(players.begin());  // the host's game is still connected but doesn't run
    for (const auto& player : players) EXPECT_TRUE(GetsOut(*player));
}

// The host's game is still connected but doesn't run.
TEST_P(FailingSearch, TellsMembersWhenTheyHaveWaitedTooLong) {
    if (GetParam() == 1) return;  // a single player has no host
    ASSERT_NO_FATAL_FAILURE(Gather());
    ASSERT_NO_FATAL_FAILURE(Search());
    const std::unique_ptr<TestClient> host = std::move(players[0]);
    players.erase(players.begin());
    TestClient& member = *players[0];
    ASSERT_TRUE(PlayUntil([&member] { return member.Reaches("_closeBtn"); }, 60, 6));
    EXPECT_EQ(member.Reads("_messageTxt"), "No race was found. Your party's host can try again.");
}

// On a map that the host has chosen, the host's device runs the race.
TEST_P(FailingSearch, CanBeLeftByMembersWhenTheHostStopsBeforeTheRace) {
    if (GetParam() == 1) return;  // a single player has no host
    for (const int frames : {20, 200}) {
        SCOPED_TRACE(frames);
        players.clear();
        ASSERT_NO_FATAL_FAILURE(Gather());
        players[0]->On([] {
            Frontend::GroupStreamObject choice;
            choice.set_mapid("Orvanta-Harbour");
            GroupSessionManager::Instance().SendGroupRequest(Frontend::GROUP_NOTIFICATION_MAP_CHANGE, choice);
        });
        ASSERT_TRUE(PlayUntil([&] { return players[0]->Reads("_mapNameText") == "Harbour"; }));
        players[0]->Touch("_btnPlay");
        ASSERT_TRUE(PlayUntil([&] { return !players[1]->Reaches("_btnPlay"); }));
        for (int frame = 0; frame < frames; ++frame)
            for (const auto& player : players) player->RunFrames(1);
        const std::unique_ptr<TestClient> host = std::move(players[0]);
        players.erase(players.begin());
        EXPECT_TRUE(GetsOut(*players[0]));
    }
}

INSTANTIATE_TEST_SUITE_P(Alone, FailingSearch, testing::Values(1));
INSTANTIATE_TEST_SUITE_P(InAParty, FailingSearch, testing::Values(2));

}  // namespace
}  // namespace Orvanta
