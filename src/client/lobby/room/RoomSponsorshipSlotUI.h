#pragma once

#include "data/room/SponsorshipData.h"
#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

struct RoomSponsorshipSlotData {
    const SponsorshipData* Sponsorship;
    std::function<void(int sponsorshipId)> Select;  // called when the player clicks the sponsorship
};

// Shows a sponsorship that the player can select.
class RoomSponsorshipSlotUI final : public View {
public:
    using Record = RoomSponsorshipSlotData;

    void ApplyData(const RoomSponsorshipSlotData& data);

private:
    void OnCreated() override;

    RoomSponsorshipSlotData _data{};

    Button _btnSponsorship;
    Image _imgIcon;
    Text _textName, _textStadium;
    Widget _panelDeactive;
    BIND(_btnSponsorship, _imgIcon, _textName, _textStadium, _panelDeactive)
};

class RoomSponsorshipListUI final : public OVScrollListUI<RoomSponsorshipSlotUI> {};

}  // namespace Orvanta
