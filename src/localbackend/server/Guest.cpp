/*
 * Carries bytes between a client's TLS line and gRPC's local socket, a little at a time and
 * without blocking. TakeTurn greets until ComeIn has given it the inner socket; after that Speak
 * moves gRPC's words out and Hear moves the client's in, by way of Frames. Each direction takes in
 * nothing new while it still holds something, so a slow receiver slows down its sender. Errors are
 * thrown and end in ToLeave.
 */
#include "server/Guest.h"

#include <openssl/err.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <stdexcept>

namespace Orvanta::Backend {

namespace {

constexpr size_t aTurn = 16 * 1024;  // bytes
constexpr Visitor::Seconds greetingWork{0.005};

// Once it has greeted, no game has anything to say about TLS itself. Who changes keys without end would never let go of reading.
void EndNegotiation(int isOwn, int, int kind, const void*, size_t, SSL* tls, void*) {
    // The next SSL_read then reports an end, and After throws.
    if (!isOwn && kind == SSL3_RT_HANDSHAKE) SSL_set_shutdown(tls, SSL_RECEIVED_SHUTDOWN);
}

}  // namespace

// _frames reads the member From, which is declared first; the parameter has been moved from.
Guest::Guest(int line, std::string from, Visitors& all, Visitor::Share share, SSL_CTX& tls)
    : From(std::move(from)),
      _line(line),
      _share(std::move(share)),
      _tls(SSL_new(&tls)),
      _frames(all, all.From(From)) {
    SSL_set_fd(_tls, _line);
    _frames.Speaker().Charge(greetingWork);
}

// SSL_set_fd doesn't make OpenSSL the owner of the line, so it is closed here.
Guest::~Guest() {
    SSL_free(_tls);
    close(_line);
    if (_inside >= 0) close(_inside);
}

Guest::Wish Guest::TakeTurn() {
    // SSL_get_error also looks at the thread's error queue. What another guest left there would
    // look like a failure of this one.
    ERR_clear_error();
    try {
        if (_inside < 0) return Greet();
        // Both always run, so that neither direction can starve the other.
        const bool hasSpoken = Speak(), hasHeard = Hear();
        if (_isLeaving) return Wish::ToLeave;
        if (hasSpoken || hasHeard) return Wish::Turn;
        return _isHeld ? Wish::TurnLater : Wish::Nothing;
    } catch (const std::exception&) {
        return Wish::ToLeave;  // it has broken off, or says what no game does
    }
}

Guest::Wish Guest::Greet() {
    constexpr std::chrono::seconds longest{10};
    if (Visitor::Clock::now() - _came > longest) return Wish::ToLeave;
    // TurnLater even for who stays silent, so that the ten seconds are checked without any event.
    if (_frames.Speaker().MustWait() || After(SSL_accept(_tls)) == 0) return Wish::TurnLater;
    SSL_set_msg_callback(_tls, &EndNegotiation);
    return Wish::ToComeIn;
}

int Guest::After(int result) {
    if (result > 0) return result;
    const int why = SSL_get_error(_tls, result);
    if (why != SSL_ERROR_WANT_READ && why != SSL_ERROR_WANT_WRITE) throw std::runtime_error("it has ended");
    return 0;
}

// To the client.
bool Guest::Speak() {
    if (_toClient.empty()) {
        _toClient.resize(aTurn);
        const ssize_t size = recv(_inside, _toClient.data(), _toClient.size(), 0);
        _toClient.resize(size_t(std::max<ssize_t>(size, 0)));
        if (size < 0 && errno == EAGAIN) return false;
        if (size <= 0) {
            SSL_shutdown(_tls);
            _isLeaving = true;
            return false;
        }
        // Once for what was received, not with each attempt to write it.
        _frames.NoteAnswer(_toClient);
    }
    // If TLS has to wait, nothing is erased: OpenSSL wants the same bytes at the next attempt.
    const int said = After(SSL_write(_tls, _toClient.data(), int(_toClient.size())));
    _toClient.erase(0, size_t(said));
    return said > 0;
}

// From the client. Nothing more is taken in before all of it has been passed on.
bool Guest::Hear() {
    _isHeld = _toInside.empty() && _frames.Speaker().MustWait();
    if (_isHeld) return false;
    if (_toInside.empty()) {
        char part[aTurn];
        const int size = After(SSL_read(_tls, part, sizeof part));
        if (size == 0) return false;
        _heard.append(part, size_t(size));
        _toInside = _frames.Take(_heard);
        // Something was read, though no whole head yet. There may be more, and epoll wouldn't tell
        // again.
        if (_toInside.empty()) return true;
    }
    const ssize_t said = send(_inside, _toInside.data(), _toInside.size(), MSG_NOSIGNAL);
    if (said < 0 && errno != EAGAIN) throw std::runtime_error("it has been sent away");
    _toInside.erase(0, size_t(std::max<ssize_t>(said, 0)));
    return said > 0;
}

}  // namespace Orvanta::Backend
