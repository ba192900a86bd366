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

void RemoteClient::Hear(ClientUpdate& update, int now, const InputFormat& format) {
    constexpr size_t mostHandOvers = 10'000, longestName = 200;
    if (update.KnownHandOvers > Gate.HandOvers() ||
        size_t(update.KnownHandOvers) + update.HandOvers.size() > mostHandOvers ||
        std::any_of(update.HandOvers.begin(), update.HandOvers.end(),
            [](const std::string& scene) { return scene.size() > longestName; }))
        throw MalformedPacket("hand-overs that can't be");
    CallsLately = std::max(0, CallsLately - (now - LastHeard));
    LastHeard = now;
    HasSpoken = true;
    if (update.State > Base) Trip.Confirmed(update.State);
    HasState(update.State);

    int tick = update.Tick - int(update.Inputs.size());
    for (NetworkInput& input : update.Inputs) {
        if (++tick <= NewestInput) continue;
        if (input.Given && !format.IsSane(input)) input.Given = false;
        Inputs.Keep(tick, input);
    }
    if (update.Tick > NewestInput) {
        NewestInput = update.Tick;
        InputLead = std::min(InputLead, update.Tick - now);
    }

    // Updates can arrive out of order. Only one that includes all known hand-overs tells where the client is
    // now.
    const size_t known = size_t(Gate.HandOvers() - update.KnownHandOvers);
    for (size_t i = known; i < update.HandOvers.size(); ++i) Gate.HandedOver(update.HandOvers[i]);
    if (!update.InScene && update.HandOvers.size() >= known && Gate.Open()) {
        Gate.Left();
        Log.LeaveScene();
    }
}

}  // namespace Orvanta
