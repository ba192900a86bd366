#pragma once

#include "match/phases/GamePhaseChangedEvent.h"
#include "match/spawning/OVHeroSpawnEvent.h"
#include "screens/Screen.h"

namespace Orvanta {

// Shows how many lives the player has left, in daily puzzles and endless runs.
class LifeIndicator final : public View, Listeners<OVHeroSpawnEvent, GamePhaseChangedEvent> {
    void OnCreated() override;
    void OnEvent(const OVHeroSpawnEvent& event) override;
    void OnEvent(const GamePhaseChangedEvent& event) override;
    void ShowRemainLives(bool isRacing) const;

    Widget _counter;
    Text _txtRemainLives;
    BIND(_counter, _txtRemainLives)
};

}  // namespace Orvanta
