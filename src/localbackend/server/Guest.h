#pragma once

#include <openssl/ssl.h>

#include <memory>
#include <string>

#include "server/Frames.h"
#include "server/Visitors.h"

namespace Orvanta::Backend {

// One connection, from a client to gRPC. What it says is deciphered here, and passed on as fast as its machine may speak.
class Guest {
public:
    const std::string From;  // "192.168.0.7"

    Guest(int line, std::string from, Visitors& all, Visitor::Share share, SSL_CTX& tls);
    ~Guest();
    Guest(const Guest&) = delete;

    enum class Wish { Nothing, Turn, TurnLater, ToComeIn, ToLeave };
    // Moves a little in both directions. What it wants then; for nothing, until something happens on one of its lines.
    Wish TakeTurn();
    void ComeIn(int inside) { _inside = inside; }  // the way on to gRPC

private:
    Wish Greet();
    bool Speak();
    bool Hear();
    int After(int result);  // of TLS: what has been moved; 0 if that has to wait

    const int _line;
    const Visitor::Share _share;
    const Visitor::Clock::time_point _came = Visitor::Clock::now();
    SSL* const _tls;
    int _inside = -1;
    Frames _frames;
    std::string _heard, _toInside, _toClient;
    bool _isHeld = false;  // there may be more to hear, but not yet
    bool _isLeaving = false;
};

}  // namespace Orvanta::Backend
