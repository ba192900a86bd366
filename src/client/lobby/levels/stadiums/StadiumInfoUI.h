#pragma once

#include "data/progression/StadiumData.h"
#include "lobby/levels/stadiums/StadiumLevelBarUI.h"
#include "lobby/levels/stadiums/StadiumPowerUpSlotUI.h"

namespace Orvanta {

// A page about a stadium: the player's progress in it, and the items that its levels unlock.
class StadiumInfoUI final : public View {
public:
    void ShowStadiumInfo(const std::string& stadiumId) const;

private:
    void SetStadiumTitle(const StadiumData& stadium) const;
    void SetIncludedPowerUpSlots(const std::vector<int>& itemIds) const;

    Text _txtStadiumHeader, _txtStadiumName;
    Image _imgBanner;
    Widget _noItems;
    std::vector<Ref<StadiumPowerUpSlotUI>> _powerUpSlotUIs;
    Ref<StadiumLevelBarUI> _levelBar;
    BIND(_txtStadiumHeader, _txtStadiumName, _imgBanner, _noItems, _powerUpSlotUIs, _levelBar)
};

}  // namespace Orvanta
