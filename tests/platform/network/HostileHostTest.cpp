/*
 * Plays a hostile host against a real client, with packets that are written by hand and sent over
 * a loopback network. Join has to come first: it starts the client, welcomes it and spawns a lamp
 * with the id First. After that, SendState sends events and object states with a rising tick and
 * runs a frame, so a test can look at once whether the client has stayed. Impossible events must
 * make it leave, but a call that comes before the spawn of its object must work.
 */
#include <gtest/gtest.h>

#include "assets/Assets.h"
#include "core/Clock.h"
#include "core/Files.h"
#include "core/Log.h"
#include "loop/Frame.h"
#include "network/NetworkBehaviour.h"
#include "network/session/Events.h"
#include "network/session/Packets.h"
#include "network/state/Delta.h"
#include "objects/Scenes.h"
#include "support/FreshFolder.h"
#include "support/TestSession.h"

namespace Orvanta {
namespace {

// Its only replicated value is an int, so its state is the single word that SendState writes for
// an object. The tests address its calls by their order: 0 is OnFlash and 1 is OnSwitched.
class Lamp final : public NetworkBehaviour {
public:
    Replicated<int> Light{this, "Light"};
    int Flashes = 0;

private:
    void OnFlash() { ++Flashes; }
    void OnSwitched() { ADD_FAILURE() << "a client must not run calls for the authority"; }
    RemoteCall<&Lamp::OnFlash> RPC_OnFlash{this, From::Authority, To::All};
    RemoteCall<&Lamp::OnSwitched> RPC_OnSwitched{this, From::Anyone, To::Authority};
};

// Builds lamps in code, so they need no template file. Other names go on to TemplateObjects, which
// lets the tests try unknown and unsuitable templates.
struct Lamps final : ObjectPool {
    GameObject* Acquire(std::string_view name) override {
        if (name != "Lamp") return TemplateObjects().Acquire(name);
        GameObject& lamp = GameObject::Create("Lamp");
        lamp.Add<Lamp>();
        return &lamp;
    }
    void Release(GameObject& object) override { object.Destroy(); }
};

// The test plays the host, and can send any packet to its only client.
class HostileHost : public testing::Test {
protected:
    static constexpr NetworkId First{1}, Second{2};

    LoopbackNetwork network;
    std::unique_ptr<Transport> host = network.Listen();
    // The runner gets a pointer to this pool. It is declared before the instance and so destroyed
    // after it.
    Lamps pool;
    GameInstance instance;
    const GameInstance::Scope scope{instance};
    const LogRedirection silence{[](auto...) {}};
    // Becomes empty when the runner is destroyed, which is how the tests see that a client that
    // left is also gone.
    Ref<NetworkRunner> client;
    int tick = 0;

