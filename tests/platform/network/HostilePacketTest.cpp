/*
 * Connects a bare transport to a host that is already playing with an honest client, and sends it
 * broken, forbidden or missing packets. Join opens the connection and sends a Hello, Update builds
 * a packet with one call, and Send delivers bytes and runs two ticks, after which `isConnected`
 * tells whether the host kept the connection. When a test ends, TearDown checks that the honest
 * client still runs and that the host counts the right number of players.
 */
#include <gtest/gtest.h>

#include <random>

#include "core/Log.h"
#include "network/NetworkBehaviour.h"
#include "network/session/Packets.h"
#include "network/session/Session.h"
#include "support/TestSession.h"

namespace Orvanta {
namespace {

// The tests address the calls by the order of the RemoteCall members: 0 is OnEmptied, 1 is
// OnFilled and 2 is OnRattled. Moving one of them changes what the tests call.
class Safe final : public NetworkBehaviour {
public:
    Replicated<int> Coins{this, "Coins"};

private:
    void OnEmptied() { Coins = 0; }
    void OnFilled(int coins) { Coins = coins; }
    RemoteCall<&Safe::OnEmptied> RPC_OnEmptied{this, From::InputAuthority, To::Authority};
    void OnRattled(std::string) {}
    RemoteCall<&Safe::OnFilled> RPC_OnFilled{this, From::Anyone, To::Authority};
    RemoteCall<&Safe::OnRattled> RPC_OnRattled{this, From::Anyone, To::All};
};

// Sends arbitrary packets to a host that also has an honest client.
class HostilePackets : public testing::Test {
protected:
    TestSession session{1};
    std::unique_ptr<Transport> attacker;
    bool isConnected = false;
    int loggedMessages = 0;
    const LogRedirection capture{[this](auto...) { ++loggedMessages; }};
    NetworkId safe;

    void SetUp() override {
        session.AddTemplate("Safe", [](GameObject& object) { object.Add<Safe>(); });
        session.Join();
        session.OnHost([&] {
            // The honest client controls this object, so the bare connection has no right to the
            // call for the input authority.
            NetworkObject* object = session.Host().Spawn("Safe", {}, {}, session.Client(0).LocalPlayer());
            object->Object().Get<Safe>()->Coins = 100;
            safe = object->Id();
        });
    }
    void TearDown() override {
        session.RunTicks(10);
        // The host and the honest client make two; the bare connection adds one if it is still
        // open.
        session.OnHost([&] { EXPECT_EQ(session.Host().Players().size(), 2u + isConnected); });
        session.OnClient(0, [&] { EXPECT_TRUE(session.Client(0).IsRunning()); });
    }

