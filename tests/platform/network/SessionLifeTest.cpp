/*
 * Checks how sessions begin, run and end: joining, rejection, shutdown, and which behaviours tick
 * when. TestSession runs the host and its clients in one process, with the host as peer 0 and
 * client n as peer n + 1, and time advances only by RunTicks. Most tests attach a recorder, either
 * a SessionLog for callbacks or the static list of Worker for ticks, then run some ticks and
 * compare the recorded order. Code for a peer runs inside OnPeer, OnHost, OnClient or OnAll.
 */
#include <gtest/gtest.h>

#include "core/Log.h"
#include "network/NetworkBehaviour.h"
#include "network/TickTimer.h"
#include "network/session/Packets.h"
#include "support/TestSession.h"

namespace Orvanta {
namespace {

// Records the callbacks of a session.
struct SessionLog final : RunnerCallbacks {
    std::vector<std::string> Lines;
    // Does nothing by default, because calling an empty std::function would throw.
    std::function<void()> WhenShutDown = [] {};

    void OnPlayerJoined(NetworkRunner&, PlayerRef player) override {
        Lines.push_back("joined " + Id(player));
    }
    void OnPlayerLeft(NetworkRunner&, PlayerRef player) override { Lines.push_back("left " + Id(player)); }
    void OnConnected(NetworkRunner&) override { Lines.push_back("connected"); }
    void OnDisconnected(NetworkRunner&) override { Lines.push_back("disconnected"); }
    void OnConnectFailed(NetworkRunner&, ConnectFailure why) override { Lines.push_back(ToText(why)); }
    // The line is added before WhenShutDown runs, so the hook can already find it in Lines.
    void OnShutdown(NetworkRunner&, ShutdownReason why) override {
        Lines.push_back(std::string("shutdown ") + ToText(why));
        WhenShutDown();
    }

private:
    static std::string Id(PlayerRef player) { return std::to_string(player.Id()); }
};

using Lines = std::vector<std::string>;

// Records the order in which its instances tick.
class Worker final : public NetworkBehaviour {
public:
    // Shared by the workers of all peers, as they live in one process. Null turns recording off. A
    // test has to reset it before its local vector goes out of scope, or later ticks would write
    // to a dead object.
    static inline std::vector<int>* TickedOrders = nullptr;  // the Order of each worker that has ticked
    int Order = 0;

private:
    int TickOrder() const override { return Order; }
    void Tick() override {
        if (TickedOrders) TickedOrders->push_back(Order);
    }
};

struct DrivingInput {
    float Direction = 0;
    int32_t Jump = 0;
};

class Driven final : public NetworkBehaviour {
public:
    Replicated<float> Travelled{this, "Travelled"};

private:
    // A tick without input adds nothing, so with a Direction of 1 Travelled counts the ticks whose
    // input reached this behaviour.
    void Tick() override {
        DrivingInput driving;
        if (GetInput(driving)) Travelled += driving.Direction;
    }
};

TEST(SessionLife, EveryPeerIsNotifiedOfJoinsAndLeaves) {
    TestSession session(2);
    std::array<SessionLog, 3> logs;
    // The callbacks are added before Join, so that the logs include the connection and every join.
    for (int peer : {0, 1, 2})
        session.OnPeer(peer, [&] { session.Runner(peer).AddCallbacks(logs[size_t(peer)]); });
    session.Join();
    session.OnHost([&] { session.Host().Disconnect(PlayerRef::FromId(2)); });
    session.RunTicks(10);
    EXPECT_EQ(logs[0].Lines, (Lines{"joined 0", "joined 1", "joined 2", "left 2"}));
    EXPECT_EQ(logs[1].Lines, (Lines{"connected", "joined 0", "joined 1", "joined 2", "left 2"}));
    // The disconnected client doesn't get "left 2" about itself: it sees the loss of its
    // connection and then its own shutdown.
    EXPECT_EQ(logs[2].Lines,
        (Lines{"connected", "joined 0", "joined 1", "joined 2", "disconnected", "shutdown ConnectionLost"}));
}

TEST(SessionLife, ClientsAreNotifiedThatTheHostHasLeft) {
    TestSession session(2);
    std::array<SessionLog, 2> logs;
    session.Join();
    // Added after Join, so the logs hold only what follows from the host's shutdown. The reason is
    // HostLeft here, but ConnectionLost for a client that the host disconnects.
    for (int client : {1, 2})
        session.OnPeer(client, [&] { session.Runner(client).AddCallbacks(logs[size_t(client - 1)]); });
    session.OnHost([&] { session.Host().Shutdown(); });
    session.RunTicks(10);
    for (const SessionLog& log : logs) EXPECT_EQ(log.Lines, (Lines{"disconnected", "shutdown HostLeft"}));
}

TEST(SessionLife, AClosedOrFullSessionReportsWhyItRejectsClients) {
    const struct {
        int clients;
        bool isOpen;
        const char* reason;
    } cases[] = {{1, false, "SessionClosed"}, {4, true, "ServerFull"}};
    for (const auto& c : cases) {
        TestSession session(c.clients);
        SessionLog log;
        // The last client has the same peer number as the number of clients, since the host is
        // peer 0.
        session.OnPeer(c.clients, [&] { session.Runner(c.clients).AddCallbacks(log); });
        session.Join([&] { session.Host().IsOpen = c.isOpen; });
        EXPECT_EQ(log.Lines, (Lines{c.reason}));
    }
}

TEST(SessionLife, AShutdownWaitsTwoFramesAndNotifiesBeforeObjectsAreDespawned) {
    TestSession session(0);
    session.AddTemplate("Worker", [](GameObject& object) { object.Add<Worker>(); });
    session.Join();
    SessionLog log;
    session.OnHost([&] {
        // A Ref can be tested after its object is destroyed, which the last check on the worker
        // needs.
        const Ref<NetworkObject> worker = session.Host().Spawn("Worker");
        session.Host().AddCallbacks(log);
        // Runs within OnShutdown, when the worker must still be usable.
        log.WhenShutDown = [&] { EXPECT_TRUE(worker->IsValid()); };
        const Task<> ended = session.Host().Shutdown();
        // Shutdown only requests the end: two ticks pass without a callback, and the third
        // notifies, despawns and completes the task.
        session.RunTicks(2);
        EXPECT_TRUE(log.Lines.empty());
        session.RunTicks(1);
        EXPECT_EQ(log.Lines, (Lines{"shutdown Ok"}));
        EXPECT_TRUE(ended.Done());
        EXPECT_FALSE(worker && worker->IsValid());
        EXPECT_FALSE(NetworkRunner::Current());  // the runner's object has been destroyed
    });
}

TEST(SessionLife, ACallbackMayDestroyTheSession) {
    TestSession session(1);
    session.Join();
    struct Destroyer final : RunnerCallbacks {
        // Destroys the runner while it is still in the middle of calling its callbacks, so it must
        // not touch its own state afterwards.
        void OnInput(NetworkRunner& runner, NetworkInput&) override { runner.Object().DestroyNow(); }
    } destroyer;
    session.OnAll([&] { NetworkRunner::Current()->AddCallbacks(destroyer); });
    session.RunTicks(5);
    session.OnAll([] { EXPECT_FALSE(NetworkRunner::Current()); });
}

TEST(SessionLife, BehavioursTickInTheirOrderThenById) {
    TestSession session(0);
    session.AddTemplate("Worker", [](GameObject& object) { object.Add<Worker>(); });
    session.Join();
    std::vector<int> tickedOrders;
    session.OnHost([&] {
        // Order is set in the callback passed to Spawn, so each worker has it before the recorded
        // tick. That single tick turns the spawn order 3, 1, 2, 1 into 1, 1, 2, 3.
        for (const int order : {3, 1, 2, 1})
            session.Host().Spawn("Worker", {}, {}, {},
                [&](NetworkObject& object) { object.Object().Get<Worker>()->Order = order; });
        Worker::TickedOrders = &tickedOrders;
        session.RunTicks(1);
        Worker::TickedOrders = nullptr;
    });
    EXPECT_EQ(tickedOrders, (std::vector{1, 1, 2, 3}));
}

TEST(SessionLife, ObjectsWhoseSpawnFailedDontTick) {
    // Shares its object with a Worker, so its exception must keep the Worker from ticking too.
    struct Broken final : NetworkBehaviour {
        void Spawned() override { throw std::runtime_error("no such row"); }
    };
    TestSession session(1);
    session.AddTemplate("Worker", [](GameObject& object) {
        object.Add<Worker>();
        object.Add<Broken>();
    });
    session.Join();
    std::vector<int> tickedOrders;
    // Spawn still returns the object although Spawned has thrown.
    session.OnHost([&] { EXPECT_TRUE(session.Host().Spawn("Worker")); });
    // Set outside OnHost since the list covers both peers: neither the host's worker nor the
    // client's may tick.
    Worker::TickedOrders = &tickedOrders;
    session.RunTicks(10);
    Worker::TickedOrders = nullptr;
    EXPECT_TRUE(tickedOrders.empty());
    session.OnClient(0, [&] { EXPECT_TRUE(session.Get<Worker>()); });
}

TEST(SessionLife, TimersCountTheTicksOfTheirSession) {
    TestSession session(0);
    session.Join();
    session.OnHost([&] {
        const TickTimer timer = TickTimer::FromSeconds(0.1f), notRunning;
        // At 60 ticks per second, 0.05 s are 3 ticks and the timer's 0.1 s are 6. After 5 ticks
        // one is left, or 1/60 s, and the sixth expires it.
        EXPECT_EQ(AfterSeconds(0.05f), session.Host().Tick() + 3);
        session.RunTicks(5);
        EXPECT_FALSE(timer.Expired());
        EXPECT_NEAR(timer.RemainingSeconds(), 1 / 60.f, 1e-6);
        session.RunTicks(1);
        // An expired timer still counts as running; only one that was never started doesn't.
        EXPECT_TRUE(timer.Expired() && timer.Running());
        EXPECT_TRUE(notRunning.ExpiredOrNotRunning() && !notRunning.Expired());
    });
}

TEST(SessionLife, InputsArriveInTimeAndInvalidOnesAreIgnored) {
    for (const ConnectionQuality quality :
        {ConnectionQuality{}, ConnectionQuality{.Delay = 0.1, .Jitter = 0.02, .Loss = 0.1}}) {
        // The plus turns the lambda into a plain function pointer. The comparison is also false
        // for NaN, which is thus rejected.
        const auto isValid = +[](DrivingInput& driving) { return std::abs(driving.Direction) <= 1; };
        TestSession session(1, quality, InputFormat::Of<DrivingInput>(isValid));
        session.AddTemplate("Driven", [](GameObject& object) { object.Add<Driven>(); });
        struct Player final : RunnerCallbacks {
            float Direction = 1;
            // Reads Direction on each call, so assigning player.Direction later changes the inputs
            // that follow.
            void OnInput(NetworkRunner&, NetworkInput& input) override { input.Set(DrivingInput{Direction}); }
        } player;
        session.OnClient(0, [&] { session.Client(0).AddCallbacks(player); });
        session.Join();
        session.RunTicks(120);  // until the client has adjusted how far ahead of the host it runs
        const Driven* driven = session.OnHost([&] {
            return session.Host()
                .Spawn("Driven", {}, {}, session.Client(0).LocalPlayer())
                ->Object()
                .Get<Driven>();
        });
        session.RunTicks(300);
        // 300 ticks at 1 each would give 300, so at most 10 may go without their input.
        session.OnHost([&] { EXPECT_GE(driven->Travelled, 290) << quality.Delay; });
        player.Direction = 1e9f;
        session.RunTicks(60);
        // 360 allows 1 for each of the 360 ticks since the spawn. A single accepted input of 1e9
        // would go far beyond it.
        session.OnHost([&] { EXPECT_LE(driven->Travelled, 360) << quality.Delay; });
    }
}

TEST(SessionLife, RestingObjectsDontTick) {
    TestSession session(0);
    session.AddTemplate("Worker", [](GameObject& object) { object.Add<Worker>(); });
    session.Join();
    std::vector<int> tickedOrders;
    NetworkObject* worker = session.OnHost([&] { return session.Host().Spawn("Worker"); });
    Worker::TickedOrders = &tickedOrders;
    const auto countTicksWhile = [&](bool isResting) {
        tickedOrders.clear();
        // The state is set twice to show that repeating it changes nothing. A worker entered twice
        // for ticking would give 10 ticks instead of 5.
        for (int time = 0; time < 2; ++time) session.OnHost([&] { worker->SetResting(isResting); });
        session.RunTicks(5);
        return tickedOrders.size();
    };
    EXPECT_EQ(countTicksWhile(true), 0u);
    EXPECT_EQ(countTicksWhile(false), 5u);
    Worker::TickedOrders = nullptr;
}

}  // namespace
}  // namespace Orvanta
