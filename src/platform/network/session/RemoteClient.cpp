#include "network/session/RemoteClient.h"

#include "core/Clock.h"

namespace Orvanta {

RoundTripTimer::Packet& RoundTripTimer::PacketOf(int tick) {
    return _packets[size_t(tick / TicksPerPacket) % _packets.size()];
}

void RoundTripTimer::PacketSent(int tick) {
    PacketOf(tick) = {tick, Time().SinceStart()};
}

void RoundTripTimer::PacketConfirmed(int tick) {
    constexpr double smoothing = 0.1;
    const Packet& packet = PacketOf(tick);
    if (packet.tick != tick) return;
    const double elapsed = Time().SinceStart() - packet.sentAt;
    const bool isFirst = _seconds == 0;
    _seconds = isFirst ? elapsed : _seconds + (elapsed - _seconds) * smoothing;
}

void RemoteClient::ApplyUpdate(ClientUpdate& update, int currentTick, const InputFormat& format) {
    CheckLoads(update);
    RecentCalls = std::max(0, RecentCalls - (currentTick - LastPacketTick));
    LastPacketTick = currentTick;
    HasSentUpdate = true;
    if (update.NewestStateTick > ConfirmedTick) RoundTrip.PacketConfirmed(update.NewestStateTick);
    ConfirmState(update.NewestStateTick);
    StoreInputs(update, currentTick, format);
    UpdateScene(update);
}

void RemoteClient::CheckLoads(const ClientUpdate& update) const {
    constexpr size_t maxLoads = 10'000, maxNameLength = 200;
    const bool hasLongName = std::any_of(update.NewLoads.begin(), update.NewLoads.end(),
        [](const std::string& sceneName) { return sceneName.size() > maxNameLength; });
    const bool hasUnknownLoads = update.ConfirmedLoads > Scene.ClientLoadCount();
    const bool hasTooManyLoads = size_t(update.ConfirmedLoads) + update.NewLoads.size() > maxLoads;
    if (hasLongName || hasUnknownLoads || hasTooManyLoads)
        throw MalformedPacket("invalid list of loaded scenes");
}

void RemoteClient::StoreInputs(ClientUpdate& update, int currentTick, const InputFormat& format) {
    int tick = update.LastInputTick - int(update.Inputs.size());
    for (NetworkInput& input : update.Inputs) {
        ++tick;
        const bool isKnown = tick <= NewestInputTick;  // updates repeat inputs, in case a packet is lost
        if (isKnown) continue;
        if (input.IsSet && !format.Validate(input)) input.IsSet = false;
        Inputs.Store(tick, input);
    }
    if (update.LastInputTick <= NewestInputTick) return;
    NewestInputTick = update.LastInputTick;
    const int inputLead = update.LastInputTick - currentTick;  // negative if the input is late
    SmallestInputLead = std::min(SmallestInputLead, inputLead);
}

void RemoteClient::UpdateScene(const ClientUpdate& update) {
    // The client lists its new loads in each update, until it knows that the authority has received them. So
    // the authority may know the first ones already.
    const size_t knownCount = size_t(Scene.ClientLoadCount() - update.ConfirmedLoads);
    for (size_t i = knownCount; i < update.NewLoads.size(); ++i) Scene.AddClientLoad(update.NewLoads[i]);
    // Updates can arrive out of order. If this one lacks loads that the authority knows already, it was sent
    // before another update that has arrived, and its IsInScene is outdated.
    const bool isOutdated = update.NewLoads.size() < knownCount;
    if (isOutdated) return;
    const bool hasLeftScene = !update.IsInScene;
    if (hasLeftScene && Scene.IsShared()) {
        Scene.Leave();
        Events.RemoveSceneEvents();
    }
}

}  // namespace Orvanta
