#include "network/transport/EnetTransport.h"

#include <enet/enet.h>

#include <algorithm>
#include <cerrno>
#include <stdexcept>
#include <utility>

namespace Orvanta {

namespace {

// Reliable packets that wait for a resend must not hold up the others.
constexpr size_t Channels = 2;
constexpr enet_uint8 ChannelOf(Delivery delivery) {
    return delivery == Delivery::Reliable ? 0 : 1;
}

// A peer that loads a level may be silent for 20 seconds.
constexpr enet_uint32 LongestSilence = 25'000;
constexpr enet_uint32 LongestConnecting = 10'000;
constexpr enet_uint32 LongestGoodbye = 3'000;

void GiveUpAfter(ENetPeer* peer, enet_uint32 milliseconds) {
    enet_peer_timeout(peer, 0, milliseconds, milliseconds);
}

ENetHost* MakeHost(const ENetAddress* address, size_t mostConnections) {
    static const int started = enet_initialize();
    ENetHost* host = started == 0 ? enet_host_create(address, mostConnections, Channels, 0, 0) : nullptr;
    if (!host)
        throw std::runtime_error(
            "no network, or port " + std::to_string(address ? address->port : 0) + " is taken");
    // What strangers can make this end hold in memory.
    host->maximumPacketSize = 1 << 20;
    host->maximumWaitingData = 4 << 20;
    return host;
}

}  // namespace

std::unique_ptr<EnetTransport> EnetTransport::Listen(uint16_t port, size_t mostConnections) {
    const ENetAddress here{ENET_HOST_ANY, port};
    return std::unique_ptr<EnetTransport>(new EnetTransport(MakeHost(&here, mostConnections)));
}

std::unique_ptr<EnetTransport> EnetTransport::Connect(const std::string& address, uint16_t port) {
    ENetAddress there{ENET_HOST_ANY, port};
    if (enet_address_set_host_ip(&there, address == "localhost" ? "127.0.0.1" : address.c_str()) != 0)
        throw std::invalid_argument("'" + address + "' is no address like 192.168.0.7");

    std::unique_ptr<EnetTransport> transport(new EnetTransport(MakeHost(nullptr, 1)));
    enet_socket_connect(transport->_host->socket, &there);
    ENetPeer* peer = enet_host_connect(transport->_host, &there, Channels, 0);
    GiveUpAfter(peer, LongestConnecting);
    transport->_lines.push_back({++transport->_lastId, peer});
    return transport;
}

EnetTransport::~EnetTransport() {
    for (size_t i = 0; i < _host->peerCount; ++i) enet_peer_disconnect_now(&_host->peers[i], 0);
    enet_host_destroy(_host);
}

uint16_t EnetTransport::Port() const {
    ENetAddress here{};
    enet_socket_get_address(_host->socket, &here);
    return here.port;
}

bool EnetTransport::Receive(TransportEvent& event) {
    for (;;) {
        ENetEvent happened;
        int any = enet_host_check_events(_host, &happened);
        // Asked once a round, so that a flood of packets can't hold the frame.
        if (any <= 0 && !std::exchange(_asked, true)) {
            any = enet_host_service(_host, &happened, 0);
            // Only a socket that leads to one address is told that nobody listens there.
            if (any < 0 && errno == ECONNREFUSED && !_lines.empty()) {
                event = {TransportEvent::E::Disconnected, _lines.front().Id, {}};
                enet_peer_reset(_lines.front().Peer);
                _lines.clear();
                return true;
            }
        }
        if (any <= 0) return _asked = false;

        auto line = std::ranges::find(_lines, happened.peer, &Line::Peer);
        switch (happened.type) {
            case ENET_EVENT_TYPE_CONNECT:
                GiveUpAfter(happened.peer, LongestSilence);
                // Never holds packets back when the line gets slower: a race needs the newest state.
                enet_peer_throttle_configure(
                    happened.peer, ENET_PEER_PACKET_THROTTLE_INTERVAL, ENET_PEER_PACKET_THROTTLE_SCALE, 0);
                if (line == _lines.end()) line = _lines.insert(line, {++_lastId, happened.peer});
                event = {TransportEvent::E::Connected, line->Id, {}};
                return true;
            case ENET_EVENT_TYPE_RECEIVE: {
                const std::unique_ptr<ENetPacket, decltype(&enet_packet_destroy)> packet(
                    happened.packet, &enet_packet_destroy);
                if (line == _lines.end()) break;  // closed already
                event = {
                    TransportEvent::E::Received, line->Id, {packet->data, packet->data + packet->dataLength}};
                return true;
            }
            case ENET_EVENT_TYPE_DISCONNECT:
                if (line == _lines.end()) break;
                event = {TransportEvent::E::Disconnected, line->Id, {}};
                _lines.erase(line);
                return true;
            case ENET_EVENT_TYPE_NONE:
                break;
        }
    }
}

void EnetTransport::Send(Connection to, std::span<const uint8_t> bytes, Delivery delivery) {
    if (bytes.size() > _host->maximumPacketSize)
        throw std::length_error(
            "a packet of " + std::to_string(bytes.size()) + " bytes is too large to send");
    const auto line = std::ranges::find(_lines, to, &Line::Id);
    if (line == _lines.end()) return;
    // Without the flag, unreliable packets of more than one datagram would turn reliable.
    ENetPacket* packet = enet_packet_create(bytes.data(), bytes.size(),
        delivery == Delivery::Reliable ? ENET_PACKET_FLAG_RELIABLE : ENET_PACKET_FLAG_UNRELIABLE_FRAGMENT);
    if (enet_peer_send(line->Peer, ChannelOf(delivery), packet) != 0) enet_packet_destroy(packet);
    enet_host_flush(_host);
}

void EnetTransport::Close(Connection connection) {
    const auto line = std::ranges::find(_lines, connection, &Line::Id);
    if (line == _lines.end()) return;
    GiveUpAfter(line->Peer, LongestGoodbye);
    enet_peer_disconnect_later(line->Peer, 0);
    enet_host_flush(_host);
    _lines.erase(line);
}

}  // namespace Orvanta
