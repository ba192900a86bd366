/*
 * Plays matches against a running backend: a player's stream asks for a match, the backend
 * reserves one and finds a game server, and that server fetches its orders, reports that it is
 * active and at last reports the result, for which the players are paid. A key ties the server's
 * calls together. The backend gives one to each process that it starts, the script leaves it in a
 * file, and the tests take it from there and send it as the server's token. The rating tests at
 * the end work on accounts and rating rules without a server.
 */
#include <cmath>
#include <csignal>
#include <limits>

#include "TestAccount.h"
#include "TestPlayer.h"
#include "calls/Leaderboard.h"
#include "calls/Lootbox.h"
#include "calls/Matchmake.h"
#include "calls/Orchestrator.h"
#include "core/Clock.h"
#include "core/Files.h"
#include "core/Random.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "data/rewards/MatchRewardData.h"
#include "matches/GameServers.h"
#include "matches/MatchPayout.h"
#include "matches/Matches.h"
#include "server/StreamHandler.h"
#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

using MatchStream = DuplexStream<Frontend::MatchmakeRequest, Frontend::MatchmakeResponse>;

// The game servers of this backend only write their keys to a file. The test makes their calls.
class Matches : public testing::Test {
protected:
    GameInstance instance;
    GameInstance::Scope scope{instance};
    const std::string folder = FreshFolder();
    std::optional<BackendServer> backend;

    Matches() {
        Time().Drive({});
        DataManager::Load();
        ReplaceFile(folder + "/processes", "");
        // The shell notes its own process id, and exec keeps that id for sleep, so the destructor
        // can kill what is still running. The key is written under another name and then renamed,
        // because WaitForKey takes the mere existence of the file as the sign that the key is
        // complete.
        ReplaceFile(folder + "/server",
            Format("#!/bin/sh\ncd '{0}'\necho $$ >>processes\nprintf %s \"$ORVANTA_SERVER_KEY\" >key.new\n"
                   "mv key.new key\nexec sleep 60\n",
                folder),
            0700);
        StartBackend();
    }
    // Each line of the list ends with a newline, so the last piece is empty and must be dropped:
    // std::stoi would throw on it. The result of kill is ignored, since a test may have killed the
    // process already.
    ~Matches() override {
        for (const std::string& process : Split(ReadFile(folder + "/processes"), "\n", EmptyPieces::Drop))
            kill(std::stoi(process), SIGKILL);
    }
    // Also restarts a running backend. The old one is destroyed first, so that two of them never
    // share the folder, and the new one finds the files that the old one left there.
    void StartBackend() {
        backend.reset();
        backend.emplace(BackendServer::Settings{.Folder = folder, .ServerProgram = folder + "/server"});
    }

    // Sends one request and leaves the stream open for the answers. The uid is an account id, a
    // colon and a device. It is separate from the token, so that tests can also ask in the name of
    // another player.
    static MatchStream OpenMatchmaking(const TestPlayer& player, const std::string& uid) {
        MatchStream stream = player.Channel().Open(Calls::Matchmake::Matchmake, {{"token", player.Token}});
        Frontend::MatchmakeRequest request;
        request.add_participants()->set_uid(uid);
        stream.Write(request);
        return stream;
    }
    // Waits until the backend has started a game server, and returns the key of that server.
    std::string WaitForKey() {
        RunUntil([this] { return FileExists(folder + "/key"); });
        std::string key = ReadFile(folder + "/key");
        // Without this, the next call would return the old key at once instead of waiting for the
        // next server.
        DeleteFile(folder + "/key");
        return key;
    }
    // The key goes where players send their token, so a test can also try a player's token here.
    // No pass is sent.
    template <class Request, class Response>
    Task<Response> Call(
        const std::string& key, UnaryCall<Request, Response> call, const Request& request = {}) const {
        return GrpcUtils::GetChannel(backend->Address(), backend->Certificate())
            .Call(call, request, {{"token", key}});
    }
    // Makes the call of a game server on another machine that waits for a match.
    Task<Orchestrator::StandbyResponse> StandBy(const std::string& key, const std::string& pass) const {
        Orchestrator::StandbyRequest request;
        request.set_serverid(":41234");
        return GrpcUtils::GetChannel(backend->Address(), backend->Certificate())
            .Call(Calls::Orchestrator::Standby, request, {{"token", key}, {"pass", pass}});
    }
    // Returns the pass that authenticates game servers on other machines.
    std::string Pass() const {
        // Takes what stands between the first equals sign and the first line break. If the file
        // starts with "a=xyz" and a line break, these are at 1 and 5, so the result is the 3
        // characters from 2 on.
        const std::string file = ReadFile(folder + "/game-server.pass");
        return file.substr(file.find('=') + 1, file.find('\n') - file.find('=') - 1);
    }
    // Sends one report, closes the sending side and waits for the response and the end of the
    // stream. The backend has therefore answered the report when this returns.
    void ReportLifecycle(const std::string& key, Orchestrator::DedicatedServerLifecycle lifecycle,
        const std::string& pass = {}) const {
        auto stream =
            GrpcUtils::GetChannel(backend->Address(), backend->Certificate())
                .Open(Calls::Orchestrator::ReportDedicatedServerLifecycle, {{"token", key}, {"pass", pass}});
        Orchestrator::ReportDedicatedServerLifecycleRequest report;
        report.set_lifecycle(lifecycle);
        stream.Write(report);
        stream.CompleteWriting();
        EXPECT_TRUE(ResultOf(stream.Read()));
        EXPECT_FALSE(ResultOf(stream.Read())) << "expected one response for the whole stream";
    }
    // The uids are in finishing order, the winner first. Bots are listed for a reward like
    // players, so the backend has to leave them out. rbegin is the entry that was just added.
    static Orchestrator::ReportMatchResultRequest ResultWithOrder(const std::vector<std::string>& uids) {
        Orchestrator::ReportMatchResultRequest result;
        result.set_gamemode("Main");
        for (const std::string& uid : uids) {
            result.add_orderedparticipants()->set_uid(uid);
            result.mutable_orderedparticipants()->rbegin()->set_heroid("1");
            result.add_uidstoreward(uid);
        }
        return result;
    }
};

