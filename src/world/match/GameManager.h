#pragma once

#include "core/Clock.h"
#include "core/GameInstance.h"
#include "match/NetworkRoomInfo.h"
#include "match/hud/HudEvents.h"
#include "network/NetworkBehaviour.h"
#include "network/ReplicatedDictionary.h"
#include "network/RunnerCallbacks.h"
#include "network/TickTimer.h"
#include "tasks/Task.h"

namespace Orvanta {

// What all peers know of the running match: what is played, who won which round, and its clocks. It stays
// from the first scene of a session to its end.
class GameManager final : public NetworkBehaviour, Listener<RoundTimerUIEvent> {
public:
    static constexpr auto ShutdownReason_GameAlreadyRunning = ShutdownReason(100);
    static constexpr auto ShutdownReason_ReturnToLobby = ShutdownReason(101);
    static constexpr auto ShutdownReason_ForSkip = ShutdownReason(102);  // the next one begins at once

    static inline const PerGame<Ref<GameManager>> Instance;
    static NetworkRoomInfo Room();  // an empty one while there is no match
    static bool IsRunningAlone();   // a round is under way, and nobody else can be in the session
    static bool HostsOthers();      // their race ends when this game leaves it
    static bool IsTraining();       // a new player learns alone, until the first race begins

    Replicated<NetworkRoomInfo> RoomInfo{this, "RoomInfo"};

    DateTime RoundStartTime, MatchStartTime, MatchEndTime;

    // --- who won. Setting the winner of a round counts it for that player; none clears it.
    PlayerRef RoundWinningPlayer() const { return networkedWinningPlayer; }
    void SetRoundWinningPlayer(PlayerRef player);
    PlayerRef GameWinningPlayer() const;  // of most rounds; the first of equals
    int GetWinCount(PlayerRef player) const { return winTracker.Find(player).value_or(0); }

    // Seconds since the clock of the time attack was started.
    float GetTimeAttackScore() const;
    float TimeAttackLimit() const;                                           // seconds
    float ChaseTimeLeft() const { return _roundTimer->RemainingSeconds(); }  // of a crown chase

    // Takes everybody who is here into the level, and lets nobody else in. The authority says so.
    void StartGame();

    // That of a race with others does so after the result: some may not have it yet.
    static bool SessionEndsByItself();

    // Leaves the session. The launcher does the rest.
    static void Restart(ShutdownReason reason);

private:
    void Spawned() override;
    void Despawned() override;
    void Tick() override;
    void OnEvent(const RoundTimerUIEvent& event) override;
    void LoadInGame(int match);
    RemoteCall<&GameManager::LoadInGame> RPC_StartGame{this, From::Authority, To::All};

    Replicated<PlayerRef> networkedWinningPlayer{this, "networkedWinningPlayer"};
    Replicated<TickTimer> _roundTimer{this, "_roundTimer"};  // of a crown chase
    ReplicatedDictionary<PlayerRef, int, 17> winTracker{this, "winTracker"};
    int _timeAttackStartTick = 0;
    int _matches = 0;  // that this session has seen
};

}  // namespace Orvanta
