/*
 * Checks what clients see of the host's state, calls and despawns, over a perfect connection and
 * over one with delay, jitter and loss. The host spawns and changes a Bell, some ticks pass so
 * that data can arrive, and then the bells of the peers are compared. Each bell logs its callbacks
 * and calls in plain fields, so every peer has its own record of what happened and in which order.
 * The tests at the end use a session of their own over the default connection.
 */
#include <gtest/gtest.h>

#include <random>

#include "core/Log.h"
#include "network/NetworkBehaviour.h"
#include "network/TickTimer.h"
#include "support/TestSession.h"

namespace Orvanta {

// googletest finds this by argument-dependent lookup, which doesn't search the unnamed namespace
// below, so it has to stay outside. A Loss of 0.1 prints as "10 % loss".
static void PrintTo(const ConnectionQuality& quality, std::ostream* to) {
    *to << quality.Loss * 100 << " % loss";
}

namespace {

// A bell that any peer can ring by a call to the authority.
class Bell final : public NetworkBehaviour {
public:
    Replicated<int> Rings{this, "Rings", &Bell::OnRang};
    Replicated<Milli> Loudness{this, "Loudness"};
    Replicated<PlayerRef> Ringer{this, "Ringer"};

    std::vector<std::string> Log;  // the callbacks and calls, in their order
    // These aren't replicated: they tell what this peer itself has received.
    int ChimedAt = 0, Chimes = 0;

    void Pull() { RPC_OnPulled(); }
    void Chime(int hour) { RPC_OnChime(hour, "hour"); }
    void Whisper(int secret) { RPC_OnWhispered(secret); }

    // A pooled object keeps its plain fields from its previous use, so the counter and log start
    // afresh here. The first line shows which value of Rings the bell had when it was spawned.
    void Spawned() override {
        Chimes = 0;
        Log.clear();
        Log.push_back("spawned with " + std::to_string(Rings.Get()));
    }
    void Despawned() override { Log.push_back("despawned with " + std::to_string(Rings.Get())); }

private:
    void OnRang(int before, int now) { Log.push_back(std::to_string(before) + " to " + std::to_string(now)); }
    // Runs on the authority, whichever peer pulled. Caller is read during the call, when it names
    // the player who sent it.
    void OnPulled() {
        Rings += 1;
        Ringer = Runner().Caller();
    }
    // Notes the tick and the value of Rings that this peer sees while the call runs, so that tests
    // can tell whether the call ran with the right state.
    void OnChime(int hour, std::string what) {
        ChimedAt = Runner().Tick();
        ++Chimes;
        Log.push_back("chime " + what + " " + std::to_string(hour) + " with " + std::to_string(Rings.Get()));
    }
    void OnWhispered(int secret) { Log.push_back("heard " + std::to_string(secret)); }

    RemoteCall<&Bell::OnPulled> RPC_OnPulled{this, From::Anyone, To::Authority};
    RemoteCall<&Bell::OnChime> RPC_OnChime{this, From::Authority, To::All};
    RemoteCall<&Bell::OnWhispered> RPC_OnWhispered{this, From::Authority, To::InputAuthority};
};

using Log = std::vector<std::string>;

class SessionOverAnyConnection : public testing::TestWithParam<ConnectionQuality> {
protected:
    TestSession session{2, GetParam()};

