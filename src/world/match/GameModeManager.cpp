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

static constexpr size_t PlacesAtSpawnPoint = 4;

static void SetCameraMode(CameraMode mode) {
    CameraManager* camera = CameraManager::Instance->Get();
    if (!camera) return;
    if (mode == CameraMode::Share)
        camera->SetShareCamera();
    else
        camera->SetPersonalCamera();
}

// Applies the game mode of the level, and sets the camera mode that fits. Turns off the dead zone (see
// DeadZoneController) and the clock in levels that don't use them. In other levels, both start with the race.
void GameModeManager::SetLevelMode(const UserLevelData& level) {
    _modeType = level.ModeType;
    // In Goal mode, a player's index in ActivePlayers decides the starting place. Shift the places by a
    // random number, so that a player who races with bots doesn't always start in front.
    if (_modeType == Goal) _startPlaceShift = size_t(RulesRandom().Int(0, PlacesAtSpawnPoint));
    const bool hasDeadZone = _modeType == Main && level.DeadZoneOn;
    if (!hasDeadZone) DeadZoneEvent::Trigger(DeadZoneEvent::E::Off);
    // In the mode Main, the runners get too far apart for a shared camera, so the level's camera setting is
    // ignored.
    SetCameraMode(_modeType == Main ? CameraMode::Personal : level.CameraMode);
    const bool isSinglePlayer = PlayerManager::ActivePlayerCount() < 2;
    const bool showsClock = _modeType == CrownChaser || (_modeType == TimeAttack && isSinglePlayer);
    if (!showsClock) RoundTimerUIEvent::Trigger(RoundTimerUIEvent::E::Off);
}

// -------------------------------------------------------------------------------------- spawn points

namespace {

const GameObject& NearestSpawnPoint(const GameObject& spawnPointPool, Vector3 position) {
    const auto squaredDistance = [position](const GameObject* spawnPoint) {
        return (spawnPoint->Position() - position).LengthSquared();
    };
    return **std::ranges::min_element(spawnPointPool.Children(), {}, squaredDistance);
}

// Returns a player's starting place for the next round of a battle run. All players start at the spawn point
// that is nearest to the winner of the last round. The player with the worst rank gets the place in front.
GameObject* StartPlaceForNextRound(const GameObject& spawnPointPool, PlayerRef playerRef, int ownLastRank) {
    const std::vector<Participant*> players = PlayerManager::ActivePlayers();
    if (players.empty()) return nullptr;
    const GameManager* match = GameManager::Instance->Get();
    const Participant* winner = match ? PlayerManager::Get(match->RoundWinningPlayer()) : nullptr;
    if (!winner) winner = players.front();
    const GameObject& spawnPoint = NearestSpawnPoint(spawnPointPool, winner->LastPosition);
    const auto startsInFrontOfPlayer = [&](const Participant* other) {
        const bool hadSameRank = other->LastRank == ownLastRank;
        if (!hadSameRank) return other->LastRank > ownLastRank;  // the worst rank is the highest number
        // Dead runners keep their last rank, so several players can have the same one. The player who comes
        // later in the play order then starts in front, so that each player gets a different place.
        return PlayerManager::GetPlayOrder(other->GetPlayerRef()) > PlayerManager::GetPlayOrder(playerRef);
    };
    const auto playersInFront = size_t(std::ranges::count_if(players, startsInFrontOfPlayer));
    const size_t placeIndex = playersInFront % PlacesAtSpawnPoint;  // 0 is the place in front
    return spawnPoint.Get<OVSpawnPoint>()->ChildPoints.at(placeIndex).Get();
}

// Returns a player's starting place for any round of a battle run. Null if the level has none.
GameObject* StartPlaceInBattleRun(
    PlayerRef playerRef, int lastRank, const GameObject* spawnPointPool, const GameObject* startingPoint) {
    const bool isFirstRound = lastRank == 0;
    if (isFirstRound) {
        const size_t playOrder = size_t(PlayerManager::GetPlayOrder(playerRef));
        return startingPoint ? startingPoint->Children().at(playOrder % PlacesAtSpawnPoint) : nullptr;
    }
    const bool hasSpawnPoints = spawnPointPool && !spawnPointPool->Children().empty();
    return hasSpawnPoints ? StartPlaceForNextRound(*spawnPointPool, playerRef, lastRank) : nullptr;
}

// Returns a player's starting place in a crown chase, in which each player has a different spawn point.
GameObject* StartPlaceInCrownChase(PlayerRef playerRef, const std::vector<GameObject*>& spawnPoints) {
    const size_t playOrder = size_t(PlayerManager::GetPlayOrder(playerRef));
    return spawnPoints[playOrder % spawnPoints.size()]->Children().front();
}

// Returns the player's last save point, or null if the player's runner must start from the beginning.
GameObject* SavePointOf(PlayerRef playerRef) {
    const Participant* player = PlayerManager::Get(playerRef);
    if (!player || player->IsBot()) return nullptr;
    const bool mustStartFromBeginning = player->IsHardReset;
    return mustStartFromBeginning ? nullptr : SavePointManager::GetActivatedSavePoint(playerRef);
}

}  // namespace

