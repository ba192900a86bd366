/*
 * Simulates connections by putting events into the other endpoint's inbox with a time of arrival,
 * which Receive compares with a clock that only Advance moves. The transports and the network
 * share one state with the clock, the quality and the random generator, so the order of calls
 * affects the result. Each transport owns its endpoint, while connections refer to their peers
 * weakly. Listen must come before Connect, or the connection is rejected.
 */
#include "support/LoopbackNetwork.h"

#include <algorithm>
#include <map>
#include <random>
#include <stdexcept>

#include "support/CorruptPacket.h"

namespace Orvanta {

namespace {

struct Endpoint;

// An endpoint's side of a connection.
struct Connection {
    std::weak_ptr<Endpoint> Peer;
    ConnectionId IdAtPeer;
    double LastReliableArrival = 0;  // when the last reliable packet arrives at the peer
    bool IsOpen = false;             // this endpoint has received the Connected event
};

struct Endpoint {
    std::map<ConnectionId, Connection> Connections;
    ConnectionId LastId = 0;
    std::multimap<double, TransportEvent> Inbox;  // by time of arrival
};

}  // namespace

struct LoopbackNetwork::SharedState {
    ConnectionQuality Quality;
    std::mt19937 Random;
    double Now = 0;
    std::weak_ptr<Endpoint> Listener;

    // A packet is lost if one of its datagrams is.
    bool LosesPacket(size_t bytes) {
        constexpr size_t datagramSize = 1200;
        std::bernoulli_distribution isDatagramLost(Quality.Loss);
        bool isLost = false;
        // Counts an empty packet as one datagram, and 2500 bytes as three, which start at 0, 1200
        // and 2400. The loop goes on after a loss, so only the size decides how many rounds it
        // takes.
        for (size_t sent = 0; sent <= bytes; sent += datagramSize) isLost |= isDatagramLost(Random);
        return isLost;
    }
    double RandomDelay() {
        return Quality.Delay + std::uniform_real_distribution(0., Quality.Jitter)(Random);
    }

    // Puts the event into the peer's inbox, unless it is lost. `hasLeft` is true if the sender has closed its
    // transport.
    void Deliver(Connection& connection, TransportEventType type, std::span<const uint8_t> bytes,
        Delivery delivery, bool hasLeft = false) {
        const auto peer = connection.Peer.lock();
        if (!peer) return;
        double arrival = Now + RandomDelay();
        if (delivery == Delivery::Reliable) {
            // Each loss costs a round trip and 0.02 seconds: with a delay of 0.05 and no jitter,
            // two losses move the arrival from 0.05 to 0.29 seconds from now. After ten losses the
            // packet arrives anyway, so even a Loss of 1 can't block reliable delivery.
            for (int tries = 0; tries < 10 && LosesPacket(bytes.size()); ++tries)
                arrival += 2 * RandomDelay() + 0.02;
            // A packet must not overtake an earlier reliable one. If both get the same time, the
            // multimap keeps their order of insertion.
            arrival = std::max(arrival, connection.LastReliableArrival);
            connection.LastReliableArrival = arrival;
        } else if (LosesPacket(bytes.size())) {
            return;
        }
        TransportEvent event{type, connection.IdAtPeer, {bytes.begin(), bytes.end()}, hasLeft};
        if (Quality.Damaged > 0 && std::bernoulli_distribution(Quality.Damaged)(Random))
            CorruptPacket(event.Bytes, Random);
        peer->Inbox.insert({arrival, std::move(event)});
    }
};

class LoopbackNetwork::LoopbackTransport final : public Transport {
public:
    LoopbackTransport(std::shared_ptr<SharedState> network, std::shared_ptr<Endpoint> endpoint)
        : _network(std::move(network)),
          _endpoint(std::move(endpoint)) {}
    ~LoopbackTransport() override {
        for (auto& [id, connection] : _endpoint->Connections)
            _network->Deliver(connection, TransportEventType::Disconnected, {}, Delivery::Reliable, true);
    }

