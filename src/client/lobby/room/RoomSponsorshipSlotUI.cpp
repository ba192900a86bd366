/*
 * Fills a row with a sponsorship and passes its id to the callback in the row's data on a click.
 */
#include "lobby/room/RoomSponsorshipSlotUI.h"

#include "core/Text.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(RoomSponsorshipSlotUI)
REGISTER_COMPONENT(RoomSponsorshipListUI)

void RoomSponsorshipSlotUI::OnCreated() {
    _btnSponsorship.Clicked().Add([this] { _data.Select(_data.Sponsorship->ID); });
}

void RoomSponsorshipSlotUI::ApplyData(const RoomSponsorshipSlotData& data) {
    _data = data;
    _imgIcon.Set(AtlasManager::GetSprite(data.Sponsorship->SponsorshipIconPath));
    _textName.Set(data.Sponsorship->SponsorshipName());
    _textStadium.Set(Format("{0}", data.Sponsorship->UnlockStadium));
    // Only greys out the row. It can still be clicked, and the popup then disables its accept
    // button.
    _panelDeactive.SetActive(!data.Sponsorship->IsActive());
}

}  // namespace Orvanta
