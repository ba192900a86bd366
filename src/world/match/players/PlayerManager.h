#pragma once

#include <vector>

#include "data/modes/ModeType.h"
#include "match/players/InactivePlayer.h"
#include "match/players/Participant.h"

// Who takes part in the session, on this peer. Participants join when they are spawned.

namespace Orvanta::PlayerManager {

void AddPlayer(Participant& player);
void RemovePlayer(Participant& player);
void ResetPlayerManager();

// --- those who are here, in the order in which they came
Participant* Get(PlayerRef player);  // none for nobody and for who has left
Participant* Local();
std::vector<Participant*> ActivePlayers();
int ActivePlayerCount();
int GetAlivePlayerCount();           // with lives left
int GetPlayOrder(PlayerRef player);  // from 0, which a stranger also gets

// --- and those who have left in the middle of a match
std::vector<InactivePlayer> TotalPlayers();
std::vector<InactivePlayer> LifeOrderedPlayers();
std::vector<InactivePlayer> RankOrderedPlayers(ModeType mode);  // the winner first

}  // namespace Orvanta::PlayerManager
