#include "match/spawning/HeroRespawn.h"

#include <nlohmann/json.hpp>

#include "data/localization/LocalizationManager.h"
#include "foundations/DebugPrint.h"
#include "interfaces/Account.h"
#include "interfaces/Screens.h"
#include "level/objects/PlatformObjectEvent.h"
#include "match/GameManager.h"
#include "match/GameModeManager.h"
#include "match/hud/HudEvents.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "match/spawning/OVHeroSpawnEvent.h"
#include "network/NetworkRunner.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"
#include "tasks/Waits.h"

namespace Orvanta {

namespace {

void GoToLobby() {
    if (NetworkRunner* runner = NetworkRunner::Current(); runner && !runner->IsEnding())
        runner->Shutdown(GameManager::ShutdownReason_ReturnToLobby);
}

// Asks the backend to permit a respawn, which can cost a life. Returns false, after a message to the player,
// if the respawn isn't possible.
Task<bool> UseLives(MatchType matchType) {
    if (!SpawnsNeedPermission(matchType)) co_return true;
    const SpawnPermission permission =
        co_await Account->RequestSpawnPermission(matchType, /*isFirstSpawn=*/false);
    switch (permission) {
        case SpawnPermission::Granted: {
            // A stage costs no lives. The log says 1 for it, because 0 would mean that none is left.
            const int remainingLives = matchType == MatchType::Stage ? 1 : Account->Lives(matchType);
            DebugPrint::Log("UseLives", "Respawned successfully, remains : {0}", remainingLives);
            co_return true;
        }
        case SpawnPermission::NoLifeLeft:
            DebugPrint::LogWarning("OVHeroController", "All life have been exhausted");
            Screens->Open("LifeLostPopupUI", {});
            break;
        case SpawnPermission::PuzzleExpired:
            DebugPrint::LogWarning("OVHeroController", "Daily Puzzle is expired, need to sync new one");
            Screens->Announce(LocalizationManager::Get("error_puzzle_updated"));
            GoToLobby();
            break;
        case SpawnPermission::Failed:
            Screens->Announce(LocalizationManager::Get("error_respawn"), GoToLobby);
            break;
    }
    co_return false;
}

// Returns true if a dead runner can respawn in this phase. Returns false if the match is decided, or if the
// next race is starting, because that race spawns all runners together.
bool CanRespawnIn(GamePhase phase) {
    const bool isNextRaceStarting = phase == GamePhase::Loading || phase == GamePhase::Countdown;
    return !IsDecided(phase) && !isNextRaceStarting;
}

// Called when the player's runner has died. The map is only reset in a race to a goal, if its only player
// starts from the beginning instead of a save point.
bool MustResetMap(const Participant& player) {
    const bool startsFromBeginning = player.IsHardReset;
    return startsFromBeginning && PlayerManager::ActivePlayerCount() == 1 &&
           HasGoal(GameModeManager::Instance().ModeType());
}

// Resets the clock, the objects and the coins of a map for a player who starts it from the beginning.
void ResetMap(Participant& player, const OVHeroController& runner) {
    RoundTimerUIEvent::Trigger(RoundTimerUIEvent::E::StartIncreaseTimer);
    PlatformObjectEvent::Trigger(PlatformObjectEvent::E::AllDead, player.GetPlayerRef());
    player.SuperCoin = 0;
    if (runner.IsLocal()) SuperCoinEvent::Trigger(0);
}

}  // namespace

// Called on all peers when a runner has died. If it was the local player's runner, first asks the backend to
// permit the respawn, which can cost the player a life. Then waits, lets the authority spawn the new runner,
// and gives the player control over it.
Task<> DelayRespawned(PlayerRef playerRef, float seconds) {
    const Ref<NetworkRunner> session = NetworkRunner::Current();
    Participant* player = PlayerManager::Get(playerRef);
    if (!player) co_return;
    const bool mustResetMap = MustResetMap(*player);  // the answer can change during the waits below
    // Each player's own game asks for permission. The other peers needn't wait for the answer, because only
    // solo runs need permission, and they have no other peers.
    if (player == PlayerManager::Local()) {
        const bool canRespawn = co_await UseLives(GameManager::Room().MatchType);
        if (!canRespawn) co_return;
    }
    co_await Delay(seconds);

    player = PlayerManager::Get(playerRef);
    if (!player || HasEnded(session) || !CanRespawnIn(OV::CurrentPhase())) co_return;
    OVHeroSpawnEvent::Trigger(*player);
    const auto hasSpawnedOrEnded = [playerRef, session] {
        return AgentManager::Get(playerRef) || HasEnded(session);
    };
    co_await Until(hasSpawnedOrEnded);
    OVHeroController* runner = AgentManager::Get(playerRef);
    player = PlayerManager::Get(playerRef);
    if (!runner || !player) co_return;
    runner->Controllable = true;
    if (mustResetMap) ResetMap(*player, *runner);
    // After the next death, the player starts from the beginning, unless a save point changes this.
    player->IsHardReset = true;
}

}  // namespace Orvanta
