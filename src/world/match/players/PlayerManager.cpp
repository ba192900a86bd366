#include "match/players/PlayerManager.h"

#include <algorithm>
#include <optional>
#include <tuple>

#include "core/GameInstance.h"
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
// In the order in which the players joined. It is the same on all peers, so that they rank equal players in
// the same way. A player who gets the number of one who has left replaces that entry, but at the end.
const PerGame<std::vector<Entry>> _totalPlayers;

Entry* Find(PlayerRef player) {
    const auto found = std::ranges::find(*_totalPlayers, player, &Entry::player);
    return found == _totalPlayers->end() ? nullptr : &*found;
}

bool IsInMatch() {
    const SceneType scene = GameSceneManager::NextSceneType();
    return GameSceneManager::IsGameScene(scene) && scene != SceneType::GAME_LOBBY;
}

// Returns a key that sorts by the last rank. Players who were never ranked come last.
std::pair<bool, int> AsTheyRan(const InactivePlayer& one) {
    return {one.LastRank == 0, one.LastRank};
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

// The most lives come first. Players with the same number are sorted by whether they are alive, then by the
// latest death, and if they died in the same tick, by their last rank.
std::vector<InactivePlayer> LifeOrderedPlayers() {
    std::vector<InactivePlayer> all = TotalPlayers();
    const auto order = [](const InactivePlayer& one) {
        const bool isDead = one.DeathTime != 0;
        return std::tuple(-one.Life, isDead, -one.DeathTime, isDead ? AsTheyRan(one) : std::pair(false, 0));
    };
    std::ranges::stable_sort(all, {}, order);
    return all;
}

std::vector<InactivePlayer> RankOrderedPlayers(ModeType mode) {
    if (CostsLives(mode)) return LifeOrderedPlayers();
    std::vector<InactivePlayer> all = TotalPlayers();
    if (mode == ModeType::CrownChaser) {
        std::ranges::reverse(all);  // with equal scores, the player who joined last comes first
        // Players who have left have no lives and come last.
        std::ranges::stable_sort(
            all, {}, [](const InactivePlayer& one) { return std::pair(one.Life == 0, -one.Score); });
        return all;
    }
    // Players who reached the goal come first. The others follow by their last rank.
    const auto order = [](const InactivePlayer& one) { return std::pair(-one.WinCount, AsTheyRan(one)); };
    std::ranges::stable_sort(all, {}, order);
    return all;
}

}  // namespace Orvanta::PlayerManager
