#pragma once

#include "match/phases/GamePhaseChangedEvent.h"
#include "match/spawning/OVHeroSpawnEvent.h"
#include "screens/Screen.h"

namespace Orvanta {

// Shows how many tries the player has left, in matches where tries are limited.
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
