#pragma once

#include <map>

#include "core/GameInstance.h"
#include "network/NetworkBehaviour.h"
#include "network/ReplicatedDictionary.h"

namespace Orvanta {

class PushingBlock;

// Where the authority has the pushing blocks of the level. All peers push them themselves, or a client's own runner would run
// into where they were a while ago; each state that comes puts them right.
class PushingBlockManager final : public NetworkBehaviour {
public:
    static inline const PerGame<Ref<PushingBlockManager>> Instance;

    void Register(int number, PushingBlock& block);
    // On the authority. False if so many have moved that this one has to stay.
    bool Share(int number, Vector3 place);
    void Forget(int number) { _places.Remove(number); }

private:
    void OnCreated() override { *Instance = this; }
    void RestoreState() override;

    ReplicatedDictionary<int, MilliVector2, 255> _places{this, "_places"};  // of those that have left theirs
    std::map<int, Ref<PushingBlock>> _pushingBlocks;
};

}  // namespace Orvanta
