#pragma once

#include "agents/npcs/BaseNpc.h"

// The creatures of the level on this peer, by their PlayerRef.

namespace Orvanta::NpcManager {

void Register(PlayerRef player, BaseNpc& npc);
void Remove(PlayerRef player);
BaseNpc* GetNpc(PlayerRef player);  // null if there is none

}  // namespace Orvanta::NpcManager
