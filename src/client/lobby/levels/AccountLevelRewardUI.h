#pragma once

#include "lobby/levels/LevelRewardUI.h"

namespace Orvanta {

// Shows the levels of the account with their rewards, and the stadium to which the visible levels belong.
class AccountLevelRewardUI final : public LevelRewardUI {
    void OnCreated() override;
    RewardTrack GetRewardTrack() const override;
    void Refresh() override;
    void OnScrolledTo(const LevelRewardSlotData& level) override;
    void ScrollToNeighbourStadium(int offset);

    std::string _currentStadiumId;  // the stadium that is shown above the track

    Button _btnPrevStadium, _btnNextStadium, _btnStadium;
    Image _imgStadium, _imgBanner;
    Text _txtStadiumHeader, _txtStadiumName;
    BIND(_btnPrevStadium, _btnNextStadium, _btnStadium, _imgStadium, _imgBanner, _txtStadiumHeader,
        _txtStadiumName)
};

}  // namespace Orvanta
