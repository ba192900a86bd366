#include "network/session/ReceivedStates.h"

#include "network/NetworkObject.h"
#include "network/state/Delta.h"

namespace Orvanta {

bool ReceivedStates::HasTick(int tick) const {
    return std::find(_ticks.begin(), _ticks.end(), tick) != _ticks.end();
}

void ReceivedStates::Add(NetworkId id, size_t words, int handOver) {
    if (!id || !_objects.try_emplace(id, Received{words, handOver}).second)
        throw MalformedPacket("an object comes twice");
    _wordsOfAll += words;
    if (_objects.size() > MostObjects || _wordsOfAll > MostWords) throw MalformedPacket("too many objects");
}

void ReceivedStates::Erase(NetworkId id) {
    const auto found = _objects.find(id);
    if (found == _objects.end()) return;
    _wordsOfAll -= found->second.words;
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
    while (const uint64_t code = from.ReadSmall()) {
        id.Raw += uint32_t(code >> 1);
        const bool fromNothing = code & 1;
        Received* received = Find(id);
        if (!received || received->listed == tick) throw MalformedPacket("state of an unknown object");
        const uint32_t* before = fromNothing ? nullptr : received->history.At(base);
        if (!before && !fromNothing) throw MalformedPacket("state without a base");
        if (before)
            _words.assign(before, before + received->words);
        else
            _words.assign(received->words, 0);
        ReadDelta(from, _words);
        received->history.Add(tick, _words);
        received->listed = tick;
    }
    for (auto& [other, received] : _objects) {
        // An object that the packet doesn't contain has the same state as in the base, whatever it had in
        // between.
        const uint32_t* before = received.history.At(base);
        if (received.listed != tick && received.history.NewestTick() > base && before) {
            _words.assign(before, before + received.words);
            received.history.Add(tick, _words);
        }
        received.history.ForgetBefore(base);
    }
    std::erase_if(_ticks, [&](int old) { return old < base; });
    // If the authority gets no confirmations for a while, its packets are based on a tick that is forgotten
    // here, and are ignored until it gets one.
    if (_ticks.size() == MostTicks) _ticks.erase(_ticks.begin());
    _ticks.push_back(tick);
}

void ReceivedStates::ReadLast(NetworkId id, std::span<const uint8_t> state, int tick) {
    Received* received = Find(id);
    if (!received) return;
    if (std::exchange(received->ended, true)) throw MalformedPacket("an object goes twice");
    _words.assign(received->words, 0);
    ByteReader from(state);
    ReadDelta(from, _words);
    if (from.Left()) throw MalformedPacket("an object's last state is too long");
    received->history.Add(tick, _words);
}

}  // namespace Orvanta
