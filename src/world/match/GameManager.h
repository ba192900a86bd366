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

// Holds the data of the session's match: the room, the winners and the clocks. The authority spawns one per
// session, which is kept when scenes change.
class GameManager final : public NetworkBehaviour, Listener<RoundTimerUIEvent> {
public:
    static constexpr auto ShutdownReason_GameAlreadyRunning = ShutdownReason(100);
    static constexpr auto ShutdownReason_ReturnToLobby = ShutdownReason(101);
    static constexpr auto ShutdownReason_ForSkip = ShutdownReason(102);  // the next match follows at once

    static inline PerGameInstance<Ref<GameManager>> Instance;
    static NetworkRoomInfo Room();       // empty if there is no match
    static bool IsInSinglePlayerRace();  // true during the countdown and the race of a single-player session
    static bool HostsOthers();  // true if this peer is the authority of a session with several players
    static bool IsTraining();   // true in the practice round before a new player's first race

    Replicated<NetworkRoomInfo> RoomInfo{this, "RoomInfo"};

    DateTime RoundStartTime, MatchStartTime, MatchEndTime;

    // --- winners

    PlayerRef RoundWinningPlayer() const { return networkedWinningPlayer; }
    // Sets the winner of the round, and counts the win for that player. Null clears the round's winner.
    void SetRoundWinningPlayer(PlayerRef player);
    // Returns the player who has won the most rounds; if several have, the one whose first win was earliest.
    PlayerRef GameWinningPlayer() const;
    int GetWinCount(PlayerRef player) const { return winTracker.Find(player).value_or(0); }

    // --- clocks, in seconds

    float GetTimeAttackScore() const;  // the time since the clock of a time attack was started or reset
    float TimeAttackLimit() const;
    float ChaseTimeLeft() const { return _roundTimer->RemainingSeconds(); }  // in a crown chase

    // --- start and end

    // Loads the level on all peers, and lets no more clients join the session. Called on the authority.
    void StartGame();

    // Returns true while a networked match shows its result. The session of such a match ends by itself when
    // the clients have received the result.
    static bool SessionEndsByItself();

    // Despite its name, this function leaves the match: it shuts the session down. GameLauncher::OnShutdown
    // then loads the lobby, unless another match follows or the result is still shown.
    static void Restart(ShutdownReason reason);

private:
    void Spawned() override;
    void Despawned() override;
    void Tick() override;
    void OnEvent(const RoundTimerUIEvent& event) override;
    void StartChaseTimer();
    void LoadInGame(int matchNumber);
    RemoteCall<&GameManager::LoadInGame> RPC_StartGame{this, From::Authority, To::All};

    Replicated<PlayerRef> networkedWinningPlayer{this, "networkedWinningPlayer"};
    Replicated<TickTimer> _roundTimer{this, "_roundTimer"};  // for crown chases
    ReplicatedDictionary<PlayerRef, int, 17> winTracker{this, "winTracker"};
    int _timeAttackStartTick = 0;
    int _matchNumber = 0;  // of the session's latest match, from 1 on
};

}  // namespace Orvanta
