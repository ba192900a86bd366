#include "level/objects/moving/PushingBlockManager.h"

#include "level/objects/moving/PushingBlock.h"
#include "network/NetworkRunner.h"
#include "network/prediction/MovingSolids.h"
#include "objects/GameObject.h"

namespace Orvanta {

REGISTER_COMPONENT(PushingBlockManager)

void PushingBlockManager::Register(int number, PushingBlock& block) {
    _pushingBlocks[number] = &block;
}

bool PushingBlockManager::Share(int number, Vector3 place) {
    if (!_places.Contains(number) && _places.Size() == _places.Capacity()) return false;
    _places.Set(number, place.xy());
    _sharedAt = Runner().Tick();
    return true;
}

void PushingBlockManager::Forget(int number) {
    if (_places.Remove(number)) _sharedAt = Runner().Tick();
}

void PushingBlockManager::OnSharedAt() {
    if (HasStateAuthority()) return;
    for (const auto& [number, block] : _pushingBlocks)
        if (block)
            Solids().Correct(block->Object(), _sharedAt,
                _places.Contains(number) ? Vector3(*_places.Find(number)) : block->StartPosition());
}

}  // namespace Orvanta
