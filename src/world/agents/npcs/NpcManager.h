#pragma once

#include "agents/npcs/BaseNpc.h"

// The creatures of the level, on this peer, by the numbers that they share with players.

namespace Orvanta::NpcManager {

void Register(PlayerRef player, BaseNpc& npc);
void Remove(PlayerRef player);
BaseNpc* GetNpc(PlayerRef player);  // none if there is none

}  // namespace Orvanta::NpcManager
