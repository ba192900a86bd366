#pragma once

#include <vector>

#include "data/modes/ModeType.h"
#include "foundations/Singleton.h"
#include "network/PlayerRef.h"

namespace Orvanta {

class GameObject;
struct UserLevelData;

// Implements the rules that differ between game modes, such as the starting places and the end of a match.
class GameModeManager final : public Singleton<GameModeManager> {
public:
    Orvanta::ModeType ModeType() const { return _modeType; }
    void SetModeType(Orvanta::ModeType mode) { _modeType = mode; }
    void SetLevelMode(const UserLevelData& level);  // called when a level is loaded

    // Returns the place where a player's runner spawns. `rank` is the player's rank in the last round, 0
    // before the first one. `spawnPointPool` contains the level's spawn points, and `startingPoint` is the
    // one where the match starts. In a level without spawn points, the runners of battle runs spawn at
    // `defaultSpawnPoint`. Those of other modes spawn in the middle of the map, which is the position of the
    // pool, or at `defaultSpawnPoint` if the pool is null.
    GameObject* GetSpawnPoint(PlayerRef player, int rank, GameObject* spawnPointPool,
        GameObject* startingPoint, GameObject* defaultSpawnPoint) const;

    // --- the course of a match. Every peer calls these functions, but only the authority changes the match.
    void InGameSceneReady() const;  // called when all peers have loaded the level
    void StartRunningPhase() const;
    static void SpawnCrown();  // at the first checkpoint
    void OnPlayerDead(PlayerRef player) const;
    void ProcessHeroSpawn(PlayerRef player) const;  // called when the player's runner has spawned

    // Ends the match and shows the winner. `winner` is null if nobody has won.
    void EndMatch(PlayerRef winner) const;
    // Ends the match. The winner is the first player of the ranking who hasn't left.
    void EndMatchByRanking() const;

private:
    using enum Orvanta::ModeType;

    GameObject* StartPlaceInGoalRace(PlayerRef player, const std::vector<GameObject*>& spawnPoints) const;

    Orvanta::ModeType _modeType = Orvanta::ModeType::Main;
    // The starting places in Goal mode are shifted by this random number. Without the shift, a player who
    // races with bots would always start in front, which is an advantage.
    size_t _startPlaceShift = 0;
};

}  // namespace Orvanta
