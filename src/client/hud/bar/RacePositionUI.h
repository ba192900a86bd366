#pragma once

#include "hud/bar/RacePositionPlayerUI.h"

namespace Orvanta {

// Shows all runners of the race, those with the most lives first.
class RacePositionUI final : public View {
public:
    void UpdatePlayer() const;
    void UpdateOrderByLife() const;
    // Returns the portrait, or an empty widget if the player isn't shown.
    Widget GetHeroIconTransform(PlayerRef player) const;

private:
    RacePositionPlayerUI* Find(PlayerRef player) const;

    std::vector<Ref<RacePositionPlayerUI>> _racePositionPlayerUIs;
    BIND(_racePositionPlayerUIs)
};

}  // namespace Orvanta
