#include "match/GameModeManager.h"

#include <algorithm>

#include "collision/Collider.h"
#include "level/format/UserLevelData.h"
#include "level/objects/SavePointManager.h"
#include "level/spawner/OVSpawnPoint.h"
#include "match/hud/HudEvents.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

using enum ModeType;

void GameModeManager::SetLevelMode(const UserLevelData& level) {
    _modeType = level.ModeType;
}

namespace {

// After a round they go on near its winner, the last one in front.
GameObject* NextRoundPoint(const GameObject& pool, int rank) {
    const std::vector<Participant*> players = PlayerManager::ActivePlayers();
    if (players.empty()) return nullptr;
    const Vector3 winner = players.front()->LastPosition;
    const auto away = [&](const GameObject* point) { return (point->Position() - winner).LengthSquared(); };
    const OVSpawnPoint* nearest = (*std::ranges::min_element(pool.Children(), {}, away))->Get<OVSpawnPoint>();
    return nearest->ChildPoints.at(size_t(std::max(0, (int(players.size()) - rank) % 4))).Get();
}

}  // namespace

GameObject* GameModeManager::GetSpawnPoint(PlayerRef playerRef, int rank, GameObject* spawnPointPool,
    GameObject* startingPoint, GameObject* defaultSpawnPoint) const {
    const std::vector<Participant*> players = PlayerManager::ActivePlayers();
    const Participant* player = PlayerManager::Get(playerRef);
    const size_t order = size_t(std::ranges::find(players, player) - players.begin()) % (players.size() + 1);
    const bool hasPoints = spawnPointPool && !spawnPointPool->Children().empty();
    switch (_modeType) {
        case Main:
        case FallingSky: {
            if (rank == 0) return startingPoint ? startingPoint->Children().at(order % 4) : defaultSpawnPoint;
            GameObject* next = hasPoints ? NextRoundPoint(*spawnPointPool, rank) : nullptr;
            return next ? next : defaultSpawnPoint;
        }
        case TimeAttack: {
            if (!hasPoints) return spawnPointPool ? spawnPointPool : defaultSpawnPoint;
            const bool mayGoOn = player && !player->IsBot() && !player->IsHardReset;
            GameObject* saved = mayGoOn ? SavePointManager::GetActivatedSavePoint(playerRef) : nullptr;
            return saved ? saved : spawnPointPool->Children().front()->Children().front();
        }
        case CrownChaser: {
            if (!hasPoints) return spawnPointPool;
            const std::vector<GameObject*>& points = spawnPointPool->Children();
            return points[order % points.size()]->Children().front();
        }
        default:
            return nullptr;
    }
}

void GameModeManager::OnPlayerDead(PlayerRef playerRef) const {
    Participant* player = PlayerManager::Get(playerRef);
    if (player && (_modeType == Main || _modeType == FallingSky))
        player->Life = std::max(0, player->Life - 1);
}

void GameModeManager::ProcessHeroSpawn(PlayerRef player) const {
    const bool isChase = _modeType == CrownChaser;
    if (isChase || _modeType == Main || _modeType == TimeAttack || _modeType == FallingSky)
        RacePositionPlayerUIEvent::Trigger(
            isChase ? RacePositionPlayerUIEvent::E::Score : RacePositionPlayerUIEvent::E::Spawn, player);
    // By which he takes the crown.
    if (const OVHeroController* agent = AgentManager::Get(player))
        if (auto* touch = agent->Object().GetInChildren<BoxCollider>(true)) touch->SetEnabled(isChase);
}

}  // namespace Orvanta
