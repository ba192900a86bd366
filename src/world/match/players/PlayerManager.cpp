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
    std::optional<InactivePlayer> departed;  // set if the player has left during the match
};
// The participants, in the order in which they joined. The order is the same on all peers, so that a tie is
// ranked in the same way everywhere. If a new player gets the PlayerRef of a player who has left, the old
// entry is removed, and the new one is added at the end.
PerGameInstance<std::vector<Entry>> _totalPlayers;

Entry* Find(PlayerRef player) {
    const auto found = std::ranges::find(*_totalPlayers, player, &Entry::player);
    return found == _totalPlayers->end() ? nullptr : &*found;
}

bool IsInMatch() {
    const SceneType scene = GameSceneManager::NextOrCurrentSceneType();
    return GameSceneManager::IsGameScene(scene) && scene != SceneType::GAME_LOBBY;
}

// Returns a key that sorts by the most recent rank. Players who were never ranked come last.
std::pair<bool, int> LastRankKey(const InactivePlayer& player) {
    const bool wasNeverRanked = player.LastRank == 0;
    return {wasNeverRanked, player.LastRank};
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
    Entry* entry = Find(ref);
    if (!entry || entry->active != &player) return;
    DebugPrint::Log("PlayerManager", "Player Removed {0}", ref.Id());
    entry->active = nullptr;
    if (!IsInMatch()) return TobBarUIEvent::Trigger(TobBarUIEvent::E::UpdatePlayer);
    entry->departed = InactivePlayer::Of(player);
    RacePositionPlayerUIEvent::Trigger(RacePositionPlayerUIEvent::E::Leave, ref);
}

void ResetPlayerManager() {
    DebugPrint::Log("PlayerManager", "Clearing Player Manager");
    _totalPlayers->clear();
}

Participant* Get(PlayerRef player) {
    const Entry* entry = player ? Find(player) : nullptr;
    return entry ? entry->active : nullptr;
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
    for (const Entry& entry : *_totalPlayers) {
        if (entry.active)
            all.push_back(InactivePlayer::Of(*entry.active));
        else if (entry.departed)
            all.push_back(*entry.departed);
    }
    return all;
}

// Players with the most lives come first. Among players with the same number of lives, those whose runner is
// alive come first, then those who died last. Players who died in the same tick are sorted by their most
// recent rank.
std::vector<InactivePlayer> LifeOrderedPlayers() {
    std::vector<InactivePlayer> all = TotalPlayers();
    const auto sortKey = [](const InactivePlayer& player) {
        const bool isDead = player.DeathTime != 0;
        auto rankAmongDead = LastRankKey(player);
        if (!isDead) rankAmongDead = {};  // the same for all who are alive
        return std::tuple(-player.Life, isDead, -player.DeathTime, rankAmongDead);
    };
    std::ranges::stable_sort(all, {}, sortKey);
    return all;
}

// For a crown chase: players with the highest score come first, those who have left come last. Among players
// with the same score, the one who joined last comes first.
static std::vector<InactivePlayer> ScoreOrderedPlayers() {
    std::vector<InactivePlayer> all = TotalPlayers();
    std::ranges::reverse(all);
    const auto sortKey = [](const InactivePlayer& player) {
        const bool hasLeft = player.Life == 0;
        return std::pair(hasLeft, -player.Score);
    };
    std::ranges::stable_sort(all, {}, sortKey);
    return all;
}

// Players who reached the goal come first. The others follow by their most recent rank.
static std::vector<InactivePlayer> GoalOrderedPlayers() {
    std::vector<InactivePlayer> all = TotalPlayers();
    const auto sortKey = [](const InactivePlayer& player) {
        return std::pair(-player.WinCount, LastRankKey(player));
    };
    std::ranges::stable_sort(all, {}, sortKey);
    return all;
}

std::vector<InactivePlayer> RankOrderedPlayers(ModeType mode) {
    if (IsBattleRun(mode)) return LifeOrderedPlayers();
    return mode == ModeType::CrownChaser ? ScoreOrderedPlayers() : GoalOrderedPlayers();
}

}  // namespace Orvanta::PlayerManager
