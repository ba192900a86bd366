#include "server/ClientConnection.h"

#include <openssl/err.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <stdexcept>

#include "core/Text.h"

namespace Orvanta::Backend {

namespace {

constexpr size_t chunkSize = 16 * 1024;  // bytes
constexpr ClientQuota::Seconds handshakeCost{0.005};

// Called by OpenSSL for each TLS message. Ends the connection if the client sends a handshake message after
// the handshake, such as a key update. The game never does that, but an attacker could send such messages
// without end. A single call of SSL_read would process them all and block the thread.
void RejectHandshakeMessage(
    int isSentByServer, int, int kind, const void*, size_t, SSL* tls, void* hasRejectedMessage) {
    if (isSentByServer || kind != SSL3_RT_HANDSHAKE) return;
    *static_cast<bool*>(hasRejectedMessage) = true;
    SSL_set_shutdown(tls, SSL_RECEIVED_SHUTDOWN);
}

// Thrown if the client or gRPC has closed the connection.
struct Disconnected {};

}  // namespace

ClientConnection::ClientConnection(
    int socket, std::string address, ClientQuotas& quotas, ClientQuota::Reservation reservation, SSL_CTX& tls)
    : Address(std::move(address)),
      _socket(socket),
      _reservation(std::move(reservation)),
      _tls(SSL_new(&tls)),
      _filter(quotas, quotas.For(Address)) {
    SSL_set_fd(_tls, _socket);
    _filter.Quota().Charge(handshakeCost);
}

ClientConnection::~ClientConnection() {
    SSL_free(_tls);
    close(_socket);
    if (_grpcSocket >= 0) close(_grpcSocket);
}

ClientConnection::Next ClientConnection::Process() {
    ERR_clear_error();
    try {
        const bool isHandshakeComplete = _grpcSocket >= 0;  // UseGrpcSocket is called after the handshake
        if (!isHandshakeComplete) return ContinueTlsHandshake();
        const bool hasRelayedToClient = RelayToClient();
        const bool hasRelayedToGrpc = RelayToGrpc();
        if (_isClosedByGrpc) return Next::Close;
        if (hasRelayedToClient || hasRelayedToGrpc) return Next::Process;
        return _isThrottled ? Next::ProcessLater : Next::Wait;
    } catch (Disconnected) {
        return Next::Close;
    } catch (const std::exception& error) {
        _rejection = error.what();
        return Next::Close;
    }
}

ClientConnection::Next ClientConnection::ContinueTlsHandshake() {
    constexpr std::chrono::seconds timeout{10};
    if (ClientQuota::Clock::now() - _accepted > timeout)
        throw std::runtime_error("the TLS handshake takes too long");
    if (_filter.Quota().IsThrottled() || CheckTls(SSL_accept(_tls)) == 0) return Next::ProcessLater;
    SSL_set_msg_callback(_tls, &RejectHandshakeMessage);
    SSL_set_msg_callback_arg(_tls, &_hasRejectedHandshakeMessage);
    return Next::Connect;
}

// Checks what an OpenSSL function has returned. Returns the number of transferred bytes, or 0 if the caller
// must try again later. Throws if the connection has failed.
int ClientConnection::CheckTls(int result) {
    const bool hasSucceeded = result > 0;
    if (hasSucceeded) return result;
    const int error = SSL_get_error(_tls, result);
    const bool mustWait = error == SSL_ERROR_WANT_READ || error == SSL_ERROR_WANT_WRITE;
    if (mustWait) return 0;
    if (_hasRejectedHandshakeMessage)
        throw std::runtime_error("a TLS handshake message after the handshake, which the game never sends");
    const unsigned long details = ERR_peek_error();
    const bool isTlsError =
        error == SSL_ERROR_SSL && ERR_GET_REASON(details) != SSL_R_UNEXPECTED_EOF_WHILE_READING;
    if (!isTlsError) throw Disconnected();
    const char* const reason = ERR_reason_error_string(details);
    throw std::runtime_error(Format("TLS error: {0}", reason ? reason : "unknown"));
}

// Receives data for the client. Returns false if there is none yet. If gRPC has closed its connection, closes
// the client's TLS connection too and returns false.
bool ClientConnection::ReceiveFromGrpc() {
    constexpr int noFlags = 0;
    _toClient.resize(chunkSize);
    const ssize_t receivedSize = recv(_grpcSocket, _toClient.data(), _toClient.size(), noFlags);
    _toClient.resize(size_t(std::max<ssize_t>(receivedSize, 0)));
    const bool mustWait = receivedSize < 0 && errno == EAGAIN;
    if (mustWait) return false;
    const bool isClosed = receivedSize <= 0;
    if (isClosed) {
        SSL_shutdown(_tls);
        _isClosedByGrpc = true;
        return false;
    }
    _filter.TrackEndedCalls(_toClient);
    return true;
}

bool ClientConnection::RelayToClient() {
    if (_toClient.empty() && !ReceiveFromGrpc()) return false;
    const int sent = CheckTls(SSL_write(_tls, _toClient.data(), int(_toClient.size())));
    _toClient.erase(0, size_t(sent));
    return sent > 0;
}

// Returns whether any data was transferred. Reads more from the client only when gRPC has accepted all
// earlier data.
bool ClientConnection::RelayToGrpc() {
    _isThrottled = false;
    if (_toGrpc.empty()) {
        _isThrottled = _filter.Quota().IsThrottled();
        if (_isThrottled) return false;
        char chunk[chunkSize];
        const int size = CheckTls(SSL_read(_tls, chunk, sizeof chunk));
        if (size == 0) return false;
        _received.append(chunk, size_t(size));
        _toGrpc = _filter.CheckAndExtract(_received);
        if (_toGrpc.empty()) return true;  // the filter waits for the rest of a frame
    }
    const ssize_t sent = send(_grpcSocket, _toGrpc.data(), _toGrpc.size(), MSG_NOSIGNAL);
    if (sent < 0 && errno != EAGAIN) throw Disconnected();
    _toGrpc.erase(0, size_t(std::max<ssize_t>(sent, 0)));
    return sent > 0;
}

}  // namespace Orvanta::Backend
