#include "level/objects/OVGoalArea.h"

#include "interfaces/Sounds.h"
#include "match/GameManager.h"
#include "match/GameModeManager.h"
#include "match/NetPause.h"
#include "match/players/PlayerManager.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "simulation/actor/Agent.h"
#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

REGISTER_COMPONENT(OVGoalArea)

// A level has one goal. If its map has several, only the last one stays.
void OVGoalArea::OnPlaced(LevelSpawner&, Vector2Int) {
    const Ref<OVGoalArea> previousGoal = *Instance;
    *Instance = this;
    const bool isSameLevel = previousGoal && previousGoal->Object().Parent() == Object().Parent();
    if (isSameLevel) previousGoal->Object().Destroy();
}

void OVGoalArea::OnTriggerStay(Collider& other) {
    Agent* agent = AgentOf(other);
    const GameManager* match = GameManager::Instance->Get();
    Participant* player = agent ? PlayerManager::Get(agent->GetPlayerRef()) : nullptr;
    if (!player || !match || !agent->HasStateAuthority() || !agent->IsActivated() || !IsRaceRunning()) return;
    const int currentTick = match->Runner().Tick();
    if (currentTick < _nextFinishTick) return;  // another runner has just finished
    _nextFinishTick = currentTick + NetworkRunner::TicksPerSecond;
    ReleaseWire(*agent);
    agent->NetworkCC().Velocity = Vector3();
    player->WinCount += 1;
    player->Score = match->GetTimeAttackScore();
    Sounds->Play(SoundName::Goal, SameClipPlayType::Skip);
    // Pauses the race of a single player, so that the winner doesn't run out of the picture. NetPause does
    // nothing if there are more players.
    const int playerCount = PlayerManager::ActivePlayerCount();
    NetPause(playerCount);
    GameModeManager::Instance().EndMatch(player->GetPlayerRef());
}

}  // namespace Orvanta
