#include "network/session/ReceivedStates.h"

#include "network/NetworkObject.h"
#include "network/state/Delta.h"

namespace Orvanta {

bool ReceivedStates::HasTick(int tick) const {
    return std::find(_baseTicks.begin(), _baseTicks.end(), tick) != _baseTicks.end();
}

void ReceivedStates::Add(NetworkId id, size_t words, int clientLoad) {
    if (!id || !_objects.try_emplace(id, Received{words, clientLoad}).second)
        throw MalformedPacket("an object without an id, or with one that is in use");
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

void ReceivedStates::Read(ByteReader& from, int tick, int base) {
    NetworkId id;
    while (const uint64_t code = from.ReadVarint()) {
        id.Raw += uint32_t(code >> 1);
        const bool isFromZeros = code & 1;
        Received* received = Find(id);
        if (!received) throw MalformedPacket("state of an unknown object");
        ReadState(from, *received, isFromZeros, tick, base);
    }
    for (auto& [other, received] : _objects) {
        if (received.lastPacketTick != tick) RestoreUnlisted(received, tick, base);
        received.history.RemoveBefore(base);
    }
    std::erase_if(_baseTicks, [&](int old) { return old < base; });
    // If the authority gets no confirmations for a while, its packets are based on a tick that is removed
    // here. They are ignored until the authority gets a confirmation.
    if (_baseTicks.size() == MaxBaseTicks) _baseTicks.erase(_baseTicks.begin());
    _baseTicks.push_back(tick);
}

void ReceivedStates::ReadState(ByteReader& from, Received& received, bool isFromZeros, int tick, int base) {
    if (received.lastPacketTick == tick) throw MalformedPacket("two states of one object");
    _buffer.assign(received.words, 0);
    if (!isFromZeros) {
        const uint32_t* baseState = received.history.At(base);
        if (!baseState) throw MalformedPacket("delta without a base state");
        std::copy_n(baseState, received.words, _buffer.begin());
    }
    ReadDelta(from, _buffer);
    received.history.Add(tick, _buffer);
    received.lastPacketTick = tick;
}

// An object that a packet doesn't contain has the same state as at the tick `base`, even if its state was
// different in between.
void ReceivedStates::RestoreUnlisted(Received& received, int tick, int base) {
    const uint32_t* baseState = received.history.At(base);
    if (!baseState || received.history.NewestTick() <= base) return;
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