TEST_F(Matches, RunOnAGameServerAndArePaidOnce) {
    const TestPlayer kim(*backend);
    const std::string uid = kim.Id + ":laptop";
    auto stream = OpenMatchmaking(kim, uid);
    const auto reserved = ResultOf(stream.Read()).value();
    // The first response only reserves the match and names its map. The room follows when the game
    // server is active.
    EXPECT_EQ(reserved.roomid(), "");
    stream.CompleteWriting();
    const std::string key = WaitForKey();
    const auto orders = ResultOf(Call(key, Calls::Orchestrator::Standby));
    EXPECT_EQ(orders.lifecycle(), Orchestrator::RESERVED);
    EXPECT_EQ(orders.mapname(), reserved.mapname());
    ASSERT_EQ(orders.players_size(), 1);
    EXPECT_EQ(orders.players(0).userid(), uid);
    EXPECT_EQ(orders.players(0).selectedhero().heroid(), "1");
    EXPECT_EQ(orders.players(0).deckitems_size(), 6);

    const auto room = stream.Read();
    ReportLifecycle(key, Orchestrator::ACTIVE);
    EXPECT_EQ(ResultOf(room).value().roomid(), orders.serverid());
    EXPECT_FALSE(ResultOf(stream.Read()));

    const Commons::UserState before = kim.State();
    // Rewards are looked up by place, counted from 1: the player is second in the result below,
    // behind bot-1.
    const MatchRewardData& second = DataManager::MatchRewards[2];
    // The game server reports first that the player has finished, then that the race is over. It repeats both
    // reports.
    auto result = ResultWithOrder({"bot-1", uid, "bot-2", "bot-3"});
    // Two reports are trial runs for the rating and two are final. Each must answer with the
    // reward, but only the first may add it, so gold and experience are compared with the state
    // from before the loop every time. The rating differs: a trial run returns a new one but
    // leaves the account at 0, and only a final report stores it.
    for (const bool isOver : {false, false, true, true}) {
        result.set_mmrdryrun(!isOver);
        const auto response = ResultOf(Call(key, Calls::Orchestrator::ReportMatchResult, result));
        ASSERT_EQ(response.resultentries_size(), 1);
        EXPECT_EQ(response.resultentries(0).uid(), uid);
        EXPECT_EQ(response.resultentries(0).gold(), second.Gold);
        EXPECT_GT(response.resultentries(0).mmr(), 0);
        const Commons::UserState after = kim.State();
        EXPECT_EQ(after.userdata().gold(), before.userdata().gold() + second.Gold);
        EXPECT_EQ(after.userdata().accountexp(), before.userdata().accountexp() + second.Exp);
        EXPECT_EQ(after.heroes(0).masteryexp(), before.heroes(0).masteryexp() + second.Mastery);
        EXPECT_EQ(after.userdata().mmr(), isOver ? response.resultentries(0).mmr() : 0);
    }
    EXPECT_EQ(CodeOf(kim.Call(Calls::Lootbox::ClaimMatchLootbox)), StatusCode::OK);
    EXPECT_EQ(CodeOf(kim.Call(Calls::Lootbox::ClaimMatchLootbox)), StatusCode::FailedPrecondition);
}

