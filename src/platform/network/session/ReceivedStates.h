#pragma once

#include <map>
#include <span>

#include "core/Ref.h"
#include "network/Bytes.h"
#include "network/PlayerRef.h"
#include "network/session/StateHistory.h"

namespace Orvanta {

class NetworkObject;

// What a client was told the objects look like, in full, whatever it has guessed since.
class ReceivedStates {
public:
    struct Received {
        size_t words;
        int handOver;        // the scene that it lies in, as this client counts them; 0 is the session
        int listed = 0;      // the last packet that said something about it
        bool ended = false;  // and will go with this packet
        StateHistory history;
        Ref<NetworkObject> object;  // none if it belongs to a scene that this client has left
    };

    bool HasTick(int tick) const;
    int NewestTick() const { return _ticks.empty() ? 0 : _ticks.back(); }

    void Add(NetworkId id, size_t words, int handOver);
    Received* Find(NetworkId id);
    std::span<const uint32_t> Newest(NetworkId id);
    void Erase(NetworkId id);
    std::map<NetworkId, Received>& All() { return _objects; }

    void Read(ByteReader& from, int tick, int base);
    // How an object that goes looked in the end.
    void ReadLast(NetworkId id, std::span<const uint8_t> state, int tick);

private:
    // What an authority can make its clients hold in memory. A full level has some thousand objects and ten times as
    // many words.
    static constexpr size_t MostObjects = 20'000, MostWords = 1 << 18;
    static constexpr size_t MostTicks = 60;  // fewer than a history keeps

    std::vector<int> _ticks;  // that may still be the base of a packet
    std::map<NetworkId, Received> _objects;
    size_t _wordsOfAll = 0;
    std::vector<uint32_t> _words;
};

}  // namespace Orvanta
