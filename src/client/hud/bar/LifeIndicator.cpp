/*
 * Shows the remaining lives while a match that uses lives is undecided. The number is read from
 * the account only when the local player's hero spawns or the phase changes, and not each frame.
 */
#include "hud/bar/LifeIndicator.h"

#include "core/Text.h"
#include "interfaces/Account.h"
#include "match/GameManager.h"
#include "match/players/PlayerManager.h"

namespace Orvanta {

REGISTER_COMPONENT(LifeIndicator)

void LifeIndicator::OnCreated() {
    StartListening();
    ShowRemainLives(/*isRacing=*/true);
}

void LifeIndicator::OnEvent(const OVHeroSpawnEvent& event) {
    const Participant* local = PlayerManager::Local();
    // Spawns of other players are ignored, as they don't affect this account's lives.
    if (local && event.PlayerRef == local->GetPlayerRef()) ShowRemainLives(/*isRacing=*/true);
}

void LifeIndicator::OnEvent(const GamePhaseChangedEvent& event) {
    ShowRemainLives(!IsDecided(event.Phase));
}

void LifeIndicator::ShowRemainLives(bool isRacing) const {
    const MatchType match = GameManager::Room().MatchType;
    const bool isShown = isRacing && IsLifeUsingMatch(match);
    _counter.SetActive(isShown);
    if (isShown) _txtRemainLives.Set(Format("{0}", Account->Lives(match)));
}

}  // namespace Orvanta
