#pragma once

#include "lobby/room/RoomSponsorshipRewardSlotUI.h"
#include "lobby/room/RoomSponsorshipSlotUI.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// Who would pay for the room, and what.
class RoomPopUpSponsorship final : public IBaseUI {
public:
    static void Open();  // or takes the money, if it is there

private:
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    Task<> OnOpen() override;
    void SelectSponsorship(int sponsorshipId);
    void Accept() const;

    int _sponsorshipId = 0;  // that is shown

    Ref<RoomSponsorshipListUI> _sponsorshipList;
    Text _textSponsorshipName;
    Image _imageSponsorshipIcon;
    std::vector<Ref<RoomSponsorshipRewardSlotUI>> _rewardSlots;
    Button _btnAccept, _btnClose;
    BIND(_sponsorshipList, _textSponsorshipName, _imageSponsorshipIcon, _rewardSlots, _btnAccept, _btnClose)
};

}  // namespace Orvanta
