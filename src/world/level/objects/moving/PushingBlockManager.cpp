#include "level/objects/moving/PushingBlockManager.h"

#include "level/objects/moving/PushingBlock.h"
#include "network/NetworkRunner.h"

namespace Orvanta {

REGISTER_COMPONENT(PushingBlockManager)

void PushingBlockManager::Register(int number, PushingBlock& block) {
    _pushingBlocks[number] = &block;
}

bool PushingBlockManager::Share(int number, Vector3 place) {
    if (!_places.Contains(number) && _places.Size() == _places.Capacity()) return false;
    _places.Set(number, place.xy());
    return true;
}

void PushingBlockManager::RestoreState() {
    for (const auto& [number, block] : _pushingBlocks) {
        if (!block || !block->Enabled()) continue;
        const auto place = _places.Find(number);
        block->Correct(Runner().Tick(), place ? Vector3(*place) : block->StartPosition());
    }
}

}  // namespace Orvanta
