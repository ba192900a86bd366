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
    void SetIncludedPowerUpSlots(const std::vector<int>& powerUpIds) const;

    Text _txtStadiumHeader, _txtStadiumName;
    Image _imgBanner;
    Widget _noPowerUps;
    std::vector<Ref<StadiumPowerUpSlotUI>> _powerUpSlotUIs;
    Ref<StadiumLevelBarUI> _levelBar;
    BIND(_txtStadiumHeader, _txtStadiumName, _imgBanner, _noPowerUps, _powerUpSlotUIs, _levelBar)
};

}  // namespace Orvanta
