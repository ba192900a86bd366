#include "match/GameModeManager.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "collision/Collider.h"
#include "core/Random.h"
#include "data/constants/GamePlayConsts.h"
#include "interfaces/Screens.h"
#include "level/editor/UserLevelEditorEvent.h"
#include "level/format/UserLevelData.h"
#include "level/objects/SavePointManager.h"
#include "level/spawner/OVSpawnPoint.h"
#include "match/GameManager.h"
#include "match/NetPause.h"
#include "match/camera/CameraManager.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "match/ranking/CheckPoint.h"
#include "match/ranking/CheckPointManager.h"
#include "match/zone/DeadZoneEvent.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "scenes/GameSceneManager.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

void GameModeManager::SetLevelMode(const UserLevelData& level) {
    _modeType = level.ModeType;
    if (_modeType == Goal) _startPlaceShift = size_t(RulesRandom().Int(0, 4));
    if (_modeType != Main || !level.DeadZoneOn) DeadZoneEvent::Trigger(DeadZoneEvent::E::Off);
    // The editor presets a shared camera for battle runs, but runners get too far apart for one there.
    const bool isShared = level.CameraMode == CameraMode::Share && _modeType != Main;
    if (CameraManager* camera = CameraManager::Instance->Get())
        isShared ? camera->SetShareCamera() : camera->SetPersonalCamera();
    const bool isAlone = PlayerManager::ActivePlayerCount() < 2;
    const bool hasClock = _modeType == CrownChaser || (_modeType == TimeAttack && isAlone);
    if (!hasClock) RoundTimerUIEvent::Trigger(RoundTimerUIEvent::E::Off);
}

// -------------------------------------------------------------------------------------- spawn points

namespace {

constexpr size_t PlacesAtSpawnPoint = 4;

// Returns a player's starting place for the next round. All start at the spawn point nearest to the last
// winner, those with the worst rank in front.
GameObject* StartPlaceForNextRound(const GameObject& spawnPointPool, PlayerRef playerRef, int rank) {
    const std::vector<Participant*> players = PlayerManager::ActivePlayers();
    if (players.empty()) return nullptr;
    const GameManager* match = GameManager::Instance->Get();
    const Participant* winner = match ? PlayerManager::Get(match->RoundWinningPlayer()) : nullptr;
    const Vector3 winnerPosition = (winner ? winner : players.front())->LastPosition;
    const auto squaredDistance = [&](const GameObject* spawnPoint) {
        return (spawnPoint->Position() - winnerPosition).LengthSquared();
    };
    const GameObject* nearest = *std::ranges::min_element(spawnPointPool.Children(), {}, squaredDistance);
    // Dead runners aren't ranked any more, so several can have died with the same rank. The play order then
    // decides, so that each gets a different place.
    const auto rankAndOrder = [](PlayerRef player, int lastRank) {
        return std::pair(lastRank, PlayerManager::GetPlayOrder(player));
    };
    const auto isBehindPlayer = [&](const Participant* other) {
        return rankAndOrder(other->GetPlayerRef(), other->LastRank) > rankAndOrder(playerRef, rank);
    };
    const auto playersBehind = size_t(std::ranges::count_if(players, isBehindPlayer));
    return nearest->Get<OVSpawnPoint>()->ChildPoints.at(playersBehind % PlacesAtSpawnPoint).Get();
}

}  // namespace

GameObject* GameModeManager::GetSpawnPoint(PlayerRef playerRef, int rank, GameObject* spawnPointPool,
    GameObject* startingPoint, GameObject* defaultSpawnPoint) const {
    const Participant* player = PlayerManager::Get(playerRef);
    const size_t order = size_t(PlayerManager::GetPlayOrder(playerRef));
    const bool hasPoints = spawnPointPool && !spawnPointPool->Children().empty();
    if (CostsLives(_modeType)) {
        if (rank == 0)
            return startingPoint ? startingPoint->Children().at(order % PlacesAtSpawnPoint)
                                 : defaultSpawnPoint;
        GameObject* place = hasPoints ? StartPlaceForNextRound(*spawnPointPool, playerRef, rank) : nullptr;
        return place ? place : defaultSpawnPoint;
    }
    if (!hasPoints) return spawnPointPool ? spawnPointPool : defaultSpawnPoint;
    const std::vector<GameObject*>& points = spawnPointPool->Children();
    // In a crown chase, each player starts at a different spawn point.
    if (!HasGoal(_modeType)) return points[order % points.size()]->Children().front();
    const bool usesSavePoints = player && !player->IsBot() && !player->IsHardReset;
    GameObject* savePoint = usesSavePoints ? SavePointManager::GetActivatedSavePoint(playerRef) : nullptr;
    if (savePoint) return savePoint;
    // A race starts at the first spawn point, the practice round before it at the last one.
    const GameObject* start = GameManager::IsTraining() ? points.back() : points.front();
    const std::vector<GameObject*>& places = start->Children();
    // In a time attack, all start at the same place.
    return places[_modeType == Goal ? (order + _startPlaceShift) % places.size() : 0];
}

