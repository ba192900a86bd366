#include "network/transport/Handshake.h"

#include <openssl/hmac.h>
#include <openssl/rand.h>

#include <array>
#include <cstring>
#include <stdexcept>

namespace Orvanta {

namespace {

constexpr enet_uint32 ConnectTimeout = 10'000;  // in milliseconds

// ENet calls an ENetInterceptCallback for each datagram that it receives. The result tells ENet what to do
// with the datagram.
constexpr int HandleDatagram = 0, IgnoreDatagram = 1;

using Proof = enet_uint32;

const auto& Secret() {
    static const auto secret = [] {
        std::array<unsigned char, 32> bytes;
        if (RAND_bytes(bytes.data(), int(bytes.size())) != 1)
            throw std::runtime_error("Can't generate random numbers");
        return bytes;
    }();
    return secret;
}

Proof ProofOf(const ENetAddress& address) {
    const std::array<enet_uint32, 2> sender{address.host, address.port};
    std::array<unsigned char, EVP_MAX_MD_SIZE> hash{};
    HMAC(EVP_sha256(), Secret().data(), int(Secret().size()),
        reinterpret_cast<const unsigned char*>(sender.data()), sizeof sender, hash.data(), nullptr);
    Proof proof;
    std::memcpy(&proof, hash.data(), sizeof proof);
    return proof;
}

// On a listener: ignores connect requests without an address proof, and sends the proof to their source
// address. Only the real owner of this address can then repeat the request with the proof.
int ENET_CALLBACK CheckAddressProof(ENetHost* host, ENetEvent*) {
    const enet_uint8* datagram = host->receivedData;
    const size_t length = host->receivedDataLength;
    if (length < sizeof(Proof)) return IgnoreDatagram;  // all datagrams of ENet are longer
    // Datagrams that belong to a connection aren't checked. All others have the maximum peer id.
    constexpr int peerIdMask = ENET_PROTOCOL_MAXIMUM_PEER_ID;
    const int peerId = (datagram[0] << 8 | datagram[1]) & peerIdMask;
    const bool isInConnection = peerId != ENET_PROTOCOL_MAXIMUM_PEER_ID;
    if (isInConnection) return HandleDatagram;

    // Outside of a connection, only connect requests are valid. Such a request ends with a number that the
    // client has chosen. This number must be the proof.
    Proof proof = ProofOf(host->receivedAddress);
    const bool hasProof = std::memcmp(datagram + length - sizeof proof, &proof, sizeof proof) == 0;
    if (hasProof) return HandleDatagram;
    const ENetBuffer response{&proof, sizeof proof};
    enet_socket_send(host->socket, &host->receivedAddress, &response, 1);
    return IgnoreDatagram;
}

ENetPeer* Connect(ENetHost& client, const ENetAddress& listener, Proof proof) {
    // ENet will convert this number to network byte order. Convert it the other way first, so that the proof
    // is sent unchanged.
    const enet_uint32 connectData = ENET_NET_TO_HOST_32(proof);
    ENetPeer* peer = enet_host_connect(&client, &listener, client.channelLimit, connectData);
    constexpr enet_uint32 defaultLimit = 0;
    enet_peer_timeout(peer, defaultLimit, ConnectTimeout, ConnectTimeout);
    return peer;
}

bool HasReceivedProof(const ENetHost& client) {
    return client.receivedDataLength == sizeof(Proof);  // all datagrams of ENet are longer
}

// On a client that has already sent the proof: ignores further copies of the proof from the listener. On a
// slow connection, the client sends its first request several times, and the listener responds each time.
int ENET_CALLBACK IgnoreRepeatedProof(ENetHost* host, ENetEvent*) {
    return HasReceivedProof(*host) ? IgnoreDatagram : HandleDatagram;
}

// On a client: repeats the connect request with the proof that the listener has sent.
int ENET_CALLBACK RequestWithProof(ENetHost* host, ENetEvent*) {
    if (!HasReceivedProof(*host)) return HandleDatagram;
    Proof proof;
    std::memcpy(&proof, host->receivedData, sizeof proof);
    ENetPeer* peer = host->peers;
    if (peer->state != ENET_PEER_STATE_CONNECTING) return IgnoreDatagram;
    // ENet can't change a request that it has sent, so cancel the connection and begin a new one.
    const ENetAddress listener = peer->address;
    enet_peer_reset(peer);
    Connect(*host, listener, proof);
    host->intercept = &IgnoreRepeatedProof;  // instead of this function
    return IgnoreDatagram;
}

}  // namespace

void RequireAddressProof(ENetHost& listener) {
    Secret();  // generate it now, because ENet can't handle an exception in its callbacks
    listener.intercept = &CheckAddressProof;
}

ENetPeer* ConnectWithAddressProof(ENetHost& client, const ENetAddress& listener) {
    client.intercept = &RequestWithProof;
    constexpr Proof none = 0;
    return Connect(client, listener, none);
}

}  // namespace Orvanta
