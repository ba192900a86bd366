#include "match/ranking/CheckPointManager.h"

#include <algorithm>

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
    const auto away = [&](const Ref<CheckPoint>& point) {
        return (point->Center() - position).LengthSquared();
    };
    const auto closest = std::ranges::min_element(_checkPoints, {}, away);
    return closest == _checkPoints.end() ? 0 : int(closest - _checkPoints.begin());
}

void CheckPointManager::Tick() {
    if (!HasStateAuthority() || _checkPoints.empty()) return;
    const GamePhase phase = OV::CurrentPhase();
    if (phase != GamePhase::Countdown && phase != GamePhase::Running) return;
    for (OVHeroController* runner : AgentManager::AllAgents()) Advance(*runner);
    RankAll();
}

// Only the runner's next checkpoint counts. The total index keeps growing when the runner begins another lap.
void CheckPointManager::Advance(OVHeroController& runner) const {
    const size_t wanted = size_t(int(runner.CheckPointIndex)) % _checkPoints.size();
    const CheckPoint& point = *_checkPoints[wanted];
    const float reach = point.Reach();
    if ((point.Center() - runner.Object().Position()).LengthSquared() >= reach * reach) return;
    const int next = int((wanted + 1) % _checkPoints.size());
    runner.CheckPointIndex = next;
    runner.TotalCheckPointIndex += next + 1;
}

// Also sorts the list of AgentManager by rank, so that the leader is the first.
void CheckPointManager::RankAll() {
    struct Standing {
        OVHeroController* Runner;
        int Score, Next;
        float Left;  // the squared distance to the next checkpoint
    };
    std::vector<OVHeroController*>& runners = AgentManager::AllAgents();
    if (runners.empty()) return;
    std::vector<Standing> all;
    for (OVHeroController* runner : runners) {
        const int next = runner->CheckPointIndex;
        const Vector3 way =
            _checkPoints[size_t(next) % _checkPoints.size()]->Center() - runner->Object().Position();
        all.push_back({runner, runner->TotalCheckPointIndex, next, way.LengthSquared()});
    }
    std::ranges::stable_sort(all, [](const Standing& a, const Standing& b) {
        return std::tuple(-a.Score, -a.Next, a.Left) < std::tuple(-b.Score, -b.Next, b.Left);
    });
    for (size_t i = 0; i < all.size(); ++i) {
        OVHeroController* runner = runners[i] = all[i].Runner;
        const int rank = int(i) + 1;
        if (runner->Rank == rank) continue;
        runner->Rank = rank;
        if (Participant* player = PlayerManager::Get(runner->GetPlayerRef())) player->LastRank = rank;
    }
    FirstAgent = runners.front()->GetPlayerRef();
    if (GameSceneManager::CurrentSceneType() != SceneType::GAME_LOBBY)
        Metrics->AddTime(FirstAgent, "holding_first", NetworkRunner::TickSeconds);
}

}  // namespace Orvanta
