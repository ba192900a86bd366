/*
 * Takes in the updates that a client sends to the authority and times how long its confirmations
 * take. ApplyUpdate rejects a bad list of scene loads before it changes anything, then handles the
 * confirmed tick, the inputs and the scene. Updates can arrive late or repeat old data, so these
 * three only move forward.
 */
#include "network/session/RemoteClient.h"

#include <span>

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
    // The slot now holds another packet, so its sending time would give a wrong result.
    if (packet.tick != tick) return;
    const double elapsed = Time().SinceStart() - packet.sentAt;
    const bool isFirst = _seconds == 0;
    // While _seconds is 0, nothing has been measured. Later times count for a tenth: 0.1 s
    // followed by 0.2 s gives 0.11 s.
    _seconds = isFirst ? elapsed : _seconds + (elapsed - _seconds) * smoothing;
}

void RemoteClient::ApplyUpdate(ClientUpdate& update, int currentTick, const InputFormat& format) {
    CheckSceneLoads(update);
    RecentCalls = std::max(0, RecentCalls - (currentTick - LastPacketTick));
    LastPacketTick = currentTick;
    HasSentUpdate = true;
    // Must come before ConfirmState, which raises ConfirmedTick. A repeated confirmation is left
    // out, since it would measure more than one round trip.
    if (update.NewestStateTick > ConfirmedTick) RoundTrip.PacketConfirmed(update.NewestStateTick);
    ConfirmState(update.NewestStateTick);
    StoreInputs(update, currentTick, format);
    UpdateScene(update);
}

void RemoteClient::CheckSceneLoads(const ClientUpdate& update) const {
    constexpr size_t maxLoads = 10'000, maxNameLength = 200;
    const std::vector<std::string>& sceneNames = update.UnconfirmedSceneLoads;
    const bool hasLongName = std::any_of(sceneNames.begin(), sceneNames.end(),
        [](const std::string& sceneName) { return sceneName.size() > maxNameLength; });
    // UpdateScene relies on this check.
    const bool hasUnknownLoads = update.ConfirmedSceneLoadCount > SharedScene.LoadsReportedByClient();
    const bool hasTooManyLoads = size_t(update.ConfirmedSceneLoadCount) + sceneNames.size() > maxLoads;
    if (hasLongName || hasUnknownLoads || hasTooManyLoads)
        throw MalformedPacket("invalid list of loaded scenes");
}

void RemoteClient::StoreInputs(ClientUpdate& update, int currentTick, const InputFormat& format) {
    // With LastInputTick 12 and three inputs, this starts at 9, and the inputs belong to ticks 10,
    // 11 and 12.
    int tick = update.LastInputTick - int(update.Inputs.size());
    for (NetworkInput& input : update.Inputs) {
        ++tick;
        const bool isKnown = tick <= NewestInputTick;  // updates repeat inputs, in case a packet is lost
        if (isKnown) continue;
        // The entry is still stored, but InputHistory::At returns null for it.
        if (input.IsSet && !format.Validate(input)) input.IsSet = false;
        Inputs.Store(tick, input);
    }
    if (update.LastInputTick <= NewestInputTick) return;
    NewestInputTick = update.LastInputTick;
    const int inputEarliness = update.LastInputTick - currentTick;  // negative if the input is late
    SmallestInputEarliness = std::min(SmallestInputEarliness, inputEarliness);
}

void RemoteClient::UpdateScene(const ClientUpdate& update) {
    const int clientLoadCount = update.ConfirmedSceneLoadCount + int(update.UnconfirmedSceneLoads.size());
    // If 3 loads are known and the update has 2 confirmed and 2 unconfirmed ones, 2 + 2 - 3 = 1 is
    // new.
    const int newCount = clientLoadCount - SharedScene.LoadsReportedByClient();
    const bool isOutdated = newCount < 0;  // a later update has arrived first
    if (isOutdated) return;
    // The client repeats its scene loads until they are confirmed, so only the last ones are new.
    for (const std::string& sceneName : std::span(update.UnconfirmedSceneLoads).last(size_t(newCount)))
        SharedScene.AddClientLoad(sceneName);
    const bool hasLeftScene = !update.IsInScene;
    if (hasLeftScene && SharedScene.Exists()) {
        SharedScene.Leave();
        Events.RemoveSceneEvents();
    }
}

}  // namespace Orvanta
