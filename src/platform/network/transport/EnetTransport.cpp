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

// Unreliable packets have a channel of their own. Otherwise they would have to wait while lost reliable
// packets are sent again.
constexpr size_t Channels = 2;
constexpr enet_uint8 ChannelOf(Delivery delivery) {
    return delivery == Delivery::Reliable ? 0 : 1;
}

// These times are in milliseconds. ConnectionTimeout must be longer than any level takes to load, because a
// peer confirms no packets while it loads a level.
constexpr enet_uint32 ConnectionTimeout = 25'000;
constexpr enet_uint32 DisconnectTimeout = 3'000;  // for a connection that is being closed
constexpr enet_uint32 SilentAfter = 2'000;        // a peer that is silent for longer has probably paused

// There can be many more connections than players in a session, since some connections are refused, are being
// closed or send nothing. Several players, such as those of a household, may share one address.
constexpr size_t MaxConnections = 256, MaxConnectionsPerAddress = 8;

// How long the caller's loop over Receive may poll the network, so that a flood of packets can't block the
// frame.
constexpr std::chrono::milliseconds MaxPollTime{5};

// Why a connection was closed: the value that ENet sends to the peer at the other end.
constexpr enet_uint32 Closed = 0, SenderHasLeft = 1;

void SetTimeout(ENetPeer* peer, enet_uint32 milliseconds) {
    constexpr enet_uint32 defaultLimit = 0;
    enet_peer_timeout(peer, defaultLimit, milliseconds, milliseconds);
}

// ENet's throttle drops unreliable packets on slow connections, but a race always needs the newest state.
void DisableThrottle(ENetPeer* peer) {
    constexpr enet_uint32 deceleration = 0;
    enet_peer_throttle_configure(
        peer, ENET_PEER_PACKET_THROTTLE_INTERVAL, ENET_PEER_PACKET_THROTTLE_SCALE, deceleration);
}

ENetHost* CreateHost(const ENetAddress* address, size_t maxConnections) {
    constexpr enet_uint32 unlimitedBandwidth = 0;
    static const bool isInitialized = enet_initialize() == 0;
    ENetHost* host = nullptr;
    if (isInitialized)
        host = enet_host_create(address, maxConnections, Channels, unlimitedBandwidth, unlimitedBandwidth);
    if (!host) {
        const bool hasFixedPort = address && address->port != ENET_PORT_ANY;
        throw std::runtime_error(
            "Can't open a UDP socket: there is no network" +
            (hasFixedPort ? ", or port " + std::to_string(address->port) + " is taken" : std::string()));
    }
    // Limits the memory, in bytes, that other peers can make this program allocate.
    host->maximumPacketSize = 1 << 20;
    host->maximumWaitingData = 4 << 20;
    return host;
}

// Limits how long ENet waits for the confirmation of a packet before it sends the packet again. ENet doubles
// this delay each time. The first delay depends on the measured round trip, which is very long after one of
// the two programs has paused, for example to load a level. Without a limit, two lost packets in a row would
// then disconnect a player.
void LimitResendDelay(ENetHost& host) {
    constexpr enet_uint32 maxDelay = 2'000;
    for (ENetPeer& peer : std::span(host.peers, host.peerCount)) {
        ENetList& unconfirmed = peer.sentReliableCommands;
        for (auto* node = enet_list_begin(&unconfirmed); node != enet_list_end(&unconfirmed);
             node = enet_list_next(node)) {
            auto* command = reinterpret_cast<ENetOutgoingCommand*>(node);  // which begins with its list node
            command->roundTripTimeout = std::min(command->roundTripTimeout, maxDelay);
        }
        const enet_uint32 latestResend = host.serviceTime + maxDelay;
        // ENet doesn't look for packets to send again before nextTimeout, so limit this time too.
        if (ENET_TIME_GREATER(peer.nextTimeout, latestResend)) peer.nextTimeout = latestResend;
    }
}

}  // namespace

