#pragma once

#include <openssl/ssl.h>

#include <memory>
#include <string>

#include "server/ClientQuota.h"
#include "server/Http2Filter.h"

namespace Orvanta::Backend {

// Relays one client connection to gRPC: decrypts what the client sends, filters it, and reads no faster than
// the client's quota allows. All sockets are non-blocking.
class ClientConnection {
public:
    const std::string Address;  // "192.168.0.7"

    // Takes over the socket.
    ClientConnection(int socket, std::string address, ClientQuotas& quotas,
        ClientQuota::Reservation reservation, SSL_CTX& tls);
    ~ClientConnection();
    ClientConnection(const ClientConnection&) = delete;

    // What the caller of Process has to do next: wait for an event on one of the sockets, call Process again
    // (now, or later after a pause), call UseGrpcSocket, or close the connection.
    enum class Next { Wait, Process, ProcessLater, Connect, Close };
    // Continues the TLS handshake. After the handshake, transfers up to 16 KB in each direction.
    Next Process();
    // Returns why Process has rejected the client. Empty if it hasn't, for example if the client has closed
    // the connection itself.
    const std::string& Rejection() const { return _rejection; }
    void UseGrpcSocket(int socket) { _grpcSocket = socket; }  // takes over the socket

private:
    Next ContinueTlsHandshake();
    bool RelayToClient();    // returns whether any data was transferred
    bool RelayToGrpc();      // returns whether any data was transferred
    bool ReceiveFromGrpc();  // returns whether any data was received
    int CheckTls(int result);

    const int _socket;
    const ClientQuota::Reservation _reservation;
    const ClientQuota::Clock::time_point _accepted = ClientQuota::Clock::now();
    SSL* const _tls;
    int _grpcSocket = -1;
    Http2Filter _filter;
    std::string _received;           // decrypted, but not filtered yet
    std::string _toGrpc, _toClient;  // still to be sent
    bool _isThrottled = false;       // the client may have sent more, but its quota is used up
    bool _isClosedByGrpc = false;
    bool _hasRejectedHandshakeMessage = false;  // after the handshake, which isn't allowed
    std::string _rejection;
};

}  // namespace Orvanta::Backend
