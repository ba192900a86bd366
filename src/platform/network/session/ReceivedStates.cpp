#include "network/session/ReceivedStates.h"

#include "network/NetworkObject.h"
#include "network/state/Delta.h"

namespace Orvanta {

bool ReceivedStates::HasTick(int tick) const {
    return std::find(_baseTicks.begin(), _baseTicks.end(), tick) != _baseTicks.end();
}

void ReceivedStates::Add(NetworkId id, size_t words, int clientLoad) {
    const bool isAdded = id && _objects.try_emplace(id, Received{words, clientLoad}).second;
    if (!isAdded) throw MalformedPacket("an object without an id, or with one that is in use");
    _totalWords += words;
    if (_objects.size() > MaxObjects || _totalWords > MaxWords)
        throw MalformedPacket("too many objects, or too large ones");
}

void ReceivedStates::Erase(NetworkId id) {
    const auto found = _objects.find(id);
    if (found == _objects.end()) return;
    _totalWords -= found->second.words;
    _objects.erase(found);
}

ReceivedStates::Received* ReceivedStates::Find(NetworkId id) {
    const auto found = _objects.find(id);
    return found == _objects.end() ? nullptr : &found->second;
}

std::span<const uint32_t> ReceivedStates::Newest(NetworkId id) {
    const Received* received = Find(id);
    if (!received || !received->history.Newest()) return {};
    return {received->history.Newest(), received->words};
}

void ReceivedStates::Read(ByteReader& from, int tick, int baseTick) {
    // Each state begins with a number: the difference between the object's id and the previous one, and in
    // the lowest bit whether the delta is from zeros instead of the object's base state.
    constexpr uint64_t endOfStates = 0;
    NetworkId id;
    for (uint64_t number = from.ReadVarint(); number != endOfStates; number = from.ReadVarint()) {
        id.Raw += uint32_t(number >> 1);
        const bool isFromZeros = number & 1;
        Received* received = Find(id);
        if (!received) throw MalformedPacket("state of an unknown object");
        ReadState(from, *received, isFromZeros, tick, baseTick);
    }
    for (auto& [otherId, received] : _objects) {
        const bool isInPacket = received.lastPacketTick == tick;
        if (!isInPacket) RestoreBaseState(received, tick, baseTick);
        received.history.RemoveBefore(baseTick);
    }
    AddBaseTick(tick, baseTick);
}

// The authority only sends packets that are based on the current base tick or a later one, so earlier ones
// are removed.
void ReceivedStates::AddBaseTick(int tick, int currentBaseTick) {
    std::erase_if(_baseTicks, [&](int earlierTick) { return earlierTick < currentBaseTick; });
    // If the authority gets no confirmations for a while, its packets are based on a tick that is removed
    // here. They are ignored until the authority gets a confirmation.
    if (_baseTicks.size() == MaxBaseTicks) _baseTicks.erase(_baseTicks.begin());
    _baseTicks.push_back(tick);
}

void ReceivedStates::ReadState(
    ByteReader& from, Received& received, bool isFromZeros, int tick, int baseTick) {
    if (received.lastPacketTick == tick) throw MalformedPacket("two states of one object");
    _buffer.assign(received.words, 0);
    if (!isFromZeros) {
        const uint32_t* baseState = received.history.At(baseTick);
        if (!baseState) throw MalformedPacket("delta without a base state");
        std::copy_n(baseState, received.words, _buffer.begin());
    }
    ReadDelta(from, _buffer);
    received.history.Add(tick, _buffer);
    received.lastPacketTick = tick;
}

// Called for an object that a packet doesn't contain. The object has the same state as at the packet's base
// tick, even if its state was different in between.
void ReceivedStates::RestoreBaseState(Received& received, int tick, int baseTick) {
    const uint32_t* baseState = received.history.At(baseTick);
    const bool isUnchanged = received.history.NewestTick() <= baseTick;
    if (!baseState || isUnchanged) return;
    _buffer.assign(baseState, baseState + received.words);
    received.history.Add(tick, _buffer);
}

void ReceivedStates::ReadFinalState(NetworkId id, std::span<const uint8_t> state, int tick) {
    Received* received = Find(id);
    if (!received) return;
    if (received->isDespawned) throw MalformedPacket("an object is despawned twice");
    received->isDespawned = true;
    _buffer.assign(received->words, 0);
    ByteReader from(state);
    ReadDelta(from, _buffer);
    if (from.Remaining()) throw MalformedPacket("the final state of an object is too long");
    received->history.Add(tick, _buffer);
}

}  // namespace Orvanta
