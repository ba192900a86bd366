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
    const bool hasUnknownLoads = update.ConfirmedLoads > Scene.ClientLoads();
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
    SmallestInputLead = std::min(SmallestInputLead, update.LastInputTick - currentTick);
}

void RemoteClient::UpdateScene(const ClientUpdate& update) {
    // The client repeats its new loads until the authority has confirmed them, so some are known already.
    const size_t knownLoads = size_t(Scene.ClientLoads() - update.ConfirmedLoads);
    for (size_t i = knownLoads; i < update.NewLoads.size(); ++i) Scene.AddClientLoad(update.NewLoads[i]);
    // Updates can arrive out of order. An update that doesn't list all known loads is outdated, so it doesn't
    // say in which scene the client is now.
    const bool isOutdated = update.NewLoads.size() < knownLoads;
    const bool hasLeftScene = !update.IsInScene && !isOutdated;
    if (!hasLeftScene || !Scene.IsShared()) return;
    Scene.Leave();
    Events.RemoveSceneEvents();
}

}  // namespace Orvanta
