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

// Pauses the match if the winner is the only player. Without the pause, the runner would keep running and
// leave the picture.
static void PauseIfPlayerIsAlone() {
    NetPause(PlayerManager::ActivePlayerCount());  // only pauses if this number is 1
}

void OVGoalArea::OnTriggerStay(Collider& other) {
    Agent* agent = AgentOf(other);
    const GameManager* match = GameManager::Instance->Get();
    Participant* player = agent ? PlayerManager::Get(agent->GetPlayerRef()) : nullptr;
    if (!player || !match || !agent->HasStateAuthority() || !agent->IsActivated() || !IsRaceRunning()) return;
    // The first finish ends a match. But in the level editor and the test room, the race goes on, because
    // EndMatch lets the player start again. The goal is closed for a second, so that it doesn't count the
    // same finish twice.
    const int currentTick = match->Runner().Tick();
    const bool isClosed = currentTick < _reopeningTick;
    if (isClosed) return;
    _reopeningTick = currentTick + NetworkRunner::TicksPerSecond;

    ReleaseWire(*agent);
    agent->NetworkCC().Velocity = Vector3();
    player->WinCount += 1;
    player->Score = match->GetTimeAttackScore();  // in a time attack, this is the player's time
    Sounds->Play(SoundName::Goal, SameClipPlayType::Skip);
    PauseIfPlayerIsAlone();
    GameModeManager::Instance().EndMatch(player->GetPlayerRef());
}

}  // namespace Orvanta