    // Lets the client join, and spawns a lamp.
    void Join() {
        Time().Drive({});
        client = &GameObject::Create("Launcher").Add<NetworkRunner>();
        StartGameArgs args;
        args.Mode = SessionMode::Client;
        args.Pool = &pool;
        args.Transport = network.Connect();
        client->StartGame(std::move(args));
        RunTick();
        ByteWriter welcome;
        welcome.Write(PacketKind::Welcome);
        welcome.WriteSigned(PlayerRef::FromId(1).Raw);
        Send(welcome);
        // The spawn and the state of the lamp travel in the same packet: object 1 starts with the
        // word 7.
        SendState({SpawnEvent{First, false, 1, {}, "Lamp", {}, {}}}, {{1, 7}});
        ASSERT_TRUE(IsClientRunning());
    }
    void LoadSceneWithALamp() {
        GameObject& lamp = GameObject::Create("Lamp");
        lamp.Add<Lamp>();
        // The pool's lamps are made without a NetworkObject, but a placed one must have it before
        // it can be registered.
        NetworkObject* placed[] = {&lamp.Add<NetworkObject>()};
        client->SceneLoadStart();
        client->RegisterSceneObjects(LoadedScenes().Active(), placed);
        client->SceneLoadDone();
    }
    void RunTick() {
        // The network moves before the frame runs, so the client can handle a packet in the same
        // tick in which Send sent it.
        network.Advance(1.0 / 60);
        RunFrame(1.0 / 60);
    }
    void Send(const ByteWriter& packet) {
        host->Send(1, packet.Bytes(), Delivery::Reliable);
        RunTick();
    }
    // Sends a state. `states` has pairs of an object's id and its only word.
    void SendState(const std::vector<Event>& events,
        const std::vector<std::pair<uint32_t, uint32_t>>& states = {}, int clientLoad = 0) {
        ByteWriter packet;
        // Each state must be newer than the one before. BaseTick stays 0, so no state builds on an
        // earlier one.
        tick += 2;
        StateHeader{.Tick = tick,
            .BaseTick = 0,
            .ConfirmedSceneLoadCount = clientLoad,
            .SharedSceneLoadNumber = clientLoad}
            .Write(packet);
        packet.WriteVarint(events.size());
        for (const Event& event : events) {
            packet.WriteVarint(0);
            packet.WriteBytes(WriteEvent(event));
        }
        uint32_t last = 0;
        for (const auto& [id, word] : states) {
            // Writes the distance from the previous id, shifted by one bit, with the lowest bit
            // set. The ids 1 and 2 both become 3, since each is one step further; a list that
            // begins with id 2 starts with 5. The ids must rise, or the unsigned difference wraps
            // around.
            packet.WriteVarint(uint64_t(id - std::exchange(last, id)) << 1 | 1);
            // The base is a single zero, so the delta for the word 7 leads from 0 to 7.
            WriteDelta(packet, std::vector<uint32_t>(1), std::vector{word});
        }
        // Ends the list of states. No entry can be mistaken for it, because their lowest bit is
        // set.
        packet.WriteVarint(0);
        Send(packet);
    }
    // A client that is still shutting down counts as not running, so the tests see its decision
    // before the runner is destroyed.
    bool IsClientRunning() const { return client && client->IsRunning() && !client->IsEnding(); }
    Lamp* GetLamp() const { return TestSession::Get<Lamp>(); }
};

TEST_F(HostileHost, IsLeftWhenItSendsImpossibleEvents) {
    // Valid as it stands. Each case changes one field of a copy, so only that field can be the
    // reason for the client to leave.
    const SpawnEvent second{Second, false, 1, {}, "Lamp", {}, {}};
    const auto with = [&](auto change) {
        SpawnEvent event = second;
        change(event);
        return event;
    };
    // `oneWord` is a fitting last state for a lamp, so in the double despawn only the second event
    // is wrong. `tooLong` has twenty words and serves both as a state and as arguments.
    ByteWriter oneWord, tooLong;
    WriteDelta(oneWord, std::vector<uint32_t>(1), std::vector<uint32_t>(1));
    WriteDelta(tooLong, std::vector<uint32_t>(20), std::vector<uint32_t>(20, 7));
    const std::string content = FreshFolder();
    // This template exists but has nothing networked, so its case differs from that of an unknown
    // name.
    ReplaceFile(content + "/bench.template.json", R"({"name": "Bench"})");
    Assets().AddFolder(content);
    // The events of a case go out in one packet, to a client that knows only the lamp First. In
    // the case about memory, 1 << 29 words of four bytes would take 2 GiB.
    const struct {
        const char* what;
        std::vector<Event> events;
    } cases[] = {
        {"a last state with more words than the object has", {DespawnEvent{First, tooLong.Bytes()}}},
        {"an object that is despawned twice",
            {DespawnEvent{First, oneWord.Bytes()}, DespawnEvent{First, oneWord.Bytes()}}},
        {"a second object with the same id", {with([](SpawnEvent& event) { event.Id = First; })}},
        {"an object without an id", {with([](SpawnEvent& event) { event.Id = {}; })}},
        {"an object whose state has another size than the client's",
            {with([](SpawnEvent& event) { event.StateWords = 2; })}},
        {"states that fill the memory", {with([](SpawnEvent& event) { event.StateWords = 1 << 29; })}},
        {"an object at an invalid position",
            {with([](SpawnEvent& event) { event.Position.x = std::nanf(""); })}},
        {"an unknown template", {with([](SpawnEvent& event) { event.Template = "none"; })}},
        {"a template that isn't networked", {with([](SpawnEvent& event) { event.Template = "bench"; })}},
        {"a template outside of the content folder",
            {with([](SpawnEvent& event) { event.Template = "../../etc/passwd"; })}},
        {"a call that isn't there", {CallEvent{{First, 0, 9}, 2, {}, {}}}},
        {"a call of a behaviour that isn't there", {CallEvent{{First, 9, 0}, 2, {}, {}}}},
        {"a call for the authority", {CallEvent{{First, 0, 1}, 2, {}, {}}}},
        {"a call with too many arguments", {CallEvent{{First, 0, 0}, 2, {}, tooLong.Bytes()}}},
        {"a player who joins twice", {PlayerEvent{PlayerEventType::Joined, PlayerRef::FromId(1), {}},
                                         PlayerEvent{PlayerEventType::Joined, PlayerRef::FromId(1), {}}}},
        {"an invalid player joins", {PlayerEvent{PlayerEventType::Joined, {-5}, {}}}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        // The client of the previous case has left, so each case gets a new network and transport,
        // and its ticks start again at 0.
        network = LoopbackNetwork();
        host = network.Listen();
        tick = 0;
        Join();
        SendState(c.events);
        EXPECT_FALSE(IsClientRunning());
        // The client stops at once, but its runner may take a few more frames to disappear.
        for (int frame = 0; frame < 5; ++frame) RunTick();
        EXPECT_FALSE(client);
    }
}

TEST_F(HostileHost, CannotAttachAnObjectOfTheSceneTwice) {
    Join();
    LoadSceneWithALamp();
    // Ties the placed object 0 to the id Second. The final 1 confirms the scene load that the
    // client has just done.
    SendState({PlacedObjectEvent{0, Second, 1}}, {{2, 7}}, 1);
    ASSERT_TRUE(IsClientRunning());
    // The id 3 is still free, so the only thing wrong is that object 0 already has an id.
    SendState({PlacedObjectEvent{0, {3}, 1}}, {{3, 7}}, 1);
    EXPECT_FALSE(IsClientRunning());
    for (int frame = 0; frame < 5; ++frame) RunTick();
    EXPECT_FALSE(client);
}

TEST_F(HostileHost, MaySendACallBeforeTheSpawnOfItsObject) {
    Join();
    // The order within the packet is the point: the client must hold the call back until the lamp
    // exists, and then run it once.
    SendState(
        {CallEvent{{Second, 0, 0}, 2, {}, {}}, SpawnEvent{Second, false, 1, {}, "Lamp", {}, {}}}, {{2, 7}});
    ASSERT_TRUE(IsClientRunning());
    EXPECT_EQ(client->Find(Second)->Object().Get<Lamp>()->Flashes, 1);
}

}  // namespace
}  // namespace Orvanta
