#pragma once

#include "hud/bar/RacePositionPlayerUI.h"

namespace Orvanta {

// All runners of the race, those with the most lives first.
class RacePositionUI final : public View {
public:
    void UpdatePlayer() const;
    void UpdateOrderByLife() const;
    Widget GetHeroIconTransform(PlayerRef player) const;  // the portrait; none if the player isn't shown

private:
    RacePositionPlayerUI* Find(PlayerRef player) const;

    std::vector<Ref<RacePositionPlayerUI>> _racePositionPlayerUIs;
    BIND(_racePositionPlayerUIs)
};

}  // namespace Orvanta
