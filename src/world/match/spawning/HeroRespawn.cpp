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

// Pays for the respawn if the match uses lives. Returns false, after a message, if that isn't possible.
Task<bool> UseLives(MatchType matchType) {
    if (matchType != MatchType::Stage && !IsLifeUsingMatch(matchType)) co_return true;
    const LifeResult result = co_await Account->UseLife(matchType, /*isFirstTry=*/false);
    switch (result) {
        case LifeResult::Granted:
            DebugPrint::Log("UseLives", "Respawned successfully, remains : {0}",
                matchType == MatchType::Stage ? 1 : Account->Lives(matchType));
            co_return true;
        case LifeResult::NoneLeft:
            DebugPrint::LogWarning("OVHeroController", "All life have been exhausted");
            Screens->Open("LifeLostPopupUI", {});
            break;
        case LifeResult::Expired:
            DebugPrint::LogWarning("OVHeroController", "Daily Puzzle is expired, need to sync new one");
            Screens->Announce(LocalizationManager::Get("error_puzzle_updated"), GoToLobby);
            GoToLobby();
            break;
        case LifeResult::Failed:
            Screens->Announce(LocalizationManager::Get("error_respawn"), GoToLobby);
            break;
    }
    co_return false;
}

// Returns true while the round goes on. When the next race starts, it spawns all runners together.
bool CanRespawnIn(GamePhase phase) {
    const bool isNextRaceStarting = phase == GamePhase::Loading || phase == GamePhase::Countdown;
    return !IsDecided(phase) && !isNextRaceStarting;
}

// Resets the clock, the objects and the coins of a map that the player starts from the beginning.
void ResetMap(Participant& player, const OVHeroController& runner) {
    RoundTimerUIEvent::Trigger(RoundTimerUIEvent::E::StartIncreaseTimer);
    PlatformObjectEvent::Trigger(PlatformObjectEvent::E::AllDead, player.GetPlayerRef());
    player.SuperCoin = 0;
    if (runner.IsLocal()) SuperCoinEvent::Trigger(0);
}

// Lets a respawned runner run. Does nothing if the session has ended before the respawn.
void LetRunAgain(PlayerRef playerRef, bool isRestartOfMap) {
    OVHeroController* runner = AgentManager::Get(playerRef);
    Participant* player = PlayerManager::Get(playerRef);
    if (!runner || !player) return;
    runner->Controllable = true;
    if (isRestartOfMap && HasGoal(GameModeManager::Instance().ModeType())) ResetMap(*player, *runner);
    player->IsHardReset = true;  // the default for the next death; a restart at a save point changes it
}

}  // namespace

Task<> DelayRespawned(PlayerRef playerRef, float seconds) {
    const Ref<NetworkRunner> session = NetworkRunner::Current();
    const auto hasSessionEnded = [session] {
        return !session || !session->IsRunning() || session->IsEnding();
    };

    const Participant* player = PlayerManager::Get(playerRef);
    if (!player) co_return;
    // Find this out before the waits below, because IsHardReset changes when the runner is back.
    const bool isRestartOfMap = player->IsHardReset && PlayerManager::ActivePlayerCount() == 1;
    if (player == PlayerManager::Local()) {  // each client pays only for its own player
        const bool hasPaid = co_await UseLives(GameManager::Room().MatchType);
        if (!hasPaid) co_return;
    }
    co_await Delay(seconds);

    player = PlayerManager::Get(playerRef);
    if (!player || hasSessionEnded() || !CanRespawnIn(OV::CurrentPhase())) co_return;
    OVHeroSpawnEvent::Trigger(*player);
    const auto hasSpawnedOrEnded = [playerRef, hasSessionEnded] {
        return AgentManager::Get(playerRef) || hasSessionEnded();
    };
    co_await Until(hasSpawnedOrEnded);
    LetRunAgain(playerRef, isRestartOfMap);
}

}  // namespace Orvanta
