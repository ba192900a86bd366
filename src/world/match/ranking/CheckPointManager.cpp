#include "match/ranking/CheckPointManager.h"

#include <algorithm>
#include <tuple>

#include "interfaces/Metrics.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "match/ranking/CheckPoint.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "scenes/GameSceneManager.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

REGISTER_COMPONENT(CheckPointManager)

void CheckPointManager::SetCheckPoints(const std::vector<GameObject*>& checkPoints) {
    _checkPoints.clear();
    for (const GameObject* point : checkPoints) _checkPoints.emplace_back(point->Get<CheckPoint>());
}

int CheckPointManager::GetClosestCheckPointIndex(Vector3 position) const {
    const auto squaredDistance = [&](const Ref<CheckPoint>& point) {
        return (point->Center() - position).LengthSquared();
    };
    const auto closest = std::ranges::min_element(_checkPoints, {}, squaredDistance);
    return closest == _checkPoints.end() ? 0 : int(closest - _checkPoints.begin());
}

void CheckPointManager::Tick() {
    if (!HasStateAuthority() || _checkPoints.empty()) return;
    const GamePhase phase = OV::CurrentPhase();
    if (phase != GamePhase::Countdown && phase != GamePhase::Running) return;
    for (OVHeroController* runner : AgentManager::AllAgents()) UpdateNextCheckPoint(*runner);
    RankRunners();
}

// Marks the runner's next checkpoint as passed if the runner has reached it. Runners must pass the
// checkpoints in their order.
void CheckPointManager::UpdateNextCheckPoint(OVHeroController& runner) const {
    const size_t index = size_t(int(runner.CheckPointIndex)) % _checkPoints.size();
    const CheckPoint& checkPoint = *_checkPoints[index];
    const float reach = checkPoint.Reach();
    const Vector3 offset = checkPoint.Center() - runner.Object().Position();
    const bool hasReached = offset.LengthSquared() < reach * reach;
    if (!hasReached) return;
    const int nextIndex = int((index + 1) % _checkPoints.size());
    runner.CheckPointIndex = nextIndex;
    // Each checkpoint must give at least one point, so that the runner gets ahead in the ranking. After the
    // last one, `nextIndex` is 0 again.
    const int points = nextIndex + 1;
    runner.TotalCheckPointIndex += points;
}

// Puts the runners with the highest score for passed checkpoints first. Among runners with the same score,
// the one that is nearest to its next checkpoint comes first.
void CheckPointManager::SortByProgress(std::vector<OVHeroController*>& runners) const {
    const auto sortKey = [this](const OVHeroController* runner) {
        const int score = runner->TotalCheckPointIndex;
        const int nextIndex = runner->CheckPointIndex;  // differs if runners have started at different places
        const CheckPoint& next = *_checkPoints[size_t(nextIndex) % _checkPoints.size()];
        const Vector3 offset = next.Center() - runner->Object().Position();
        return std::tuple(-score, -nextIndex, offset.LengthSquared());
    };
    std::ranges::stable_sort(runners, {}, sortKey);
}

// Gives each runner its rank, and measures how long each player is the leader.
void CheckPointManager::RankRunners() {
    std::vector<OVHeroController*>& runners = AgentManager::AllAgents();
    if (runners.empty()) return;
    SortByProgress(runners);  // also for other users of this list, who expect the leader first
    int rank = 0;
    for (OVHeroController* runner : runners) {
        ++rank;
        if (runner->Rank == rank) continue;
        runner->Rank = rank;
        if (Participant* player = PlayerManager::Get(runner->GetPlayerRef())) player->LastRank = rank;
    }
    FirstAgent = runners.front()->GetPlayerRef();
    if (GameSceneManager::CurrentSceneType() != SceneType::GAME_LOBBY)
        Metrics->AddTime(FirstAgent, "holding_first", NetworkRunner::TickSeconds);
}

}  // namespace Orvanta