// ---------------------------------------------------------------------------------- from start to end

void GameModeManager::SpawnCrown() {
    const CheckPointManager* ranking = CheckPointManager::Instance->Get();
    if (ranking && !ranking->CheckPoints().empty())
        NetworkRunner::Current()->Spawn("templates/level/crown", ranking->CheckPoints().front()->Center());
}

void GameModeManager::InGameSceneReady() const {
    if (_modeType == CrownChaser) SpawnCrown();
    if (IGamePhaseManager* phases = OV::GamePhaseManager->Get())
        phases->ChangeState(_modeType == CrownChaser ? GamePhase::Introduction : GamePhase::Countdown);
}

void GameModeManager::StartRunningPhase() const {
    if (_modeType == TimeAttack) {
        RoundTimerUIEvent::Trigger(RoundTimerUIEvent::E::StartIncreaseTimer);
        Screens->Open("RestartUI", {});
    } else if (_modeType == CrownChaser) {
        RoundTimerUIEvent::Trigger(RoundTimerUIEvent::E::On, DataManager::GamePlay->CrownchaserRoundTime);
    }
}

void GameModeManager::OnPlayerDead(PlayerRef playerRef) const {
    Participant* player = PlayerManager::Get(playerRef);
    if (!player || !CostsLives(_modeType)) return;
    player->Life = std::max(0, player->Life - 1);
    player->DeathTime = player->Runner().Tick();
}

void GameModeManager::ProcessHeroSpawn(PlayerRef player) const {
    const bool isChase = _modeType == CrownChaser;
    if (_modeType != Goal)
        RacePositionPlayerUIEvent::Trigger(
            isChase ? RacePositionPlayerUIEvent::E::Score : RacePositionPlayerUIEvent::E::Spawn, player);
    // This collider lets runners take the crown from each other.
    if (const OVHeroController* agent = AgentManager::Get(player))
        if (auto* crownCollider = agent->Object().GetInChildren<BoxCollider>(Inactive::Include))
            crownCollider->SetEnabled(isChase);
}

void GameModeManager::EndMatch(PlayerRef winner) const {
    if (GameSceneManager::IsEditorScene()) {  // a test play starts again instead
        NetResume();
        SavePointManager::Clear();
        return UserLevelEditorEvent::Trigger(UserLevelEditorEvent::E::Finish);
    }
    // In the test room, the runner respawns at the start instead.
    const bool isInTestRoom = GameSceneManager::CurrentSceneType() == SceneType::TEST_ROOM;
    if (isInTestRoom && !GameManager::Room().MapName.Empty()) {
        NetResume();
        SavePointManager::Clear();
        if (OVHeroController* agent = AgentManager::Get(winner)) agent->KillForRestart(/*isHardReset=*/true);
        return;
    }
    IGamePhaseManager* phases = OV::GamePhaseManager->Get();
    GameManager* match = GameManager::Instance->Get();
    if (!phases || !match || !match->HasStateAuthority()) return;
    if (match->RoundWinningPlayer() != winner || !winner) match->SetRoundWinningPlayer(winner);
    phases->ChangeState(winner ? GamePhase::POTG : GamePhase::GameResult);
}

void GameModeManager::EndMatchByScore() const {
    for (const InactivePlayer& ranked : PlayerManager::RankOrderedPlayers(_modeType)) {
        Participant* winner = PlayerManager::Get(ranked.PlayerRef);
        if (!winner) continue;  // the player has left
        const OVHeroController* runner = AgentManager::Get(ranked.PlayerRef);
        if (runner && runner->OvCrown()) winner->Score += DataManager::GamePlay->CrownchaserCrownBonusScore;
        return EndMatch(ranked.PlayerRef);
    }
    EndMatch({});
}

}  // namespace Orvanta
