#pragma once

#include "lobby/room/RoomSponsorshipRewardSlotUI.h"
#include "lobby/room/RoomSponsorshipSlotUI.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// Lists the sponsorships with their rewards. The player can accept one of them for the room.
class RoomPopUpSponsorship final : public IBaseUI {
public:
    // Claims the rewards if the room's current sponsorship is complete. Otherwise, opens this popup.
    static void ClaimOrOpen();

private:
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    Task<> OnOpen() override;
    void SelectSponsorship(int sponsorshipId);
    void Accept() const;

    int _sponsorshipId = 0;  // the sponsorship that is shown

    Ref<RoomSponsorshipListUI> _sponsorshipList;
    Text _textSponsorshipName;
    Image _imageSponsorshipIcon;
    std::vector<Ref<RoomSponsorshipRewardSlotUI>> _rewardSlots;
    Button _btnAccept, _btnClose;
    BIND(_sponsorshipList, _textSponsorshipName, _imageSponsorshipIcon, _rewardSlots, _btnAccept, _btnClose)
};

}  // namespace Orvanta
