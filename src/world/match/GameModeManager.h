#pragma once

#include "data/modes/ModeType.h"
#include "foundations/Singleton.h"
#include "network/PlayerRef.h"

namespace Orvanta {

class GameObject;
struct UserLevelData;

// The rules that differ between the modes.
class GameModeManager final : public Singleton<GameModeManager> {
public:
    Orvanta::ModeType ModeType() const { return _modeType; }
    void SetModeType(Orvanta::ModeType mode) { _modeType = mode; }
    void SetLevelMode(const UserLevelData& level);

    // A place for a player's runner, by the rank in the last round; 0 before the first. The pool holds the level's
    // spawn points, and the race starts at one of them.
    GameObject* GetSpawnPoint(PlayerRef player, int rank, GameObject* spawnPointPool,
        GameObject* startingPoint, GameObject* defaultSpawnPoint) const;

    // --- how a match goes on, on every peer; only what the authority asks for happens
    void InGameSceneReady() const;   // everybody has loaded
    void StartRunningPhase() const;  // runners run
    // The one that all want lies where a race would have its first checkpoint.
    static void SpawnCrown();
    void OnPlayerDead(PlayerRef player) const;
    void ProcessHeroSpawn(PlayerRef player) const;

    // Nobody wins if nobody is left.
    void EndMatch(PlayerRef winner) const;
    // Whoever is ahead when the time is up.
    void EndMatchByScore() const;

private:
    using enum Orvanta::ModeType;

    Orvanta::ModeType _modeType = Orvanta::ModeType::Main;
    // In a race to a goal, where the one in front wins more often: a player among bots is always the first in the list.
    size_t _firstPlace = 0;
};

}  // namespace Orvanta