TEST_F(Matches, AcceptResultsOnlyForTheirPlayers) {
    const TestPlayer kim(*backend), lee(*backend, "Lee");
    EXPECT_EQ(CodeOf(OpenMatchmaking(lee, kim.Id + ":laptop").Read()), StatusCode::PermissionDenied);
    EXPECT_EQ(CodeOf(OpenMatchmaking(lee, "").Read()), StatusCode::PermissionDenied);

    auto stream = OpenMatchmaking(lee, lee.Id + ":desk");
    ASSERT_TRUE(ResultOf(stream.Read()));
    const std::string key = WaitForKey();
    // Kim isn't in this match, and Lee joined it from the desk and not from the phone, so nobody
    // here can be paid.
    const auto result = ResultWithOrder({kim.Id + ":laptop", lee.Id + ":phone", "bot-1"});
    for (const std::string& invalidKey : {lee.Token, std::string("made up"), std::string()})
        EXPECT_EQ(CodeOf(Call(invalidKey, Calls::Orchestrator::ReportMatchResult, result)),
            StatusCode::Unauthenticated);
    EXPECT_EQ(ResultOf(Call(key, Calls::Orchestrator::ReportMatchResult, result)).resultentries_size(), 0)
        << "players of other matches must not be rewarded";
    EXPECT_EQ(kim.State().userdata().gold(), 0);
    EXPECT_EQ(lee.State().userdata().gold(), 0);
}

// The server fails in two ways: its process dies after the start, or its program can't be executed
// at all.
TEST_F(Matches, ChangeNoAccountIfTheirServerCantStart) {
    const TestPlayer kim(*backend);
    const std::string before = kim.State().SerializeAsString();
    auto stream = OpenMatchmaking(kim, kim.Id + ":laptop");
    ASSERT_TRUE(ResultOf(stream.Read()));
    // The script writes its process id before its key, so the id is in the list by now.
    WaitForKey();
    kill(std::stoi(ReadFile(folder + "/processes")), SIGKILL);
    EXPECT_EQ(CodeOf(stream.Read()), StatusCode::NotFound);
    ReplaceFile(folder + "/server", "no program", 0600);
    EXPECT_EQ(CodeOf(OpenMatchmaking(kim, kim.Id + ":laptop").Read()), StatusCode::NotFound);
    EXPECT_EQ(kim.State().userdata().mmr(), 0);
}

TEST_F(Matches, CanBeReportedToARestartedBackend) {
    const TestPlayer kim(*backend);
    auto stream = OpenMatchmaking(kim, kim.Id + ":laptop");
    ASSERT_TRUE(ResultOf(stream.Read()));
    const std::string key = WaitForKey(), address = backend->Address();
    ReportLifecycle(key, Orchestrator::ACTIVE);
    ReportLifecycle(key, Orchestrator::PENDING);  // the session ends before its result is reported
    StartBackend();
    // Call asks the new backend for its address, so only this check shows that a game server which
    // kept the old address can still report.
    EXPECT_EQ(backend->Address(), address);
    const auto result = ResultWithOrder({kim.Id + ":laptop", "bot-1"});
    EXPECT_EQ(ResultOf(Call(key, Calls::Orchestrator::ReportMatchResult, result)).resultentries_size(), 1);
    // This player is created like kim, but on the new backend, and must get the same account: a
    // new one would have no gold.
    EXPECT_GT(TestPlayer(*backend).State().userdata().gold(), 0);
}