// Returns a player's starting place in a race to the goal. This can be a save point.
GameObject* GameModeManager::StartPlaceInGoalRace(
    PlayerRef playerRef, const std::vector<GameObject*>& spawnPoints) const {
    if (GameObject* savePoint = SavePointOf(playerRef)) return savePoint;
    // A race starts at the first spawn point. The practice round before a new player's first race starts at
    // the last one.
    const GameObject* start = GameManager::IsTraining() ? spawnPoints.back() : spawnPoints.front();
    const std::vector<GameObject*>& places = start->Children();
    if (_modeType == TimeAttack) return places.front();  // all players start at the same place
    const size_t playOrder = size_t(PlayerManager::GetPlayOrder(playerRef));
    return places[(playOrder + _startPlaceShift) % places.size()];
}

GameObject* GameModeManager::GetSpawnPoint(PlayerRef playerRef, int rank, GameObject* spawnPointPool,
    GameObject* startingPoint, GameObject* defaultSpawnPoint) const {
    if (IsBattleRun(_modeType)) {
        GameObject* place = StartPlaceInBattleRun(playerRef, rank, spawnPointPool, startingPoint);
        return place ? place : defaultSpawnPoint;
    }
    if (!spawnPointPool) return defaultSpawnPoint;
    const std::vector<GameObject*>& spawnPoints = spawnPointPool->Children();
    if (spawnPoints.empty()) return spawnPointPool;  // the pool itself is in the middle of the map
    return HasGoal(_modeType) ? StartPlaceInGoalRace(playerRef, spawnPoints)
                              : StartPlaceInCrownChase(playerRef, spawnPoints);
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
    if (!player || !IsBattleRun(_modeType)) return;
    player->Life = std::max(0, player->Life - 1);
    player->DeathTime = player->Runner().Tick();
}

// Returns the collider with which this runner takes the crown from another runner by touch. It is the
// runner's only box collider.
static BoxCollider* CrownColliderOf(const OVHeroController& runner) {
    return runner.Object().GetInChildren<BoxCollider>(Inactive::Include);
}

// Shows in the bar at the top of the screen that the player is no longer out. In a crown chase, the bar then
// also shows the player's score.
static void ShowSpawnInBar(PlayerRef player, ModeType mode) {
    using BarEvent = RacePositionPlayerUIEvent;
    if (mode == ModeType::Goal) return;  // the runner's TobBarUIEvent has already updated the bar
    const bool showsScore = mode == ModeType::CrownChaser;
    BarEvent::Trigger(showsScore ? BarEvent::E::Score : BarEvent::E::Spawn, player);
}

// Updates the bar at the top of the screen, and lets the runner take the crown if this is a crown chase.
void GameModeManager::ProcessHeroSpawn(PlayerRef player) const {
    ShowSpawnInBar(player, _modeType);
    const bool isCrownChase = _modeType == CrownChaser;
    const OVHeroController* runner = AgentManager::Get(player);
    BoxCollider* crownCollider = runner ? CrownColliderOf(*runner) : nullptr;
    if (crownCollider) crownCollider->SetEnabled(isCrownChase);
}

// Returns true where players try out a map: in the level editor, and in a test room that has a map.
static bool IsMapTest() {
    const bool isInTestRoom = GameSceneManager::CurrentSceneType() == SceneType::TEST_ROOM;
    const bool hasMap = !GameManager::Room().MapName.Empty();
    return GameSceneManager::IsEditorScene() || (isInTestRoom && hasMap);
}

// Lets runners start again: all of them in the level editor, only the winner in the test room.
static void RestartMapTest(PlayerRef winner) {
    NetResume();
    SavePointManager::Clear();
    if (GameSceneManager::IsEditorScene()) {
        UserLevelEditorEvent::Trigger(UserLevelEditorEvent::E::Finish);  // handled by TestPlay
    } else if (OVHeroController* runner = AgentManager::Get(winner)) {
        runner->KillForRestart(/*isHardReset=*/true);
    }
}

void GameModeManager::EndMatch(PlayerRef winner) const {
    if (IsMapTest()) return RestartMapTest(winner);
    IGamePhaseManager* phases = OV::GamePhaseManager->Get();
    GameManager* match = GameManager::Instance->Get();
    if (!phases || !match || !match->HasStateAuthority()) return;
    // After a battle run, the winner may be set already. Setting it again would count the win twice.
    if (match->RoundWinningPlayer() != winner) match->SetRoundWinningPlayer(winner);
    const bool showsWinner = bool(winner);
    phases->ChangeState(showsWinner ? GamePhase::POTG : GamePhase::GameResult);
}

void GameModeManager::EndMatchByRanking() const {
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
