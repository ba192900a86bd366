#include "network/transport/EnetTransport.h"

#include <enet/enet.h>
#include <enet/time.h>

#include <algorithm>
#include <cerrno>
#include <span>
#include <stdexcept>

#include "network/transport/Handshake.h"

namespace Orvanta {

namespace {

// Unreliable packets have a channel of their own, so that they don't wait for reliable ones that are sent
// again.
constexpr size_t Channels = 2;
constexpr enet_uint8 ChannelOf(Delivery delivery) {
    return delivery == Delivery::Reliable ? 0 : 1;
}

// In milliseconds. A peer that loads a level may send nothing for 20 seconds.
constexpr enet_uint32 LongestLoading = 25'000;
constexpr enet_uint32 LongestGoodbye = 3'000, LongestPause = 2'000;

// Many more connections than a session has players, since some are refused, are being closed or send nothing.
// Several players may share one address, such as those of a household.
constexpr size_t MostLines = 256, MostLinesOfAnAddress = 8;

// How long a series of Receive calls may poll the network, so that a flood of packets can't block the frame.
constexpr std::chrono::milliseconds LongestAsking{5};

// Why a connection was closed: the value that ENet sends to the other end.
constexpr enet_uint32 Closed = 0, HasLeft = 1;

void GiveUpAfter(ENetPeer* peer, enet_uint32 milliseconds) {
    enet_peer_timeout(peer, 0, milliseconds, milliseconds);
}

ENetHost* MakeHost(const ENetAddress* address, size_t mostConnections) {
    static const int started = enet_initialize();
    ENetHost* host = started == 0 ? enet_host_create(address, mostConnections, Channels, 0, 0) : nullptr;
    if (!host)
        throw std::runtime_error(
            "no network, or port " + std::to_string(address ? address->port : 0) + " is taken");
    // Limits the memory, in bytes, that other ends can make this one allocate.
    host->maximumPacketSize = 1 << 20;
    host->maximumWaitingData = 4 << 20;
    return host;
}

// ENet waits longer before each repetition of an unconfirmed packet, and measures very long round trips after
// one end was blocked. Then two lost packets in a row would be enough to disconnect a player. So this limits
// the waiting time.
void RepeatInTime(ENetHost& host) {
    constexpr enet_uint32 longest = 2'000;
    for (ENetPeer& peer : std::span(host.peers, host.peerCount)) {
        ENetList& sent = peer.sentReliableCommands;
        for (auto* at = enet_list_begin(&sent); at != enet_list_end(&sent); at = enet_list_next(at)) {
            auto& timeout = reinterpret_cast<ENetOutgoingCommand*>(at)->roundTripTimeout;
            timeout = std::min(timeout, longest);
        }
        const enet_uint32 latest = host.serviceTime + longest;
        if (ENET_TIME_GREATER(peer.nextTimeout, latest)) peer.nextTimeout = latest;
    }
}

}  // namespace

std::unique_ptr<EnetTransport> EnetTransport::Listen(uint16_t port, const std::string& address) {
    ENetAddress here{ENET_HOST_ANY, port};
    if (!address.empty() && enet_address_set_host_ip(&here, address.c_str()) != 0)
        throw std::invalid_argument("'" + address + "' is no address like 127.0.0.1");
    std::unique_ptr<EnetTransport> transport(new EnetTransport(MakeHost(&here, MostLines)));
    transport->_host->duplicatePeers = MostLinesOfAnAddress;
    RequireAddressProof(*transport->_host);
    return transport;
}

std::unique_ptr<EnetTransport> EnetTransport::Connect(const std::string& address, uint16_t port) {
    ENetAddress there{ENET_HOST_ANY, port};
    if (enet_address_set_host_ip(&there, address == "localhost" ? "127.0.0.1" : address.c_str()) != 0)
        throw std::invalid_argument("'" + address + "' is no address like 192.168.0.7");

    std::unique_ptr<EnetTransport> transport(new EnetTransport(MakeHost(nullptr, 1)));
    enet_socket_connect(transport->_host->socket, &there);
    transport->_lines.push_back({++transport->_lastId, Dial(*transport->_host, there)});
    return transport;
}

EnetTransport::EnetTransport(ENetHost* host) : _host(host), _mostLines(host->peerCount) {}

EnetTransport::~EnetTransport() {
    for (size_t i = 0; i < _host->peerCount; ++i) enet_peer_disconnect_now(&_host->peers[i], HasLeft);
    enet_host_destroy(_host);
}

uint16_t EnetTransport::Port() const {
    ENetAddress here{};
    enet_socket_get_address(_host->socket, &here);
    return here.port;
}

// ENet iterates over all its peers several times a frame. This limits them to those in use and some free ones
// for new connections.
void EnetTransport::ShowLinesInUse() {
    size_t used = _host->peerCount;
    while (used > 0 && _host->peers[used - 1].state == ENET_PEER_STATE_DISCONNECTED) --used;
    _host->peerCount = std::min(used + MostLinesOfAnAddress, _mostLines);
}

bool EnetTransport::Ask(ENetEvent& happened) {
    ShowLinesInUse();
    if (!_askUntil) _askUntil = std::chrono::steady_clock::now() + LongestAsking;
    while (std::chrono::steady_clock::now() < *_askUntil) {
        const enet_uint32 before = _host->totalReceivedPackets;
        errno = 0;
        const int any = enet_host_service(_host, &happened, 0);
        const int error = errno;
        RepeatInTime(*_host);
        if (any > 0) return true;
        if (any == 0 && _host->totalReceivedPackets == before) break;
        // Only a socket that is connected to one address gets this error, if nothing listens there.
        if (error == ECONNREFUSED && !_lines.empty()) {
            happened = {ENET_EVENT_TYPE_DISCONNECT, _lines.front().Peer, 0, HasLeft, nullptr};
            enet_peer_reset(happened.peer);
            return true;
        }
        // enet_host_service stops after many packets, and at one that is too long, so there may be more.
    }
    _askUntil.reset();
    return false;
}

bool EnetTransport::Receive(TransportEvent& event) {
    for (;;) {
        ENetEvent happened;
        if (enet_host_check_events(_host, &happened) <= 0 && !Ask(happened)) return false;

        auto line = std::ranges::find(_lines, happened.peer, &Line::Peer);
        switch (happened.type) {
            case ENET_EVENT_TYPE_CONNECT:
                GiveUpAfter(happened.peer, LongestLoading);
                // Disables ENet's throttle, which drops unreliable packets on slow connections: a race needs
                // the newest state.
                enet_peer_throttle_configure(
                    happened.peer, ENET_PEER_PACKET_THROTTLE_INTERVAL, ENET_PEER_PACKET_THROTTLE_SCALE, 0);
                if (line == _lines.end()) line = _lines.insert(line, {++_lastId, happened.peer});
                event = {TransportEvent::E::Connected, line->Id, {}};
                return true;
            case ENET_EVENT_TYPE_RECEIVE: {
                const std::unique_ptr<ENetPacket, decltype(&enet_packet_destroy)> packet(
                    happened.packet, &enet_packet_destroy);
                if (line == _lines.end()) break;  // this end has closed the connection
                event = {
                    TransportEvent::E::Received, line->Id, {packet->data, packet->data + packet->dataLength}};
                return true;
            }
            case ENET_EVENT_TYPE_DISCONNECT:
                if (line == _lines.end()) break;
                event = {TransportEvent::E::Disconnected, line->Id, {}, happened.data == HasLeft};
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
    // Without the second flag, ENet sends unreliable packets of more than one datagram reliably.
    ENetPacket* packet = enet_packet_create(bytes.data(), bytes.size(),
        delivery == Delivery::Reliable ? ENET_PACKET_FLAG_RELIABLE : ENET_PACKET_FLAG_UNRELIABLE_FRAGMENT);
    if (enet_peer_send(line->Peer, ChannelOf(delivery), packet) != 0) enet_packet_destroy(packet);
    enet_host_flush(_host);
}

void EnetTransport::Close(Connection connection) {
    const auto line = std::ranges::find(_lines, connection, &Line::Id);
    if (line == _lines.end()) return;
    GiveUpAfter(line->Peer, LongestGoodbye);
    // An end that is blocked confirms nothing, so the disconnection can't wait until earlier packets are
    // confirmed. The blocked end learns of it when it continues.
    const bool isSilent = ENET_TIME_DIFFERENCE(enet_time_get(), line->Peer->lastReceiveTime) > LongestPause;
    (isSilent ? enet_peer_disconnect : enet_peer_disconnect_later)(line->Peer, Closed);
    enet_host_flush(_host);
    _lines.erase(line);
}

}  // namespace Orvanta