TEST_F(Matches, RunOnRemoteGameServersThatHaveThePass) {
    const TestPlayer kim(*backend);
    const std::string key(64, 'k');
    for (const std::string& pass : {std::string(), std::string("made up"), kim.Token})
        EXPECT_EQ(CodeOf(StandBy(key, pass)), StatusCode::Unauthenticated);
    EXPECT_EQ(CodeOf(StandBy("short", Pass())), StatusCode::Unauthenticated)
        << "short keys must be rejected, because they can be guessed";
    ReportLifecycle(key, Orchestrator::READY, Pass());
    // Having no match yet isn't an error. The server gets LIFECYCLE_UNKNOWN and repeats the call
    // later to fetch its orders.
    EXPECT_EQ(ResultOf(StandBy(key, Pass())).lifecycle(), Orchestrator::LIFECYCLE_UNKNOWN);

    auto stream = OpenMatchmaking(kim, kim.Id + ":laptop");
    ASSERT_TRUE(ResultOf(stream.Read()));
    const auto orders = ResultOf(StandBy(key, Pass()));
    EXPECT_EQ(orders.lifecycle(), Orchestrator::RESERVED);
    EXPECT_EQ(orders.players(0).userid(), kim.Id + ":laptop");
    const auto room = stream.Read();
    // Once the server has its match, its key is enough, and it no longer sends the pass.
    ReportLifecycle(key, Orchestrator::ACTIVE);
    EXPECT_EQ(ResultOf(room).value().roomid(), "127.0.0.1:41234");
    EXPECT_EQ(ReadFile(folder + "/processes"), "") << "no local game server must be started";
    const auto result = ResultWithOrder({kim.Id + ":laptop", "bot-1"});
    EXPECT_EQ(ResultOf(Call(key, Calls::Orchestrator::ReportMatchResult, result)).resultentries_size(), 1);

    ASSERT_TRUE(ResultOf(OpenMatchmaking(kim, kim.Id + ":laptop").Read()));
    EXPECT_NE(WaitForKey(), key) << "a game server must not get a second match";

    // The server that stands by next has another key but the same host and port, so it counts as
    // the failed machine. Only local servers write a key file, so WaitForKey can return only if
    // the backend has passed over the remote one.
    ReportLifecycle(key, Orchestrator::FAILED);
    ResultOf(StandBy(std::string(64, 'l'), Pass()));
    ASSERT_TRUE(ResultOf(OpenMatchmaking(kim, kim.Id + ":laptop").Read()));
    EXPECT_NE(WaitForKey(), "") << "a machine whose game server has failed must not be used again";
}

// A game server on another machine may stop or hang just when a match is assigned to it.
TEST_F(Matches, MoveToAnotherServerIfARemoteOneDoesntStart) {
    ResultOf(StandBy(std::string(64, 'k'), Pass()));
    const TestPlayer kim(*backend);
    auto stream = OpenMatchmaking(kim, kim.Id + ":laptop");
    ASSERT_TRUE(ResultOf(stream.Read()));
    const auto room = stream.Read();
    // A key appears only when the backend has given up on the remote server and started a local
    // one. The player's stream stays open meanwhile.
    const std::string key = WaitForKey();
    // The first server must lose its access, or it could still act for the match if it woke up.
    EXPECT_EQ(CodeOf(Call(std::string(64, 'k'), Calls::Orchestrator::Standby)), StatusCode::Unauthenticated);
    ReportLifecycle(key, Orchestrator::ACTIVE);
    EXPECT_NE(ResultOf(room).value().roomid(), "127.0.0.1:41234");
}

// This game server runs, but never reports that the match can be joined.
TEST_F(Matches, FailIfTheirServerDoesntReportInTime) {
    // The handler is called directly, with an account and a store of the test's own, so that the
    // test can move the clock through account.Now instead of waiting.
    Backend::Database store(folder + "/others.db");
    const Backend::TestAccount kim(store);
    Backend::GameServers::OfBackend->Configure({.Program = folder + "/server",
        .BackendAddress = "https://127.0.0.1:8100",
        .BackendCertificate = "none"});
    Commons::UserState state = kim.State;
    Backend::Account account{.State = state, .Now = kim.Now, .Store = store, .StreamId = "a stream"};
    Frontend::MatchmakeRequest request;
    request.add_participants()->set_uid("kim:laptop");
    const auto& handler = *Backend::StreamHandler::Find(Calls::Matchmake::Matchmake.Path);
    EXPECT_EQ(handler.Receive(account, request.SerializeAsString()).size(), 1u);
    EXPECT_FALSE(Backend::FindPartyMatch(account))
        << "players without a party must not join each other's matches";
    bool isOver = false;
    EXPECT_TRUE(handler.Poll(account, isOver).empty());
    EXPECT_FALSE(isOver);
    account.Now += std::chrono::seconds(20);
    EXPECT_THROW(handler.Poll(account, isOver), Backend::Refusal);

    std::string previousMap;
    for (int race = 0; race < 20; ++race) {
        account.StreamId = Format("stream {0}", race);
        Frontend::MatchmakeResponse match;
        match.ParseFromString(handler.Receive(account, request.SerializeAsString()).at(0));
        // std::exchange returns the map of the previous race and keeps the current one for the
        // next. In the first race the previous map is empty, so any map passes.
        EXPECT_NE(match.mapname(), std::exchange(previousMap, match.mapname()))
            << "the same map must not be chosen twice in a row";
    }
}

