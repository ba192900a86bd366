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

// Packets over UDP, in IPv4. Never blocks; everything happens inside Receive and Send.
class EnetTransport final : public Transport {
public:
    // Waits for others. Port 0 takes any free one. Throws if the port is taken. With an address of this machine, only for
    // those who can reach that one.
    static std::unique_ptr<EnetTransport> Listen(uint16_t port, const std::string& address = {});
    // Leads to a listener, "192.168.0.7" or "localhost": looking a name up could block. The first event tells
    // how it went: Connected, or Disconnected if nobody answered.
    static std::unique_ptr<EnetTransport> Connect(const std::string& address, uint16_t port);
    ~EnetTransport() override;

    uint16_t Port() const;  // of this end

    bool Receive(TransportEvent& event) override;
    void Send(Connection to, std::span<const uint8_t> bytes, Delivery delivery) override;
    void Close(Connection connection) override;

private:
    struct Line {
        Connection Id;
        _ENetPeer* Peer;
    };

    explicit EnetTransport(_ENetHost* host);

    void ShowLinesInUse();
    bool Ask(_ENetEvent& happened);

    _ENetHost* _host;
    const size_t _mostLines;
    std::vector<Line> _lines;  // open ones; a closed one may still say good-bye on the wire
    Connection _lastId = 0;
    std::optional<std::chrono::steady_clock::time_point> _askUntil;  // in this round of Receive
};

}  // namespace Orvanta
