#pragma once

#include "agents/npcs/BaseNpc.h"

// Registers the creatures of the level on this peer, and finds them by their PlayerRef.

namespace Orvanta::NpcManager {

void Register(PlayerRef player, BaseNpc& npc);
void Remove(PlayerRef player);
BaseNpc* GetNpc(PlayerRef player);  // null if there is none

}  // namespace Orvanta::NpcManager