    // Returns the next event that is due, in order of arrival. It may overwrite `event` even when
    // it returns false, because it takes events out before it skips them.
    bool Receive(TransportEvent& event) override {
        auto& inbox = _endpoint->Inbox;
        while (!inbox.empty() && inbox.begin()->first <= _network->Now) {
            event = std::move(inbox.extract(inbox.begin()).mapped());
            const auto connection = _endpoint->Connections.find(event.From);
            if (connection == _endpoint->Connections.end()) continue;  // this endpoint has closed it
            if (event.Type == TransportEventType::Connected) connection->second.IsOpen = true;
            // Unreliable packets ignore LastReliableArrival, so data can arrive before Connected
            // and is dropped then. Once the peer's transport is gone, waiting data is dropped too,
            // but its Disconnected event still gets through.
            const bool canReceive = connection->second.IsOpen && !connection->second.Peer.expired();
            if (event.Type == TransportEventType::Received && !canReceive) continue;
            if (event.Type == TransportEventType::Disconnected) _endpoint->Connections.erase(connection);
            return true;
        }
        return false;
    }
    void Send(ConnectionId to, std::span<const uint8_t> bytes, Delivery delivery) override {
        if (bytes.size() > 1 << 20) throw std::length_error("too large to send");  // like a real connection
        const auto connection = _endpoint->Connections.find(to);
        if (connection != _endpoint->Connections.end())
            _network->Deliver(connection->second, TransportEventType::Received, bytes, delivery);
    }
    void Close(ConnectionId id) override {
        const auto connection = _endpoint->Connections.find(id);
        if (connection == _endpoint->Connections.end()) return;
        // Deliver needs the entry, so it is erased afterwards. Receive then drops later events
        // from the peer.
        _network->Deliver(connection->second, TransportEventType::Disconnected, {}, Delivery::Reliable);
        _endpoint->Connections.erase(connection);
    }

private:
    std::shared_ptr<SharedState> _network;
    std::shared_ptr<Endpoint> _endpoint;
};

LoopbackNetwork::LoopbackNetwork(ConnectionQuality quality, uint32_t seed)
    : _state(std::make_shared<SharedState>(SharedState{quality, std::mt19937(seed)})) {}

void LoopbackNetwork::Advance(double seconds) {
    _state->Now += seconds;
}
void LoopbackNetwork::SetQuality(ConnectionQuality quality) {
    _state->Quality = quality;
}

std::unique_ptr<Transport> LoopbackNetwork::Listen() {
    const auto listener = std::make_shared<Endpoint>();
    _state->Listener = listener;
    return std::make_unique<LoopbackTransport>(_state, listener);
}

std::unique_ptr<Transport> LoopbackNetwork::Connect() {
    const auto client = std::make_shared<Endpoint>();
    const ConnectionId id = client->LastId = 1;
    Connection& toListener = client->Connections[id];
    const auto listener = _state->Listener.lock();
    if (!listener) {
        // The client keeps its entry without a peer, or Receive would skip this event as one of a
        // closed connection.
        const double rejected = _state->Now + 2 * _state->RandomDelay();
        client->Inbox.insert({rejected, {TransportEventType::Disconnected, id, {}}});
    } else {
        // The request takes one delay, the response that connects the client a second one, and the
        // confirmation that connects the listener a third.
        const double clientConnected = _state->Now + _state->RandomDelay() + _state->RandomDelay();
        // The third value is a lower bound for the Connected events below, as Deliver lets no
        // reliable packet arrive before it. With a delay of 0.1 and no jitter or loss, the client
        // connects after 0.2 seconds and the listener after 0.3, although Deliver alone would take
        // 0.1.
        toListener = {listener, ++listener->LastId, clientConnected + _state->RandomDelay()};
        Connection& toClient = listener->Connections[toListener.IdAtPeer] = {client, id, clientConnected};
        _state->Deliver(toClient, TransportEventType::Connected, {}, Delivery::Reliable);
        _state->Deliver(toListener, TransportEventType::Connected, {}, Delivery::Reliable);
    }
    return std::make_unique<LoopbackTransport>(_state, client);
}

}  // namespace Orvanta