// Gives the rating tests a suite name of their own with the setup of Matches, which loads the data
// and provides the folder.
class Ratings : public Matches {};

TEST_F(Ratings, RankRatedPlayersBeforeUnratedOnes) {
    Backend::Database store(folder + "/others.db");
    Backend::TestAccount kim(store, "kim"), lee(store, "lee"), ann(store, "ann"), joe(store, "joe"),
        mia(store, "mia"), tom(store, "tom");
    const auto rate = [](Backend::TestAccount& player, float rating, bool isRated) {
        player.UserData().set_mmr(rating);
        player.UserData().set_ranked(isRated);
        player.Call(Calls::Sync::Sync);
    };
    // Ann has the highest rating but is unranked, so she comes last. Two pairs differ by less than
    // one point: cut to whole numbers, 10.5 and 10 would tie, and so would -60.2 and -60.5.
    rate(ann, 50, false);
    rate(kim, 10, true);
    rate(lee, 10.5, true);
    rate(joe, 20, true);
    rate(tom, -60.5f, true);
    rate(mia, -60.2f, true);
    const auto board = kim.Call(Calls::Leaderboard::GetMmrLeaderboard);
    EXPECT_EQ(board.myrank(), 3);
    EXPECT_EQ(mia.Call(Calls::Leaderboard::GetMmrLeaderboard).myrank(), 4);
    EXPECT_EQ(tom.Call(Calls::Leaderboard::GetMmrLeaderboard).myrank(), 5);
    std::string order;
    for (const Commons::MmrLeaderboardEntry& row : board.leaderboard()) order += row.userid() + " ";
    EXPECT_EQ(order, "joe lee kim mia tom ann ");
}

// The opponents are bots with ratings near the player's. A player beats a stronger bot less often.
TEST_F(Ratings, ReachAPlayersStrengthWithin30Races) {
    const auto changeAfter = [](int races) { return Backend::RatingChange({0, 0, 0, 0}, 0, races); };
    EXPECT_GT(changeAfter(0), 3 * changeAfter(100)) << "the rating of a new player must change faster";
    Random random(1);
    for (const float strength : {-90.f, 20.f, 80.f}) {
        Commons::UserState state;
        const Commons::UserData& kim = *state.mutable_userdata();
        float averageAfter30Races = 0, highest = std::numeric_limits<float>::lowest();
        for (int race = 1; race <= 300; ++race) {
            std::vector<float> ahead, behind;
            for (int i = 0; i < 3; ++i) {
                // The bots are near the current rating, not near the strength, so the rating must
                // find its way there through results alone.
                const float botRating = kim.mmr() + random.Float(-10, 10);
                // Equal strength gives a chance of 1/2, and a bot 50 points stronger 1/11. At a
                // rating of 0 and a strength of 80, a bot rated 0 is beaten with 1 / (1 +
                // 10^-1.6), about 0.98.
                const bool beatsBot = random.Chance(1 / (1 + std::pow(10.f, (botRating - strength) / 50)));
                (beatsBot ? behind : ahead).push_back(botRating);
            }
            std::vector<float> ratings = ahead;
            // The number of bots ahead is also the player's index, because the list is in
            // finishing order: those ahead, the player, those behind.
            const size_t place = ahead.size();
            ratings.push_back(kim.mmr());
            ratings.insert(ratings.end(), behind.begin(), behind.end());
            Backend::ApplyRatingChange(state, Backend::RatingChange(ratings, place, race - 1), race);
            EXPECT_EQ(kim.ranked(), race >= DataManager::RatingConsts->FirstMatches);
            // Only ratings from ranked races count for the top rating. The search starts at
            // lowest(), because a weak player's ratings may all be negative.
            if (kim.ranked()) highest = std::max(highest, kim.mmr());
            if (race == 30) {
                EXPECT_NEAR(kim.mmr(), strength, 30);
            }
            // Races 31 to 300 are 270 races, so these parts add up to their average.
            if (race > 30) averageAfter30Races += kim.mmr() / 270;
        }
        EXPECT_NEAR(averageAfter30Races, strength, 10);
        EXPECT_EQ(kim.topmmr(), highest);
    }
}

}  // namespace
}  // namespace Orvanta