std::unique_ptr<EnetTransport> EnetTransport::Listen(uint16_t port, const std::string& address) {
    ENetAddress local{ENET_HOST_ANY, port};
    if (!address.empty() && enet_address_set_host_ip(&local, address.c_str()) != 0)
        throw std::invalid_argument("'" + address + "' isn't an IPv4 address like 127.0.0.1");
    std::unique_ptr<EnetTransport> transport(new EnetTransport(CreateHost(&local, MaxConnections)));
    transport->_host->duplicatePeers = MaxConnectionsPerAddress;
    RequireAddressProof(*transport->_host);
    return transport;
}

std::unique_ptr<EnetTransport> EnetTransport::Connect(const std::string& address, uint16_t port) {
    ENetAddress listener{ENET_HOST_ANY, port};
    if (enet_address_set_host_ip(&listener, address == "localhost" ? "127.0.0.1" : address.c_str()) != 0)
        throw std::invalid_argument("'" + address + "' isn't an IPv4 address like 192.168.0.7");

    std::unique_ptr<EnetTransport> transport(new EnetTransport(CreateHost(nullptr, 1)));
    // From now on, the socket only receives packets from the listener. It also reports an error if no program
    // listens at that address.
    enet_socket_connect(transport->_host->socket, &listener);
    transport->_connections.push_back(
        {++transport->_lastId, ConnectWithAddressProof(*transport->_host, listener)});
    return transport;
}

EnetTransport::EnetTransport(ENetHost* host) : _host(host), _maxConnections(host->peerCount) {}

EnetTransport::~EnetTransport() {
    for (size_t i = 0; i < _host->peerCount; ++i) enet_peer_disconnect_now(&_host->peers[i], SenderHasLeft);
    enet_host_destroy(_host);
}

uint16_t EnetTransport::Port() const {
    ENetAddress local{};
    enet_socket_get_address(_host->socket, &local);
    return local.port;
}

std::vector<EnetTransport::Connection>::iterator EnetTransport::Find(ConnectionId id) {
    return std::ranges::find(_connections, id, &Connection::Id);
}

std::vector<EnetTransport::Connection>::iterator EnetTransport::Find(const ENetPeer* peer) {
    return std::ranges::find(_connections, peer, &Connection::Peer);
}

// Limits the peers over which ENet iterates several times a frame: to those in use, and some free ones for
// new connections.
void EnetTransport::SkipUnusedPeers() {
    size_t used = _host->peerCount;
    while (used > 0 && _host->peers[used - 1].state == ENET_PEER_STATE_DISCONNECTED) --used;
    _host->peerCount = std::min(used + MaxConnectionsPerAddress, _maxConnections);
}

bool EnetTransport::NextEvent(ENetEvent& event) {
    const bool wasQueued = enet_host_check_events(_host, &event) > 0;
    return wasQueued || Poll(event);
}

bool EnetTransport::Poll(ENetEvent& event) {
    constexpr enet_uint32 dontWait = 0;
    SkipUnusedPeers();
    // The caller repeats Receive, which calls this function, until there is no event. All these calls share
    // one deadline, which is reset below when there are no more events.
    if (!_pollDeadline) _pollDeadline = std::chrono::steady_clock::now() + MaxPollTime;
    while (std::chrono::steady_clock::now() < *_pollDeadline) {
        const enet_uint32 previousPacketCount = _host->totalReceivedPackets;
        errno = 0;
        const int result = enet_host_service(_host, &event, dontWait);
        const bool hasEvent = result > 0, hasFailed = result < 0;
        const bool isRefused = hasFailed && errno == ECONNREFUSED && !_connections.empty();
        LimitResendDelay(*_host);
        if (hasEvent) return true;
        if (isRefused) {
            EndRefusedConnection(event);
            return true;
        }
        // enet_host_service returns after a certain number of packets, and fails if a packet is too long. In
        // both cases, more packets may be waiting.
        const bool hasReceivedPackets = _host->totalReceivedPackets != previousPacketCount;
        const bool mayHaveMorePackets = hasReceivedPackets || hasFailed;
        if (!mayHaveMorePackets) break;
    }
    _pollDeadline.reset();
    return false;
}

