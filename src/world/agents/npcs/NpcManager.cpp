/*
 * Maps a PlayerRef to one creature: registering the same PlayerRef again replaces the entry, and
 * removing one that isn't registered does nothing.
 */
#include "agents/npcs/NpcManager.h"

#include <map>

#include "core/GameInstance.h"

namespace Orvanta::NpcManager {

namespace {
PerGameInstance<std::map<PlayerRef, Ref<BaseNpc>>> _npcs;
}

void Register(PlayerRef player, BaseNpc& npc) {
    (*_npcs)[player] = &npc;
}

void Remove(PlayerRef player) {
    _npcs->erase(player);
}

BaseNpc* GetNpc(PlayerRef player) {
    const auto found = _npcs->find(player);
    return found == _npcs->end() ? nullptr : found->second.Get();
}

}  // namespace Orvanta::NpcManager
