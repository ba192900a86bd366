/*
 * Runs the same tests of connecting, sending and closing over real ENet sockets and over a
 * simulated network, and then tests limits and timeouts of ENet alone. RunUntil polls both ends,
 * which drives the transports, and gathers their events in atHost and atClient. Connect waits for
 * the first event at each end. Its From is the id to send to, and packets follow from index 1 on.
 * The ENet tests move ENet's clock forward by hand, so that long pauses take little real time.
 */
#include "network/transport/Transport.h"

#include <enet/enet.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <cerrno>
#include <list>
#include <numeric>
#include <random>
#include <thread>

#include "network/transport/EnetTransport.h"
#include "support/LoopbackNetwork.h"

namespace Orvanta {
namespace {

// A host, and a client that is connecting to it.
struct OverEnet {
    // Port 0 lets the system choose a free port.
    std::unique_ptr<EnetTransport> Host = EnetTransport::Listen(0);
    // Declared before Client, whose initializer needs it. The copy also lets ConnectClient work
    // after a test has destroyed the host.
    const uint16_t Port = Host->Port();
    std::unique_ptr<Transport> Client = ConnectClient();

    std::unique_ptr<Transport> ConnectClient() { return EnetTransport::Connect("localhost", Port); }

    void Wait() { std::this_thread::sleep_for(std::chrono::milliseconds(1)); }
};
struct OverLoopback {
    // Declared first, so that it is destroyed after the two ends that were made from it.
    LoopbackNetwork Network{{0.1, 0.05, 0.1}};
    std::unique_ptr<Transport> Host = Network.Listen();
    std::unique_ptr<Transport> Client = ConnectClient();

    std::unique_ptr<Transport> ConnectClient() { return Network.Connect(); }
    void Wait() { Network.Advance(0.01); }
};

// The bytes count up from the number and wrap around after 255: Packet(4, 254) holds 254, 255, 0,
// 1. A lost, swapped or repeated part therefore shows in a comparison.
std::vector<uint8_t> Packet(size_t size, int number) {
    std::vector<uint8_t> bytes(size);
    std::iota(bytes.begin(), bytes.end(), uint8_t(number));
    return bytes;
}

template <class Network>
class Transports : public testing::Test {
protected:
    Network network;
    std::vector<TransportEvent> atHost, atClient;

