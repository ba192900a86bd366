#include "match/players/PlayerManager.h"

#include <algorithm>
#include <optional>
#include <tuple>

#include "core/Peer.h"
#include "foundations/DebugPrint.h"
#include "match/hud/HudEvents.h"
#include "network/NetworkObject.h"
#include "scenes/GameSceneManager.h"

namespace Orvanta::PlayerManager {

namespace {

struct Entry {
    PlayerRef player;
    Participant* active = nullptr;
    std::optional<InactivePlayer> left;
};
// In the order in which they came, on all peers: equals stand in it. Who takes the seat of one who has left is the last.
const PerPeer<std::vector<Entry>> _totalPlayers;

Entry* Find(PlayerRef player) {
    const auto found = std::ranges::find(*_totalPlayers, player, &Entry::player);
    return found == _totalPlayers->end() ? nullptr : &*found;
}

bool IsInMatch() {
    const SceneType scene = GameSceneManager::NextSceneType();
    return GameSceneManager::IsGameScene(scene) && scene != SceneType::GAME_LOBBY;
}

}  // namespace

void AddPlayer(Participant& player) {
    const PlayerRef ref = player.GetPlayerRef();
    DebugPrint::Log("PlayerManager", "Player Added {0}", ref);
    std::erase_if(*_totalPlayers, [ref](const Entry& entry) { return entry.player == ref; });
    _totalPlayers->push_back({ref, &player, {}});
}

void RemovePlayer(Participant& player) {
    const PlayerRef ref = player.GetPlayerRef();
    Entry* known = Find(ref);
    if (!known || known->active != &player) return;
    DebugPrint::Log("PlayerManager", "Player Removed {0}", ref.Id());
    known->active = nullptr;
    if (!IsInMatch()) return TobBarUIEvent::Trigger(TobBarUIEvent::E::UpdatePlayer);
    known->left = InactivePlayer::Of(player);
    RacePositionPlayerUIEvent::Trigger(RacePositionPlayerUIEvent::E::Leave, ref);
}

void ResetPlayerManager() {
    DebugPrint::Log("PlayerManager", "Clearing Player Manager");
    _totalPlayers->clear();
}

Participant* Get(PlayerRef wanted) {
    const Entry* known = wanted ? Find(wanted) : nullptr;
    return known ? known->active : nullptr;
}

Participant* Local() {
    for (const Entry& entry : *_totalPlayers)
        if (entry.active && entry.active->IsValid() && entry.active->HasInputAuthority()) return entry.active;
    return nullptr;
}

std::vector<Participant*> ActivePlayers() {
    std::vector<Participant*> active;
    for (const Entry& entry : *_totalPlayers)
        if (entry.active) active.push_back(entry.active);
    return active;
}

int ActivePlayerCount() {
    return int(std::ranges::count_if(*_totalPlayers, &Entry::active));
}

int GetAlivePlayerCount() {
    return int(std::ranges::count_if(
        *_totalPlayers, [](const Entry& entry) { return entry.active && entry.active->Life > 0; }));
}

int GetPlayOrder(PlayerRef player) {
    const std::vector<Participant*> active = ActivePlayers();
    const auto found = std::ranges::find(active, player, &Participant::GetPlayerRef);
    return found == active.end() ? 0 : int(found - active.begin());
}

std::vector<InactivePlayer> TotalPlayers() {
    std::vector<InactivePlayer> all;
    for (const Entry& entry : *_totalPlayers)
        if (entry.active || entry.left)
            all.push_back(entry.active ? InactivePlayer::Of(*entry.active) : *entry.left);
    return all;
}

// Most lives first; among equals those who live, then the latest death.
std::vector<InactivePlayer> LifeOrderedPlayers() {
    std::vector<InactivePlayer> all = TotalPlayers();
    std::ranges::stable_sort(all, [](const InactivePlayer& a, const InactivePlayer& b) {
        if (a.Life != b.Life) return a.Life > b.Life;
        if (a.DeathTime == 0 || b.DeathTime == 0) return a.DeathTime == 0 && b.DeathTime != 0;
        return a.DeathTime > b.DeathTime;
    });
    return all;
}

std::vector<InactivePlayer> RankOrderedPlayers(ModeType mode) {
    if (CostsLives(mode)) return LifeOrderedPlayers();
    std::vector<InactivePlayer> all = TotalPlayers();
    if (mode == ModeType::CrownChaser) {
        std::ranges::stable_sort(all, std::ranges::greater(), &InactivePlayer::Score);
        return all;
    }
    // Those who weren't at the goal follow as they ran.
    const auto order = [](const InactivePlayer& one) {
        return std::tuple(-one.WinCount, one.LastRank == 0, one.LastRank);
    };
    std::ranges::stable_sort(all, {}, order);
    return all;
}

}  // namespace Orvanta::PlayerManager
