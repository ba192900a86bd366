/*
 * Keeps the positions of moved blocks in a replicated dictionary keyed by block number, and on
 * each restore hands every enabled block its authoritative position to correct itself against.
 */
#include "level/objects/moving/PushingBlockManager.h"

#include "level/objects/moving/PushingBlock.h"
#include "network/NetworkRunner.h"

namespace Orvanta {

REGISTER_COMPONENT(PushingBlockManager)

void PushingBlockManager::Register(int number, PushingBlock& block) {
    _pushingBlocks[number] = &block;
}

bool PushingBlockManager::SetPosition(int number, Vector3 position) {
    const bool isFull = _positions.Size() == _positions.Capacity();
    // A full list refuses only new numbers, so blocks already in it can keep moving.
    if (isFull && !_positions.Contains(number)) return false;
    _positions.Set(number, position.xy());
    return true;
}

void PushingBlockManager::RestoreState() {
    for (const auto& [number, block] : _pushingBlocks) {
        if (!block || !block->Enabled()) continue;
        const auto position = _positions.Find(number);
        block->Correct(Runner().Tick(), position ? Vector3(*position) : block->StartPosition());
    }
}

}  // namespace Orvanta
