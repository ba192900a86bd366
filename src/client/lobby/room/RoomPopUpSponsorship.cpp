#include "lobby/room/RoomPopUpSponsorship.h"

#include "lobby/room/PlayersRoom.h"
#include "presentation/AtlasManager.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(RoomPopUpSponsorship)

void RoomPopUpSponsorship::OnCreated() {
    _btnAccept.Clicked().Add([this] { Accept(); });
    _btnClose.Clicked().Add([] { UIManager::Instance().CloseUI<RoomPopUpSponsorship>(); });
}

void RoomPopUpSponsorship::Open() {
    if (PlayersRoom::IsSponsorshipComplete())
        PlayersRoom::EndSponsorship();
    else
        UIManager::Instance().OpenUI<RoomPopUpSponsorship>();
}

Task<> RoomPopUpSponsorship::OnOpen() {
    std::vector<RoomSponsorshipSlotData> sponsors;
    for (const auto& [id, sponsorship] : DataManager::SponsorshipData)
        sponsors.push_back({&sponsorship, [this](int chosen) { SelectSponsorship(chosen); }});
    const int accepted = PlayersRoom::Current().SponsorshipId;
    if (!sponsors.empty()) SelectSponsorship(accepted ? accepted : sponsors.front().Sponsorship->ID);
    _sponsorshipList->SetData(std::move(sponsors));
    return {};
}

// Describes the sponsorship. The button that accepts it is disabled while the room has a sponsorship.
void RoomPopUpSponsorship::SelectSponsorship(int sponsorshipId) {
    const SponsorshipData* sponsorship = DataManager::SponsorshipData.Find(sponsorshipId);
    if (!sponsorship) return;
    _sponsorshipId = sponsorshipId;
    _textSponsorshipName.Set(sponsorship->SponsorshipName());
    _imageSponsorshipIcon.Set(AtlasManager::GetSprite(sponsorship->SponsorshipIconPath));
    _btnAccept.SetInteractable(sponsorship->IsActive() && !PlayersRoom::Current().SponsorshipId);
    const std::vector<int>& tiers = sponsorship->SponsorshipRewardIds;
    for (size_t i = 0; i < _rewardSlots.size(); ++i) {
        _rewardSlots[i]->Self().SetActive(i < tiers.size());
        if (i < tiers.size())
            _rewardSlots[i]->Show(
                DataManager::SponsorshipRewardData[tiers[i]], PlayersRoom::Current().Performance);
    }
}

void RoomPopUpSponsorship::Accept() const {
    PlayersRoom::Accept(_sponsorshipId);
    UIManager::Instance().CloseUI<RoomPopUpSponsorship>();
}

}  // namespace Orvanta
