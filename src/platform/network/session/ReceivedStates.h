#pragma once

#include <map>
#include <span>

#include "core/Ref.h"
#include "network/Bytes.h"
#include "network/PlayerRef.h"
#include "network/session/StateHistory.h"

namespace Orvanta {

class NetworkObject;

// The states that a client has received from the authority. They don't contain what the client itself has
// changed or predicted since.
class ReceivedStates {
public:
    // The states of one object.
    struct Received {
        size_t wordCount;          // the size of a state
        int sceneLoadNumber;       // the number of this client's load of the object's scene, or NoScene
        int lastPacketTick = 0;    // of the last packet that contained its state
        bool isDespawned = false;  // by the current packet
        StateHistory history;
        Ref<NetworkObject> object;  // null if it belongs to a scene that this client has left
    };

    bool HasTick(int tick) const;
    int NewestTick() const { return _baseTicks.empty() ? 0 : _baseTicks.back(); }

    void Add(NetworkId id, size_t wordCount, int sceneLoadNumber);
    Received* Find(NetworkId id);
    std::span<const uint32_t> Newest(NetworkId id);
    void Erase(NetworkId id);
    std::map<NetworkId, Received>& All() { return _objects; }

    // Reads the states of the packet that the authority sent in `tick`. They are deltas from the states of an
    // earlier packet, which was sent in `baseTick`.
    void Read(ByteReader& from, int tick, int baseTick);
    // Reads the final state of an object that is despawned.
    void ReadFinalState(NetworkId id, std::span<const uint8_t> state, int tick);

private:
    // Limits the memory that a hostile host can make its clients allocate. A full level has a few thousand
    // objects, with about ten words each.
    static constexpr size_t MaxObjects = 20'000, MaxWords = 1 << 18;
    static constexpr size_t MaxBaseTicks = 60;  // fewer than a StateHistory keeps

    void ReadChangedStates(ByteReader& from, int tick, int baseTick);
    void ReadState(ByteReader& from, Received& received, bool isFromZeros, int tick, int baseTick);
    void RestoreBaseState(Received& received, int tick, int baseTick);
    void AddBaseTick(int tick, int currentBaseTick);

    std::vector<int> _baseTicks;  // the ticks of received packets on which a packet can still be based
    std::map<NetworkId, Received> _objects;
    size_t _totalWords = 0;
    std::vector<uint32_t> _buffer;
};

}  // namespace Orvanta
