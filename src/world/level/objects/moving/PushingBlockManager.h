#pragma once

#include <map>

#include "core/GameInstance.h"
#include "network/NetworkBehaviour.h"
#include "network/ReplicatedDictionary.h"

namespace Orvanta {

class PushingBlock;

// Replicates the authority's positions of the level's pushing blocks. Clients simulate the blocks too,
// because their own runner would otherwise collide with past positions. Each received state corrects the
// simulation.
class PushingBlockManager final : public NetworkBehaviour {
public:
    static inline const PerGame<Ref<PushingBlockManager>> Instance;

    void Register(int number, PushingBlock& block);
    // Called on the authority. Returns false if the list of moved blocks is full, so that this block must
    // stay where it is.
    bool Share(int number, Vector3 place);
    void Forget(int number) { _places.Remove(number); }

private:
    void OnCreated() override { *Instance = this; }
    void RestoreState() override;

    ReplicatedDictionary<int, MilliVector2, 255> _places{this, "_places"};  // of the moved blocks
    std::map<int, Ref<PushingBlock>> _pushingBlocks;
};

}  // namespace Orvanta
