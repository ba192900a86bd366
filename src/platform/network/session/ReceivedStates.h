#pragma once

#include <map>
#include <span>

#include "core/Ref.h"
#include "network/Bytes.h"
#include "network/PlayerRef.h"
#include "network/session/StateHistory.h"

namespace Orvanta {

class NetworkObject;

// The complete states that a client has received from the authority, without what the client has changed
// since.
class ReceivedStates {
public:
    struct Received {
        size_t words;
        // The number of this client's hand-over of the object's scene. 0 if the object belongs to the
        // session.
        int handOver;
        int listed = 0;      // the tick of the last packet that contained its state
        bool ended = false;  // the current packet despawns the object
        StateHistory history;
        Ref<NetworkObject> object;  // null if it belongs to a scene that this client has left
    };

    bool HasTick(int tick) const;
    int NewestTick() const { return _ticks.empty() ? 0 : _ticks.back(); }

    void Add(NetworkId id, size_t words, int handOver);
    Received* Find(NetworkId id);
    std::span<const uint32_t> Newest(NetworkId id);
    void Erase(NetworkId id);
    std::map<NetworkId, Received>& All() { return _objects; }

    void Read(ByteReader& from, int tick, int base);
    // Reads the last state of an object that is despawned.
    void ReadLast(NetworkId id, std::span<const uint8_t> state, int tick);

private:
    // Limits the memory that a hostile host can make its clients allocate. A full level has some thousand
    // objects and ten times as many words.
    static constexpr size_t MostObjects = 20'000, MostWords = 1 << 18;
    static constexpr size_t MostTicks = 60;  // fewer than a StateHistory keeps

    std::vector<int> _ticks;  // those that can still be the base of a packet
    std::map<NetworkId, Received> _objects;
    size_t _wordsOfAll = 0;
    std::vector<uint32_t> _words;
};

}  // namespace Orvanta