    // Runs two ticks, and updates `isConnected`.
    void ReceiveEvents() {
        session.RunTicks(2);
        TransportEvent event;
        // Empties the queue. Packets from the host are skipped, and the last change of the
        // connection decides.
        while (attacker->Receive(event))
            if (event.Type != TransportEventType::Received)
                isConnected = event.Type == TransportEventType::Connected;
    }
    void Send(std::span<const uint8_t> bytes) {
        attacker->Send(1, bytes, Delivery::Unreliable);
        ReceiveEvents();
    }
    void Join() {
        // Takes the place of any earlier transport, so a test can join again after the host has
        // closed the connection.
        attacker = session.Network().Connect();
        ReceiveEvents();
        ByteWriter hello;
        Hello{}.Write(hello);
        Send(hello.Bytes());
        ASSERT_TRUE(isConnected);
    }
    // Returns a valid update with one call.
    ByteWriter Update(CallAddress call, std::span<const uint8_t> arguments = {}, int callNumber = 1) const {
        ByteWriter update;
        ClientUpdate{.LastInputTick = 5}.Write(update, 0);
        update.WriteVarint(1);
        // Calls are numbered from 1 within a connection, so a second call on the same one has to
        // pass 2.
        update.WriteVarint(uint64_t(callNumber));
        update.WriteVarint(call.Object.Raw);
        update.Write(call.Behaviour);
        update.Write(call.Call);
        update.WriteVarint(arguments.size());
        update.WriteBytes(arguments);
        return update;
    }
    int Coins() {
        return session.OnHost([] { return TestSession::Get<Safe>()->Coins.Get(); });
    }
};

TEST_F(HostilePackets, CloseOnlyTheirOwnConnection) {
    const int32_t coins = 7;
    const ByteWriter whole = Update({safe, 0, 1}, {reinterpret_cast<const uint8_t*>(&coins), 4});
    // Tries each length from 0 to one byte short of the whole. Every such packet is incomplete and
    // must cost the connection, hence the new Join each time.
    for (size_t length = 0; length < whole.Size(); ++length) {
        Join();
        Send(whole.Bytes().first(length));
        EXPECT_FALSE(isConnected) << length;
    }
    // Has the default seed, so each run sends the same bytes and a failure can be repeated.
    std::mt19937 random;
    for (int i = 0; i < 300; ++i) {
        // Random bytes may happen to be acceptable, and then the next packet uses the same
        // connection.
        if (!isConnected) Join();
        std::vector<uint8_t> bytes(1 + random() % 100);
        for (uint8_t& byte : bytes) byte = uint8_t(random());
        bytes[0] = uint8_t(random() % 6);
        Send(bytes);
    }
    // Shows that the host still accepts somebody after all this; TearDown then expects three
    // players.
    if (!isConnected) Join();
}

TEST_F(HostilePackets, CantMakeCallsForOtherPlayers) {
    Join();
    Send(Update({safe, 0, 0}).Bytes());
    EXPECT_EQ(Coins(), 100);   // the attacker doesn't control the safe
    EXPECT_TRUE(isConnected);  // the attacker could have controlled it when the call was sent
    const int32_t coins = 7;
    const std::span<const uint8_t> arguments{reinterpret_cast<const uint8_t*>(&coins), 4};
    // Has the number 2, because the refused call before it has used up 1. Anyone may make this
    // call, so the coins change.
    Send(Update({safe, 0, 1}, arguments, 2).Bytes());
    EXPECT_EQ(Coins(), 7);
}

TEST_F(HostilePackets, WithImpossibleCallsCloseTheConnection) {
    const std::vector<uint8_t> tooLong(MaxArgumentBytes + 1);
    ByteWriter fromTheFuture;
    // Tick 1048576 is almost five hours away at 60 ticks a second. The packet has no calls, so
    // nothing else is wrong with it.
    ClientUpdate{.NewestStateTick = 1 << 20, .LastInputTick = 5}.Write(fromTheFuture, 0);
    fromTheFuture.WriteVarint(0);
    const struct {
        const char* what;
        ByteWriter packet;
    } cases[] = {
        {"a behaviour that isn't there", Update({safe, 9, 0})},
        {"a call that isn't there", Update({safe, 0, 9})},
        {"missing arguments", Update({safe, 0, 1})},
        {"missing arguments for everybody", Update({safe, 0, 2})},
        {"too long arguments", Update({safe, 0, 1}, tooLong)},
        {"a call out of order", Update({safe, 0, 0}, {}, 5)},
        {"a confirmation of a state that was never sent", fromTheFuture},
    };
    for (const auto& c : cases) {
        Join();
        Send(c.packet.Bytes());
        EXPECT_FALSE(isConnected) << c.what;
    }
    // None of the refused calls may have touched the coins.
    EXPECT_EQ(Coins(), 100);
}

TEST_F(HostilePackets, SilentConnectionsAreClosedAfterAWhile) {
    // Waits in game time, at 60 ticks a second. Waits on the same connection add up: 4 and 2
    // seconds pass the limit of 5, and 25 and 6 pass that of 30.
    const auto staysFor = [&](int seconds) {
        session.RunTicks(seconds * 60);
        ReceiveEvents();
        return isConnected;
    };
    attacker = session.Network().Connect();
    EXPECT_TRUE(staysFor(4)) << "a connection without packets must be closed after 5 seconds";
    EXPECT_FALSE(staysFor(2)) << "a connection without packets must be closed after 5 seconds";
    Join();
    EXPECT_FALSE(staysFor(6)) << "a connection with only a Hello must be closed after 5 seconds";
    Join();
    // The host refuses this call, but the update is valid and earns the connection the longer
    // limit.
    Send(Update({safe, 0, 0}).Bytes());
    EXPECT_TRUE(staysFor(25)) << "a player must stay connected while the level loads";
    EXPECT_FALSE(staysFor(6)) << "a silent player must be disconnected after 30 seconds";
}

TEST_F(HostilePackets, SilentClientsAreReplacedByNewOnes) {
    std::vector<std::unique_ptr<Transport>> silentClients;
    // Fills the seats that the host and the honest client leave free, which makes four players.
    for (int seat = 2; seat < 4; ++seat) {
        Join();
        // Keeps the transport alive. Otherwise the next Join would destroy it, and its seat would
        // be free without any replacement.
        silentClients.push_back(std::move(attacker));
    }
    // Only 1.5 seconds, well below the limit of 5, so the silent clients still hold their seats
    // when the new one comes.
    session.RunTicks(90);
    Join();
    EXPECT_TRUE(isConnected);
    session.OnHost([&] { EXPECT_EQ(session.Host().Players().size(), 4u); });
    // Closes the remaining silent connection before TearDown, which counts only the newest one.
    silentClients.clear();
}

TEST_F(HostilePackets, FloodsOfCallsCloseTheConnectionAndDontFillTheLog) {
    const int32_t coins = 100;
    const std::span<const uint8_t> arguments{reinterpret_cast<const uint8_t*>(&coins), 4};
    for (const uint8_t call : {0, 1}) {  // a call that the attacker may not make, and one that it may
        Join();
        loggedMessages = 0;
        // Goes around Send, which would run two ticks after each packet. This way all thousand
        // calls are waiting when the host runs next.
        for (int i = 1; i <= 1000; ++i)
            attacker->Send(1, Update({safe, 0, call}, arguments, i).Bytes(), Delivery::Reliable);
        ReceiveEvents();
        EXPECT_FALSE(isConnected) << int(call);
        EXPECT_LE(loggedMessages, 2) << int(call);
    }
}

}  // namespace
}  // namespace Orvanta