    void SetUp() override {
        session.AddTemplate("Bell", [](GameObject& object) { object.Add<Bell>(); });
        session.Join();
    }
    // Sets Rings in the callback of Spawn, so the bell already has the value when Spawned runs and
    // logs "spawned with". Returns the host's bell, which tests should change only within OnHost.
    Bell* SpawnBell(int rings, PlayerRef owner = {}) {
        return session.OnHost([&] {
            NetworkObject* bell = session.Host().Spawn("Bell", {}, {}, owner,
                [&](NetworkObject& object) { object.Object().Get<Bell>()->Rings = rings; });
            return bell->Object().Get<Bell>();
        });
    }
};

TEST_P(SessionOverAnyConnection, EveryPeerSeesWhatTheAuthorityWrites) {
    Bell* bell = SpawnBell(3);
    // Gives clients time to see 3 before 4 is written, as the expected log has both steps.
    session.RunTicks(60);
    session.OnHost([&] {
        bell->Rings = 4;
        bell->Loudness = 0.5f;
    });
    session.RunTicks(60);
    session.OnAll([&] {
        const Bell* seen = TestSession::Get<Bell>();
        ASSERT_TRUE(seen);
        EXPECT_EQ(seen->Rings, 4);
        EXPECT_FLOAT_EQ(seen->Loudness, 0.5f);
        // The first change is reported from 0, the default, even though the bell was spawned with
        // 3.
        EXPECT_EQ(seen->Log, (Log{"spawned with 3", "0 to 3", "3 to 4"}));
    });
}

TEST_P(SessionOverAnyConnection, CallsRunOnceInOrderWithTheStateOfTheirTick) {
    Bell* bell = SpawnBell(0);
    session.RunTicks(60);
    const int sentAt = session.OnHost([&] {
        // All three calls and writes belong to one tick. Clients get the state as it was at its
        // end, so each chime logs 30, and the callback reports one change from 0 to 30 after the
        // calls.
        for (int hour = 1; hour <= 3; ++hour) {
            bell->Rings = hour * 10;
            bell->Chime(hour);
        }
        return session.Host().Tick();
    });
    session.RunTicks(60);
    session.OnClient(1, [&] {
        const Bell* seen = TestSession::Get<Bell>();
        EXPECT_EQ(seen->Log, (Log{"spawned with 0", "chime hour 1 with 30", "chime hour 2 with 30",
                                 "chime hour 3 with 30", "0 to 30"}));
        EXPECT_EQ(seen->ChimedAt, sentAt);  // not the tick in which the call arrived
    });
    // On the host, the call runs while it is sent.
    session.OnHost([&] { EXPECT_EQ(bell->Log[1], "chime hour 1 with 10"); });
}

TEST_P(SessionOverAnyConnection, TheAuthorityKnowsTheCaller) {
    const Bell* bell = SpawnBell(0);
    session.RunTicks(60);
    const PlayerRef ringer = session.OnClient(1, [&] {
        // Two calls must give exactly 2 rings: a lost one would give 1, and one repeated after
        // packet loss 3.
        TestSession::Get<Bell>()->Pull();
        TestSession::Get<Bell>()->Pull();
        return session.Client(1).LocalPlayer();
    });
    session.RunTicks(60);
    session.OnHost([&] {
        EXPECT_EQ(bell->Rings, 2);
        EXPECT_EQ(bell->Ringer, ringer);
    });
}

TEST_P(SessionOverAnyConnection, CallsToTheInputAuthorityReachOnlyThatPlayer) {
    const PlayerRef owner = session.Client(0).LocalPlayer();
    Bell* bell = SpawnBell(0, owner);
    session.RunTicks(60);
    session.OnHost([&] { bell->Whisper(7); });
    session.RunTicks(60);
    session.OnAll([&] {
        const bool isOwner = NetworkRunner::Current()->LocalPlayer() == owner;
        // Rings stays 0, so no change is logged, and the spawn remains the last line on the peers
        // that must not hear the secret.
        EXPECT_EQ(TestSession::Get<Bell>()->Log.back(), isOwner ? "heard 7" : "spawned with 0");
    });
}

TEST_P(SessionOverAnyConnection, ClientsSeeTheLastStateOfADespawnedObject) {
    Bell* bell = SpawnBell(1);
    session.RunTicks(60);
    // Taken before the despawn, since the tests below look at the objects after they have left the
    // session.
    std::array<Ref<Bell>, 2> seen;
    for (int client : {0, 1})
        session.OnClient(client, [&] { seen[size_t(client)] = TestSession::Get<Bell>(); });
    session.OnHost([&] {
        bell->Rings = 9;
        bell->Chime(12);
        EXPECT_TRUE(bell->IsValid());
        // An inactive object is no longer valid but still spawned, and Despawn has to work on it
        // all the same.
        bell->Object().SetActive(false);
        EXPECT_FALSE(bell->IsValid());
        session.Host().Despawn(bell->NetObject());
        EXPECT_FALSE(bell->IsSpawned());
    });
    session.RunTicks(60);
    for (const Ref<Bell>& client : seen) {
        // The last write and call were made in the same step as the despawn and still arrive
        // first. The chime already sees 9, the change is reported after it, and Despawned can
        // still read the value.
        EXPECT_EQ(client->Log,
            (Log{"spawned with 1", "0 to 1", "chime hour 12 with 9", "1 to 9", "despawned with 9"}));
        EXPECT_FALSE(client->IsSpawned());
        EXPECT_FALSE(client->Object().Active());  // it has been returned to its pool
    }
}

TEST_P(SessionOverAnyConnection, AChangeByAClientIsReplacedByTheNextState) {
    SpawnBell(5);
    session.RunTicks(60);
    // A client's write stays on that client. The log must show neither 5 to 100 nor 100 to 5,
    // because the host's value never changed.
    session.OnClient(0, [&] { TestSession::Get<Bell>()->Rings = 100; });
    session.RunTicks(60);
    session.OnAll([&] {
        EXPECT_EQ(TestSession::Get<Bell>()->Rings, 5);
        EXPECT_EQ(TestSession::Get<Bell>()->Log, (Log{"spawned with 5", "0 to 5"}));
    });
}

TEST_P(SessionOverAnyConnection, AClientThatPausesForTwentySecondsMissesNothing) {
    Bell* bell = SpawnBell(0);
    session.RunTicks(60);
    constexpr int twentySeconds = 20 * 60;
    for (int second = 0; second < 20; ++second) {
        session.OnHost([&] { bell->Chime(second); });
        // Only the host and peer 2, which is client 1, run for these 60 ticks. Client 0 is paused
        // while 20 chimes pile up for it.
        session.RunTicks(twentySeconds / 20, {0, 2});
    }
    session.OnHost([&] { bell->Rings = 20; });
    session.RunTicks(120);
    session.OnClient(0, [&] {
        ASSERT_TRUE(session.Client(0).IsRunning());
        const Bell* seen = TestSession::Get<Bell>();
        EXPECT_EQ(seen->Rings, 20);
        // Exactly 20 means that no call was lost during the pause and none ran twice.
        EXPECT_EQ(std::count_if(seen->Log.begin(), seen->Log.end(),
                      [](const std::string& line) { return line.starts_with("chime"); }),
            20);
    });
}

TEST_P(SessionOverAnyConnection, OnlyAClientWithTooManyPendingCallsIsDisconnected) {
    const PlayerRef owner = session.Client(0).LocalPlayer();
    Bell* bell = SpawnBell(0, owner);
    session.RunTicks(60);
    session.OnHost([&] {
        // All calls are sent within one step and only to the owner, so the other client has
        // nothing pending and must stay connected.
        for (int secret = 0; secret < 200'000; ++secret) bell->Whisper(secret);
    });
    const LogRedirection silence([](auto...) {});
    session.RunTicks(60);
    // The host itself counts as a player, so 2 means the host and client 1.
    EXPECT_EQ(session.Host().Players().size(), 2u);
    session.OnClient(0, [&] { EXPECT_FALSE(NetworkRunner::Current()); });
    session.OnClient(1, [&] { EXPECT_TRUE(session.Client(1).IsRunning()); });
}

// The authority spawns, changes and despawns objects for half a minute, while the clients pause now and then.
TEST_P(SessionOverAnyConnection, AllPeersReachTheSameState) {
    std::mt19937 random(7);
    std::vector<Ref<Bell>> bells;
    int chimes = 0;
    // One step of changes on the host: it spawns a bell in about one of 8 ticks, and despawns the
    // oldest in one of 10 or once there are more than 20. Bells may change and chime in the very
    // tick in which they are spawned.
    const auto changeObjects = [&] {
        if (random() % 8 == 0) bells.push_back(session.Host().Spawn("Bell")->Object().Get<Bell>());
        if (bells.size() > 20 || (!bells.empty() && random() % 10 == 0)) {
            session.Host().Despawn(bells.front()->NetObject());
            bells.erase(bells.begin());
        }
        for (const Ref<Bell>& bell : bells)
            if (random() % 20 == 0) bell->Rings = int(random() % 1000);
        if (!bells.empty() && random() % 5 == 0) bells.back()->Chime(++chimes);
    };
    for (int halfSecond = 0; halfSecond < 60; ++halfSecond) {
        std::vector<int> runningPeers{0};
        // The host always runs, while each client sits out a half second with a chance of one in
        // three.
        for (const int client : {1, 2})
            if (random() % 3) runningPeers.push_back(client);
        for (int tick = 0; tick < 30; ++tick) {
            session.OnHost(changeObjects);
            session.RunTicks(1, runningPeers);
        }
    }
    // With all peers running and no more changes, the clients can catch up.
    session.RunTicks(120);
    const auto statesOfBells = [] {
        // The value of Rings, and the number of received chimes.
        std::map<NetworkId, std::pair<int, int>> bellStates;
        for (NetworkObject* object : NetworkRunner::Current()->Objects()) {
            const Bell* bell = object->Object().Get<Bell>();
            bellStates[object->Id()] = {bell->Rings, bell->Chimes};
        }
        return bellStates;
    };
    const auto statesOnHost = session.OnHost(statesOfBells);
    // Ensures that the comparison below isn't between empty or nearly empty maps.
    EXPECT_GT(statesOnHost.size(), 3u);
    for (const int client : {0, 1}) EXPECT_EQ(session.OnClient(client, statesOfBells), statesOnHost);
}

// An object that must not exist while it is inactive.
class Ghost final : public NetworkBehaviour {
    // Despawning deactivates the object, which leads back here and to a second Despawn inside the
    // first. Clients get this callback too, but only the authority may despawn, hence the
    // condition.
    void OnDisabled() override {
        if (HasStateAuthority()) Runner().Despawn(NetObject());
    }
};

TEST(Session, DespawnsAnObjectOnceIfItsCallbackDespawnsItToo) {
    TestSession session(1);
    session.AddTemplate("Ghost", [](GameObject& object) { object.Add<Ghost>(); });
    session.Join();
    NetworkObject* ghost = session.OnHost([&] { return session.Host().Spawn("Ghost"); });
    session.RunTicks(60);
    session.OnClient(0, [] { EXPECT_TRUE(TestSession::Get<Ghost>()); });
    session.OnHost([&] { session.Host().Despawn(ghost); });
    session.RunTicks(60);
    session.OnClient(0, [&] {
        // The client must have handled a single despawn and still be connected.
        EXPECT_TRUE(session.Client(0).IsRunning());
        EXPECT_FALSE(TestSession::Get<Ghost>());
    });
}

TEST(Session, KnowsHowLongTheHostHasBeenSilent) {
    TestSession session(1);
    session.Join();
    const auto secondsSilent = [] { return NetworkRunner::Current()->SecondsSilent(); };
    session.RunTicks(180);
    EXPECT_LT(session.OnClient(0, secondsSilent), 0.1);
    // Only the client runs, so the host sends nothing for 180 ticks, or 3 seconds.
    session.RunTicks(180, {1});
    EXPECT_NEAR(session.OnClient(0, secondsSilent), 3, 0.1);
    session.RunTicks(60);
    EXPECT_LT(session.OnClient(0, secondsSilent), 0.1);
    // The host has no other host to wait for, so its value is exactly 0.
    EXPECT_EQ(session.OnHost(secondsSilent), 0);
}

// Runs each TEST_P twice. The index of the connection gives the suffix of the test's name: 0 is
// Good and 1 is Bad, so a new connection would need a name of its own here.
INSTANTIATE_TEST_SUITE_P(Connections, SessionOverAnyConnection,
    testing::Values(ConnectionQuality{}, ConnectionQuality{.Delay = 0.1, .Jitter = 0.03, .Loss = 0.1}),
    [](const auto& info) { return info.index ? "Bad" : "Good"; });

}  // namespace
}  // namespace Orvanta
