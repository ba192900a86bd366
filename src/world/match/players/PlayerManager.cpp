#include "match/players/PlayerManager.h"

#include <algorithm>

#include "core/Log.h"
#include "core/Peer.h"
#include "network/NetworkObject.h"

namespace Orvanta::PlayerManager {

namespace {
const PerPeer<std::vector<IPlayer*>> _activePlayers;
}

void AddPlayer(IPlayer& player) {
    ConsoleLog(LogLevel::Info, "Player Added " + ToText(player.GetPlayerRef()));
    _activePlayers->push_back(&player);
}

void RemovePlayer(IPlayer& player) {
    if (std::erase(*_activePlayers, &player))
        ConsoleLog(LogLevel::Info, "Player Removed " + std::to_string(player.GetPlayerRef().Id()));
}

void ResetPlayerManager() {
    ConsoleLog(LogLevel::Info, "Clearing Player Manager");
    _activePlayers->clear();
}

IPlayer* Get(PlayerRef wanted) {
    if (!wanted) return nullptr;
    for (IPlayer* player : *_activePlayers)
        if (player->GetPlayerRef() == wanted) return player;
    return nullptr;
}

IPlayer* Local() {
    for (IPlayer* player : *_activePlayers)
        if (player->IsValid() && player->NetObject()->HasInputAuthority()) return player;
    return nullptr;
}

std::vector<IPlayer*> ActivePlayers() {
    return *_activePlayers;
}

int ActivePlayerCount() {
    return int(_activePlayers->size());
}

}  // namespace Orvanta::PlayerManager
