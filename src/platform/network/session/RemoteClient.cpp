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
    _seconds = _seconds == 0 ? elapsed : _seconds + (elapsed - _seconds) * smoothing;
}

void RemoteClient::ApplyUpdate(ClientUpdate& update, int currentTick, const InputFormat& format) {
    CheckLoads(update);
    RecentCalls = std::max(0, RecentCalls - (currentTick - LastPacketTick));
    LastPacketTick = currentTick;
    HasSentUpdate = true;
    if (update.State > ConfirmedTick) RoundTrip.PacketConfirmed(update.State);
    ConfirmState(update.State);
    StoreInputs(update, currentTick, format);
    UpdateScene(update);
}

void RemoteClient::CheckLoads(const ClientUpdate& update) const {
    constexpr size_t maxLoads = 10'000, maxNameLength = 200;
    const bool hasLongName = std::any_of(update.NewLoads.begin(), update.NewLoads.end(),
        [](const std::string& scene) { return scene.size() > maxNameLength; });
    if (hasLongName || update.ConfirmedLoads > Scene.ClientLoads() ||
        size_t(update.ConfirmedLoads) + update.NewLoads.size() > maxLoads)
        throw MalformedPacket("invalid list of loaded scenes");
}

void RemoteClient::StoreInputs(ClientUpdate& update, int currentTick, const InputFormat& format) {
    int tick = update.Tick - int(update.Inputs.size());
    for (NetworkInput& input : update.Inputs) {
        if (++tick <= NewestInput) continue;  // updates repeat inputs, in case a packet is lost
        if (input.IsSet && !format.Validate(input)) input.IsSet = false;
        Inputs.Store(tick, input);
    }
    if (update.Tick <= NewestInput) return;
    NewestInput = update.Tick;
    InputLead = std::min(InputLead, update.Tick - currentTick);
}

void RemoteClient::UpdateScene(const ClientUpdate& update) {
    const size_t knownLoads = size_t(Scene.ClientLoads() - update.ConfirmedLoads);
    for (size_t i = knownLoads; i < update.NewLoads.size(); ++i) Scene.AddClientLoad(update.NewLoads[i]);
    // Updates can arrive out of order. An update that doesn't list all known loads is outdated, so it doesn't
    // say in which scene the client is now.
    const bool isOutdated = update.NewLoads.size() < knownLoads;
    if (update.InScene || isOutdated || !Scene.AuthorityLoad()) return;
    Scene.Leave();
    Events.LeaveScene();
}

}  // namespace Orvanta