    // Receives at both ends until the condition holds. Returns false if that takes too long.
    template <class Condition>
    bool RunUntil(Condition condition) {
        // Gives up after 5000 rounds, which is at least 5 s over ENet and 50 simulated seconds
        // over the loopback. Either end may be null, because some tests destroy one.
        for (int i = 0; i < 5000; ++i, network.Wait()) {
            TransportEvent event;
            while (network.Host && network.Host->Receive(event)) atHost.push_back(event);
            while (network.Client && network.Client->Receive(event)) atClient.push_back(event);
            if (condition()) return true;
        }
        return false;
    }
    void Connect() {
        ASSERT_TRUE(RunUntil([&] { return !atHost.empty() && !atClient.empty(); }));
        ASSERT_EQ(atHost[0].Type, TransportEventType::Connected);
        ASSERT_EQ(atClient[0].Type, TransportEventType::Connected);
    }
};
using Networks = testing::Types<OverEnet, OverLoopback>;
TYPED_TEST_SUITE(Transports, Networks);

TYPED_TEST(Transports, ReliablePacketsArriveOnceAndInOrder) {
    this->Connect();
    // The sizes run from 0 to 9800 bytes, so an empty packet and packets of several datagrams are
    // among them.
    for (int i = 0; i < 50; ++i)
        this->network.Client->Send(this->atClient[0].From, Packet(i * 200, i), Delivery::Reliable);
    ASSERT_TRUE(this->RunUntil([&] { return this->atHost.size() == 51; }));
    for (int i = 0; i < 50; ++i) EXPECT_EQ(this->atHost[1 + i].Bytes, Packet(i * 200, i));
}

TYPED_TEST(Transports, AnUnreliablePacketOfManyDatagramsArrivesWhole) {
    this->Connect();
    // Sends again in each round, because a single unreliable packet may get lost.
    ASSERT_TRUE(this->RunUntil([&] {
        this->network.Host->Send(this->atHost[0].From, Packet(5000, 1), Delivery::Unreliable);
        return this->atClient.size() > 1;
    }));
    EXPECT_EQ(this->atClient[1].Bytes, Packet(5000, 1));
}

TYPED_TEST(Transports, ClosingDeliversWhatWasSentBefore) {
    this->Connect();
    this->network.Host->Send(this->atHost[0].From, Packet(5000, 1), Delivery::Reliable);
    this->network.Host->Close(this->atHost[0].From);
    // The client doesn't know yet that the host has closed the connection. The host must drop this
    // packet.
    this->network.Client->Send(this->atClient[0].From, Packet(5, 1), Delivery::Reliable);
    ASSERT_TRUE(this->RunUntil([&] { return this->atClient.size() == 3; }));
    EXPECT_EQ(this->atClient[1].Bytes, Packet(5000, 1));
    EXPECT_EQ(this->atClient[2].Type, TransportEventType::Disconnected);
    EXPECT_FALSE(this->atClient[2].HasPeerLeft)
        << "closing a connection must not report that the host has left";
    EXPECT_EQ(this->atHost.size(), 1u) << "the end that closes a connection must receive nothing more";
}

TYPED_TEST(Transports, ADestroyedEndIsReportedAsDisconnected) {
    this->Connect();
    this->network.Client.reset();
    ASSERT_TRUE(this->RunUntil([&] { return this->atHost.size() == 2; }));
    EXPECT_EQ(this->atHost[1].Type, TransportEventType::Disconnected);
    EXPECT_TRUE(this->atHost[1].HasPeerLeft);
    EXPECT_EQ(this->atHost[1].From, this->atHost[0].From);
}

TYPED_TEST(Transports, ConnectingWithoutAHostEndsAsDisconnected) {
    this->network.Host.reset();
    // No Connected event may come first: the first event is already the end of the attempt.
    this->network.Client = this->network.ConnectClient();
    ASSERT_TRUE(this->RunUntil([&] { return !this->atClient.empty(); }));
    EXPECT_EQ(this->atClient[0].Type, TransportEventType::Disconnected);
}

ENetAddress LoopbackAddress(uint16_t port) {
    ENetAddress address{ENET_HOST_ANY, port};
    enet_address_set_host_ip(&address, "127.0.0.1");
    return address;
}

// A UDP socket, which can send datagrams that ENet never sends.
class Datagrams {
public:
    Datagrams() : _socket(enet_socket_create(ENET_SOCKET_TYPE_DATAGRAM)) {
        // Lets Receive return at once when nothing has arrived.
        enet_socket_set_option(_socket, ENET_SOCKOPT_NONBLOCK, 1);
        const ENetAddress here = LoopbackAddress(0);
        enet_socket_bind(_socket, &here);
    }
    ~Datagrams() { enet_socket_destroy(_socket); }
    // A copy would destroy the same socket a second time.
    Datagrams(const Datagrams&) = delete;
    Datagrams& operator=(const Datagrams&) = delete;

    uint16_t Port() const {
        ENetAddress here{};
        enet_socket_get_address(_socket, &here);
        return here.port;
    }
    void Send(uint16_t port, std::vector<uint8_t> bytes) {
        const ENetAddress there = LoopbackAddress(port);
        const ENetBuffer buffer{bytes.data(), bytes.size()};
        enet_socket_send(_socket, &there, &buffer, 1);
    }
    // Returns an empty vector if there is no datagram. Stores the address of the sender in `Sender`.
    std::vector<uint8_t> Receive() {
        std::vector<uint8_t> bytes(ENET_PROTOCOL_MAXIMUM_MTU);
        ENetBuffer buffer{bytes.data(), bytes.size()};
        // ENet returns 0 if nothing is waiting and a negative number on failure. Both become an
        // empty vector.
        bytes.resize(size_t(std::max(0, enet_socket_receive(_socket, &Sender, &buffer, 1))));
        return bytes;
    }
    ENetAddress Sender{};

private:
    ENetSocket _socket;
};

// A client whose connection to the host loses one datagram in ten.
class PoorlyConnected {
public:
    explicit PoorlyConnected(uint16_t hostPort) : _hostPort(hostPort) {}