// Called on a client when its socket reports that no program listens at the other end. Creates the event of a
// disconnection, which ENet itself would only report after a timeout.
void EnetTransport::EndRefusedConnection(ENetEvent& event) {
    ENetPeer* listener = _connections.front().Peer;
    event = {.type = ENET_EVENT_TYPE_DISCONNECT, .peer = listener, .data = SenderHasLeft};
    enet_peer_reset(listener);
}

void EnetTransport::SetUpConnection(ENetPeer& peer) {
    SetTimeout(&peer, ConnectionTimeout);
    DisableThrottle(&peer);
    const bool isListed = Find(&peer) != _connections.end();  // true on a client, since Connect has added it
    if (!isListed) _connections.push_back({++_lastId, &peer});
}

bool EnetTransport::Receive(TransportEvent& event) {
    ENetEvent enetEvent;
    while (NextEvent(enetEvent)) {
        if (enetEvent.type == ENET_EVENT_TYPE_CONNECT) SetUpConnection(*enetEvent.peer);
        const auto connection = Find(enetEvent.peer);
        // ENet can still report events of a connection that Close has already removed from _connections.
        const bool isClosed = connection == _connections.end();
        switch (enetEvent.type) {
            case ENET_EVENT_TYPE_CONNECT:
                event = {.Type = TransportEventType::Connected, .From = connection->Id};
                return true;
            case ENET_EVENT_TYPE_RECEIVE: {
                const std::unique_ptr<ENetPacket, decltype(&enet_packet_destroy)> packet(
                    enetEvent.packet, &enet_packet_destroy);
                if (isClosed) break;
                const std::span bytes(packet->data, packet->dataLength);
                event = {.Type = TransportEventType::Received,
                    .From = connection->Id,
                    .Bytes = {bytes.begin(), bytes.end()}};
                return true;
            }
            case ENET_EVENT_TYPE_DISCONNECT:
                if (isClosed) break;
                event = {.Type = TransportEventType::Disconnected,
                    .From = connection->Id,
                    .HasPeerLeft = enetEvent.data == SenderHasLeft};
                _connections.erase(connection);
                return true;
            case ENET_EVENT_TYPE_NONE:
                break;
        }
    }
    return false;
}

void EnetTransport::Send(ConnectionId to, std::span<const uint8_t> bytes, Delivery delivery) {
    if (bytes.size() > _host->maximumPacketSize)
        throw std::length_error(
            "a packet of " + std::to_string(bytes.size()) + " bytes is too large to send");
    const auto connection = Find(to);
    if (connection == _connections.end()) return;
    // Without the flag UNRELIABLE_FRAGMENT, ENet sends unreliable packets of more than one datagram reliably.
    const enet_uint32 flags =
        delivery == Delivery::Reliable ? ENET_PACKET_FLAG_RELIABLE : ENET_PACKET_FLAG_UNRELIABLE_FRAGMENT;
    ENetPacket* packet = enet_packet_create(bytes.data(), bytes.size(), flags);
    const bool isQueued = enet_peer_send(connection->Peer, ChannelOf(delivery), packet) == 0;
    if (!isQueued) enet_packet_destroy(packet);
    enet_host_flush(_host);
}

void EnetTransport::Close(ConnectionId id) {
    const auto connection = Find(id);
    if (connection == _connections.end()) return;
    ENetPeer* peer = connection->Peer;
    SetTimeout(peer, DisconnectTimeout);
    // enet_peer_disconnect_later first waits until the peer has confirmed all packets. A silent peer confirms
    // none, because its program has paused, for example to load a level. So disconnect it at once. The
    // program learns of this when it continues.
    const bool isSilent = ENET_TIME_DIFFERENCE(enet_time_get(), peer->lastReceiveTime) > SilentAfter;
    if (isSilent)
        enet_peer_disconnect(peer, Closed);
    else
        enet_peer_disconnect_later(peer, Closed);
    enet_host_flush(_host);
    _connections.erase(connection);
}

}  // namespace Orvanta
