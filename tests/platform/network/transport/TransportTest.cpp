#include "network/transport/Transport.h"

#include <enet/enet.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <numeric>
#include <thread>

#include "network/transport/EnetTransport.h"
#include "support/LoopbackTransport.h"

namespace Orvanta {
namespace {

using E = TransportEvent::E;

// A listener and a client on the way to it.
struct OverEnet {
    std::unique_ptr<EnetTransport> Host = EnetTransport::Listen(0, 4);
    const uint16_t Port = Host->Port();
    std::unique_ptr<Transport> Client = Dial();

    std::unique_ptr<Transport> Dial() { return EnetTransport::Connect("localhost", Port); }

    void Wait() { std::this_thread::sleep_for(std::chrono::milliseconds(1)); }
};
struct OverLoopback {
    LoopbackNetwork Network{{0.1, 0.05, 0.1}};
    std::unique_ptr<Transport> Host = Network.Listen();
    std::unique_ptr<Transport> Client = Dial();

    std::unique_ptr<Transport> Dial() { return Network.Connect(); }
    void Wait() { Network.Advance(0.01); }
};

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

    // Both ends do their part until what is waited for has happened.
    template <class Condition>
    bool Until(Condition happened) {
        for (int i = 0; i < 5000; ++i, network.Wait()) {
            TransportEvent event;
            while (network.Host && network.Host->Receive(event)) atHost.push_back(event);
            while (network.Client && network.Client->Receive(event)) atClient.push_back(event);
            if (happened()) return true;
        }
        return false;
    }
    void Connect() {
        ASSERT_TRUE(Until([&] { return !atHost.empty() && !atClient.empty(); }));
        ASSERT_EQ(atHost[0].Type, E::Connected);
        ASSERT_EQ(atClient[0].Type, E::Connected);
    }
};
using Networks = testing::Types<OverEnet, OverLoopback>;
TYPED_TEST_SUITE(Transports, Networks);

TYPED_TEST(Transports, ReliablePacketsArriveOnceAndInOrder) {
    this->Connect();
    for (int i = 0; i < 50; ++i)
        this->network.Client->Send(this->atClient[0].From, Packet(i * 200, i), Delivery::Reliable);
    ASSERT_TRUE(this->Until([&] { return this->atHost.size() == 51; }));
    for (int i = 0; i < 50; ++i) EXPECT_EQ(this->atHost[1 + i].Bytes, Packet(i * 200, i));
}

TYPED_TEST(Transports, AnUnreliablePacketOfManyDatagramsArrivesWhole) {
    this->Connect();
    ASSERT_TRUE(this->Until([&] {
        this->network.Host->Send(this->atHost[0].From, Packet(5000, 1), Delivery::Unreliable);
        return this->atClient.size() > 1;
    }));
    EXPECT_EQ(this->atClient[1].Bytes, Packet(5000, 1));
}

TYPED_TEST(Transports, ClosingDeliversWhatWasSentBefore) {
    this->Connect();
    this->network.Host->Send(this->atHost[0].From, Packet(5000, 1), Delivery::Reliable);
    this->network.Host->Close(this->atHost[0].From);
    this->network.Client->Send(this->atClient[0].From, Packet(5, 1), Delivery::Reliable);
    ASSERT_TRUE(this->Until([&] { return this->atClient.size() == 3; }));
    EXPECT_EQ(this->atClient[1].Bytes, Packet(5000, 1));
    EXPECT_EQ(this->atClient[2].Type, E::Disconnected);
    EXPECT_EQ(this->atHost.size(), 1u) << "who closes hears nothing more";
}

TYPED_TEST(Transports, AnEndThatGoesIsMissed) {
    this->Connect();
    this->network.Client.reset();
    ASSERT_TRUE(this->Until([&] { return this->atHost.size() == 2; }));
    EXPECT_EQ(this->atHost[1].Type, E::Disconnected);
    EXPECT_EQ(this->atHost[1].From, this->atHost[0].From);
}

TYPED_TEST(Transports, NobodyThereMeansDisconnected) {
    this->network.Host.reset();
    this->network.Client = this->network.Dial();
    ASSERT_TRUE(this->Until([&] { return !this->atClient.empty(); }));
    EXPECT_EQ(this->atClient[0].Type, E::Disconnected);
}

class Enet : public Transports<OverEnet> {
protected:
    // The client stands still, as if it loaded a level; the others go on.
    void Block(int seconds) {
        for (int i = 0; i < seconds * 10; ++i) {
            enet_time_set(enet_time_get() + 100);
            network.Host->Send(atHost[0].From, Packet(500, i), Delivery::Unreliable);
            if (i % 10 == 0) network.Host->Send(atHost[0].From, Packet(50, i), Delivery::Reliable);
            TransportEvent event;
            while (network.Host->Receive(event)) atHost.push_back(event);
        }
    }
};

TEST_F(Enet, APeerMayBeSilentFor20SecondsButNotForever) {
    Connect();
    Block(20);
    network.Client->Send(atClient[0].From, Packet(9, 9), Delivery::Reliable);
    ASSERT_TRUE(Until([&] { return atHost.size() == 2; }));
    EXPECT_EQ(atHost[1].Bytes, Packet(9, 9));
    EXPECT_TRUE(Until([&] {
        return std::ranges::count(atClient, size_t(50), [](auto& event) { return event.Bytes.size(); }) == 20;
    }));
    Block(90);  // it is noticed when the next repetition is due, and they come at ever longer intervals
    EXPECT_EQ(atHost.back().Type, E::Disconnected);
}

TEST_F(Enet, SaysWhyItCantStart) {
    EXPECT_THROW(EnetTransport::Listen(network.Host->Port(), 4), std::runtime_error);
    EXPECT_THROW(EnetTransport::Connect("harbour.example", 7000), std::invalid_argument);
}

}  // namespace
}  // namespace Orvanta
