#pragma once

#include <vector>

#include "match/players/IPlayer.h"

// Who takes part in the session, on this peer. Players join when they are spawned.

namespace Orvanta::PlayerManager {

void AddPlayer(IPlayer& player);
void RemovePlayer(IPlayer& player);
void ResetPlayerManager();

IPlayer* Get(PlayerRef player);  // none for nobody and for who has left
IPlayer* Local();
std::vector<IPlayer*> ActivePlayers();  // in the order in which they came
int ActivePlayerCount();

}  // namespace Orvanta::PlayerManager
