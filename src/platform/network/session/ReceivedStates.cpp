#include "network/session/ReceivedStates.h"

#include "network/NetworkObject.h"
#include "network/state/Delta.h"

namespace Orvanta {

bool ReceivedStates::HasTick(int tick) const {
    return std::find(_baseTicks.begin(), _baseTicks.end(), tick) != _baseTicks.end();
}

void ReceivedStates::Add(NetworkId id, size_t wordCount, int sceneLoadNumber) {
    const bool isAdded = id && _objects.try_emplace(id, Received{wordCount, sceneLoadNumber}).second;
    if (!isAdded) throw MalformedPacket("an object without an id, or with one that is in use");
    _totalWords += wordCount;
    if (_objects.size() > MaxObjects || _totalWords > MaxWords)
        throw MalformedPacket("too many objects, or too large ones");
}

void ReceivedStates::Erase(NetworkId id) {
    const auto found = _objects.find(id);
    if (found == _objects.end()) return;
    _totalWords -= found->second.wordCount;
    _objects.erase(found);
}

ReceivedStates::Received* ReceivedStates::Find(NetworkId id) {
    const auto found = _objects.find(id);
    return found == _objects.end() ? nullptr : &found->second;
}

std::span<const uint32_t> ReceivedStates::Newest(NetworkId id) {
    const Received* received = Find(id);
    if (!received || !received->history.Newest()) return {};
    return {received->history.Newest(), received->wordCount};
}

void ReceivedStates::Read(ByteReader& from, int tick, int baseTick) {
    ReadChangedStates(from, tick, baseTick);
    for (auto& [id, received] : _objects) {
        const bool isInPacket = received.lastPacketTick == tick;
        if (!isInPacket) RestoreBaseState(received, tick, baseTick);
        received.history.RemoveBefore(baseTick);
    }
    AddBaseTick(tick, baseTick);
}

// Each state in the packet is preceded by a number. If its lowest bit is set, the state is a delta from
// zeros, otherwise from the object's base state. The other bits are the difference between the object's id
// and the previous one.
void ReceivedStates::ReadChangedStates(ByteReader& from, int tick, int baseTick) {
    constexpr uint64_t endOfStates = 0;
    NetworkId id;
    for (;;) {
        const uint64_t number = from.ReadVarint();
        if (number == endOfStates) return;
        const bool isFromZeros = number & 1;
        id.Raw += uint32_t(number >> 1);
        Received* received = Find(id);
        if (!received) throw MalformedPacket("state of an unknown object");
        ReadState(from, *received, isFromZeros, tick, baseTick);
    }
}

// Adds the tick of a received packet, so that later packets can be based on it. Removes the ticks before the
// current base tick, since the authority never uses them again.
void ReceivedStates::AddBaseTick(int tick, int currentBaseTick) {
    std::erase_if(_baseTicks, [&](int earlierTick) { return earlierTick < currentBaseTick; });
    // _baseTicks is only full if none of this client's confirmations has reached the authority for a while.
    // The authority may then still base packets on the tick that is removed here. This client ignores such
    // packets, until the authority receives a confirmation and uses a newer base tick.
    if (_baseTicks.size() == MaxBaseTicks) _baseTicks.erase(_baseTicks.begin());
    _baseTicks.push_back(tick);
}

void ReceivedStates::ReadState(
    ByteReader& from, Received& received, bool isFromZeros, int tick, int baseTick) {
    if (received.lastPacketTick == tick) throw MalformedPacket("two states of one object");
    _buffer.assign(received.wordCount, 0);
    if (!isFromZeros) {
        const uint32_t* baseState = received.history.At(baseTick);
        if (!baseState) throw MalformedPacket("delta without a base state");
        std::copy_n(baseState, received.wordCount, _buffer.begin());
    }
    ReadDelta(from, _buffer);
    received.history.Add(tick, _buffer);
    received.lastPacketTick = tick;
}

// Called for an object whose state isn't in a packet. This means that the state is the same as at the
// packet's base tick. If the client has received a different state since then, stores the base state again as
// the newest one.
void ReceivedStates::RestoreBaseState(Received& received, int tick, int baseTick) {
    const uint32_t* baseState = received.history.At(baseTick);
    const bool isUnchanged = received.history.NewestTick() <= baseTick;
    if (!baseState || isUnchanged) return;
    _buffer.assign(baseState, baseState + received.wordCount);
    received.history.Add(tick, _buffer);
}

void ReceivedStates::ReadFinalState(NetworkId id, std::span<const uint8_t> state, int tick) {
    Received* received = Find(id);
    if (!received) return;
    if (received->isDespawned) throw MalformedPacket("an object is despawned twice");
    received->isDespawned = true;
    _buffer.assign(received->wordCount, 0);  // the final state is a delta from zeros
    ByteReader from(state);
    ReadDelta(from, _buffer);
    if (from.Remaining()) throw MalformedPacket("the final state of an object is too long");
    received->history.Add(tick, _buffer);
}

}  // namespace Orvanta
