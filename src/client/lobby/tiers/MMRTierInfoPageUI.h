#pragma once

#include <vector>

#include "data/progression/MmrTierData.h"
#include "screens/Screen.h"

namespace Orvanta {

// A step of a tier, with the trophies that it takes.
class MMRSubTierSlotUI final : public View {
public:
    void SetSubTier(const MmrTierData& tier) const;

private:
    Image _imgSubTierIcon;
    Text _txtTierName, _txtTargetTrophyPoints;
    BIND(_imgSubTierIcon, _txtTierName, _txtTargetTrophyPoints)
};

class MMRTierInfoPageUI final : public View {
public:
    // Takes the steps of one tier, the lowest first. A tier with a single step shows no steps.
    void ShowTierPage(const std::vector<const MmrTierData*>& tiers) const;
    // Returns how far a player with this number of trophies has come in these steps, from 0 to 1.
    static float Progress(const std::vector<const MmrTierData*>& tiers, int trophies);

private:
    Image _imgTierIcon;
    Text _txtTierName, _txtTrophies;
    Widget _steps;
    std::vector<Ref<MMRSubTierSlotUI>> _subTierSlots;
    Slider _trophyPointsProgressBar;
    BIND(_imgTierIcon, _txtTierName, _txtTrophies, _steps, _subTierSlots, _trophyPointsProgressBar)
};

}  // namespace Orvanta
