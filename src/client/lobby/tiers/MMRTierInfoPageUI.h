#pragma once

#include <vector>

#include "data/progression/MmrTierData.h"
#include "screens/Screen.h"

namespace Orvanta {

// Shows a sub-tier, such as "Pro 2", and its range of trophies.
class MMRSubTierSlotUI final : public View {
public:
    void SetSubTier(const MmrTierData& tier) const;

private:
    Image _imgSubTierIcon;
    Text _txtTierName, _txtTargetTrophyPoints;
    BIND(_imgSubTierIcon, _txtTierName, _txtTargetTrophyPoints)
};

// Shows a main tier with all of its sub-tiers, and how far the player has come in them.
class MMRTierInfoPageUI final : public View {
public:
    // Shows the main tier to which these sub-tiers belong. `subTiers` has the lowest first. If there is only
    // one sub-tier, the page shows its range of trophies instead of a list.
    void ShowTierPage(const std::vector<const MmrTierData*>& subTiers) const;
    // Returns how far a player with this number of trophies has come in these sub-tiers, from 0 to 1. Each
    // sub-tier is an equal part of the progress, even if some take more trophies than others.
    static float Progress(const std::vector<const MmrTierData*>& subTiers, int trophies);

private:
    Image _imgTierIcon;
    Text _txtTierName, _txtTrophies;
    Widget _subTierList;
    std::vector<Ref<MMRSubTierSlotUI>> _subTierSlots;
    Slider _trophyPointsProgressBar;
    BIND(_imgTierIcon, _txtTierName, _txtTrophies, _subTierList, _subTierSlots, _trophyPointsProgressBar)
};

}  // namespace Orvanta
