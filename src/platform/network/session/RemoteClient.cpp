#include "network/session/RemoteClient.h"

#include "core/Clock.h"

namespace Orvanta {

void RoundTrip::Sent(int tick) {
    _sent[size_t(tick / 2) % _sent.size()] = {tick, Time().SinceStart()};
}

void RoundTrip::Confirmed(int tick) {
    const Entry& entry = _sent[size_t(tick / 2) % _sent.size()];
    if (entry.tick != tick) return;
    const double taken = Time().SinceStart() - entry.at;
    _seconds = _seconds == 0 ? taken : _seconds + (taken - _seconds) * 0.1;
}

}  // namespace Orvanta
