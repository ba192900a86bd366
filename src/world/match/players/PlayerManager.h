#pragma once

#include <vector>

#include "data/modes/ModeType.h"
#include "match/players/InactivePlayer.h"
#include "match/players/Participant.h"

// The list of the session's participants on this peer. Participants add themselves when they are spawned.

namespace Orvanta::PlayerManager {

void AddPlayer(Participant& player);
void RemovePlayer(Participant& player);
void ResetPlayerManager();

// --- participants who are present, in the order in which they joined

Participant* Get(PlayerRef player);  // null if there is no such player, or if the player has left
Participant* Local();
std::vector<Participant*> ActivePlayers();
int ActivePlayerCount();
int GetAlivePlayerCount();           // the number of players with lives left
int GetPlayOrder(PlayerRef player);  // the index in ActivePlayers; 0 if the player isn't there

// --- all participants, also those who left during the match

std::vector<InactivePlayer> TotalPlayers();
std::vector<InactivePlayer> LifeOrderedPlayers();
std::vector<InactivePlayer> RankOrderedPlayers(ModeType mode);  // the winner first

}  // namespace Orvanta::PlayerManager
