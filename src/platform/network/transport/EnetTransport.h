#pragma once

#include <chrono>
#include <memory>
#include <optional>
#include <string>

#include "network/transport/Transport.h"

struct _ENetEvent;
struct _ENetHost;
struct _ENetPeer;

namespace Orvanta {

// Transports packets over UDP and IPv4. None of its functions block. Packets are only processed inside
// Receive and Send.
class EnetTransport final : public Transport {
public:
    // Listens for connections. Port 0 selects any free port. Throws if the port is taken. If an address of
    // this device is given, only connections to that address are accepted.
    static std::unique_ptr<EnetTransport> Listen(uint16_t port, const std::string& address = {});
    // Connects to a listener at an address such as "192.168.0.7" or "localhost". Other host names aren't
    // accepted, since looking them up could block. The first event is Connected, or Disconnected if the
    // listener didn't respond.
    static std::unique_ptr<EnetTransport> Connect(const std::string& address, uint16_t port);
    ~EnetTransport() override;

    uint16_t Port() const;  // the local port

    bool Receive(TransportEvent& event) override;
    void Send(ConnectionId to, std::span<const uint8_t> bytes, Delivery delivery) override;
    void Close(ConnectionId id) override;

private:
    struct Connection {
        ConnectionId Id;
        _ENetPeer* Peer;
    };

    explicit EnetTransport(_ENetHost* host);
    std::vector<Connection>::iterator Find(ConnectionId id);
    std::vector<Connection>::iterator Find(const _ENetPeer* peer);

    void SkipUnusedPeers();
    // NextEvent and Poll return false if there is no event at the moment.
    bool NextEvent(_ENetEvent& event);
    bool Poll(_ENetEvent& event);  // lets ENet process packets until there is an event
    void EndRefusedConnection(_ENetEvent& event);
    void SetUpConnection(_ENetPeer& peer);

    _ENetHost* _host;
    const size_t _maxConnections;
    // The open connections. Close removes a connection at once, though ENet takes some time to disconnect it.
    std::vector<Connection> _connections;
    ConnectionId _lastId = 0;
    // When the caller's loop over Receive must stop polling the network. Set by the first call that polls,
    // and reset by the call that finds no event.
    std::optional<std::chrono::steady_clock::time_point> _pollDeadline;
};

}  // namespace Orvanta