    void Run() {
        Forward(_clientSide, _hostSide, _hostPort);
        // The port is 0 until the client's first datagram has come in. Before that there is no
        // address to pass replies to.
        if (_clientSide.Sender.port) Forward(_hostSide, _clientSide, _clientSide.Sender.port);
        TransportEvent event;
        while (_client->Receive(event)) _connection = event.From;
        _client->Send(_connection, Packet(50, 1), Delivery::Unreliable);
    }

private:
    void Forward(Datagrams& from, Datagrams& to, uint16_t port) {
        for (auto bytes = from.Receive(); !bytes.empty(); bytes = from.Receive())
            if (_random() % 10) to.Send(port, bytes);
    }

    uint16_t _hostPort;
    // Must be declared before _client and _random, whose initializers ask for its port. The port
    // as seed makes each client lose different datagrams.
    Datagrams _clientSide, _hostSide;
    std::unique_ptr<Transport> _client = EnetTransport::Connect("localhost", _clientSide.Port());
    ConnectionId _connection = 0;
    std::mt19937 _random{_clientSide.Port()};
};

class Enet : public Transports<OverEnet> {
protected:
    // Simulates a client that pauses for some seconds, as when it loads a level, while the host goes on.
    void PauseClient(int seconds) {
        for (int i = 0; i < seconds * 10; ++i) {
            // ENet's clock is shared by both ends, so it also runs on for the client, which
            // receives nothing meanwhile.
            enet_time_set(enet_time_get() + 100);
            network.Host->Send(atHost[0].From, Packet(500, i), Delivery::Unreliable);
            // Once a second, so a pause of 20 s leaves 20 reliable packets of 50 bytes for the
            // client to catch up on.
            if (i % 10 == 0) network.Host->Send(atHost[0].From, Packet(50, i), Delivery::Reliable);
            TransportEvent event;
            while (network.Host->Receive(event)) atHost.push_back(event);
        }
    }
};

TEST_F(Enet, APeerMayBeSilentFor20SecondsButNotForever) {
    Connect();
    PauseClient(20);
    network.Client->Send(atClient[0].From, Packet(9, 9), Delivery::Reliable);
    // The second event must be the packet. A host that had given up the client would report
    // Disconnected instead.
    ASSERT_TRUE(RunUntil([&] { return atHost.size() == 2; }));
    EXPECT_EQ(atHost[1].Bytes, Packet(9, 9));
    EXPECT_TRUE(RunUntil([&] {
        return std::ranges::count(atClient, size_t(50), [](auto& event) { return event.Bytes.size(); }) == 20;
    }));
    PauseClient(28);  // the host notices it when the next resend is due
    EXPECT_EQ(atHost.back().Type, TransportEventType::Disconnected);
}

TEST_F(Enet, ASilentPeerLearnsThatItWasDisconnected) {
    Connect();
    PauseClient(5);
    network.Host->Close(atHost[0].From);
    PauseClient(5);
    EXPECT_TRUE(RunUntil([&] { return atClient.back().Type == TransportEventType::Disconnected; }));
}

TEST_F(Enet, AHostThatPausedKeepsPoorlyConnectedClients) {
    network.Client.reset();
    // A list builds each client in place and never moves it, which a type with sockets that can't
    // be copied needs.
    std::list<PoorlyConnected> clients;
    for (int i = 0; i < 8; ++i) clients.emplace_back(network.Port);
    const auto run = [&](int seconds, bool isHostRunning) {
        for (int tick = 0; tick < seconds * 60; ++tick) {
            enet_time_set(enet_time_get() + 16);
            // The clients go on while the host pauses, so their datagrams pile up at its socket.
            for (PoorlyConnected& client : clients) client.Run();
            TransportEvent event;
            // Without the received packets, atHost holds just connections and disconnections. It
            // has 8 entries after all clients have connected, and a ninth would be a
            // disconnection.
            while (isHostRunning && network.Host->Receive(event))
                if (event.Type != TransportEventType::Received) atHost.push_back(event);
            // Relies on the host giving the ids 1 to 8 to the eight clients.
            for (ConnectionId client = 1; isHostRunning && client <= 8; ++client)
                network.Host->Send(client, Packet(500, tick), Delivery::Unreliable);
        }
    };
    constexpr bool hostRuns = true, hostPauses = false;
    run(15, hostRuns);
    ASSERT_EQ(atHost.size(), 8u);
    run(20, hostPauses);
    run(60, hostRuns);
    EXPECT_EQ(atHost.size(), 8u) << "no client must be disconnected";
}

// An attacker with a forged sender address can only send connection requests, because the responses go to
// that address.
TEST_F(Enet, RequestsWithForgedAddressesUseUpNoConnections) {
    Datagrams receiver;
    ENetHost* client = enet_host_create(nullptr, 1, 2, 0, 0);
    const ENetAddress there = LoopbackAddress(receiver.Port());
    enet_host_connect(client, &there, 2, 0);
    // Sends the queued connection request now. The client is destroyed before it could answer
    // anything.
    enet_host_flush(client);
    const std::vector<uint8_t> request = receiver.Receive();
    enet_host_destroy(client);
    ASSERT_FALSE(request.empty());
    // Each temporary object binds a port of its own, so the host sees 300 different senders, none
    // of which completes its connection. The fixture's client must still get in.
    for (int i = 0; i < 300; ++i) Datagrams().Send(network.Port, request);
    Connect();
}

TEST_F(Enet, ConnectionsAreLimitedPerAddress) {
    std::vector<std::unique_ptr<Transport>> clients;
    for (int i = 0; i < 20; ++i) clients.push_back(network.ConnectClient());
    int rounds = 0;
    RunUntil([&] {
        TransportEvent event;
        for (const auto& client : clients) client->Receive(event);
        // Runs a fixed 200 rounds and doesn't stop at the eighth connection, so that a ninth would
        // have time to appear.
        return ++rounds == 200;
    });
    // Of 21 clients at one address, with the fixture's own, eight get a connection.
    EXPECT_EQ(atHost.size(), 8u);
}

TEST_F(Enet, IncompletePacketsDontDelayOthers) {
    Connect();
    Datagrams attacker;
    // With 5000 bytes each is larger than the 4096 that ENet takes as one datagram.
    for (int i = 0; i < 40; ++i) attacker.Send(network.Port, Packet(5000, 0));
    network.Client->Send(atClient[0].From, Packet(9, 9), Delivery::Unreliable);
    // Ten frames without a wait: if each of the 40 datagrams ended a frame's receiving, the
    // client's packet behind them would not be reached.
    for (int frame = 0; frame < 10; ++frame) {
        errno = ECONNREFUSED;  // as an earlier system call may have left it
        TransportEvent event;
        while (network.Host->Receive(event)) atHost.push_back(event);
    }
    ASSERT_EQ(atHost.size(), 2u);
    EXPECT_EQ(atHost[1].Bytes, Packet(9, 9));
}

TEST_F(Enet, ReportsThatItCantStart) {
    // The fixture's host already holds this port.
    EXPECT_THROW(EnetTransport::Listen(network.Host->Port()), std::runtime_error);
    EXPECT_THROW(EnetTransport::Connect("harbour.example", 7000), std::invalid_argument);
}

}  // namespace
}  // namespace Orvanta
