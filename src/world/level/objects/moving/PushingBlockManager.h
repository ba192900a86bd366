#pragma once

#include <map>

#include "core/GameInstance.h"
#include "network/NetworkBehaviour.h"
#include "network/ReplicatedDictionary.h"

namespace Orvanta {

class PushingBlock;

// Replicates the positions of the level's pushing blocks. Clients simulate the blocks too, because their own
// runner would otherwise collide with past positions of the blocks. Each state from the authority corrects
// the simulation.
class PushingBlockManager final : public NetworkBehaviour {
public:
    static inline PerGameInstance<Ref<PushingBlockManager>> Instance;

    void Register(int number, PushingBlock& block);
    // Called on the authority. Returns false if the list of moved blocks is full. The block must then stay
    // where it was.
    bool SetPosition(int number, Vector3 position);
    // Called on the authority when a block is back at its start, because only moved blocks have a replicated
    // position.
    void RemovePosition(int number) { _positions.Remove(number); }

private:
    void OnCreated() override { *Instance = this; }
    void RestoreState() override;

    ReplicatedDictionary<int, MilliVector2, 255> _positions{this, "_positions"};  // of the moved blocks
    std::map<int, Ref<PushingBlock>> _pushingBlocks;
};

}  // namespace Orvanta
