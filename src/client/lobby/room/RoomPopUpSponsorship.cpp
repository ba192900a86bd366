/*
 * Lets the player look through the sponsorships and accept one for the room. The button outside
 * enters through ClaimOrOpen, which ends a complete sponsorship instead of opening the popup.
 * OnOpen builds the rows and selects one, and a click on a row selects another. Each selection is
 * stored in `_sponsorshipId`, which Accept later passes on.
 */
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

void RoomPopUpSponsorship::ClaimOrOpen() {
    // Once the sponsorship is complete, a click doesn't open the popup; that takes another click
    // after the sponsorship has ended.
    if (PlayersRoom::IsSponsorshipComplete())
        PlayersRoom::EndSponsorship();
    else
        UIManager::Instance().OpenUI<RoomPopUpSponsorship>();
}

Task<> RoomPopUpSponsorship::OnOpen() {
    std::vector<RoomSponsorshipSlotData> sponsorships;
    for (const auto& [id, sponsorship] : DataManager::SponsorshipData)
        sponsorships.push_back({.Sponsorship = &sponsorship,
            .Select = [this](int sponsorshipId) { SelectSponsorship(sponsorshipId); }});
    const int currentId = PlayersRoom::Current().SponsorshipId;
    // The id 0 stands for no sponsorship.
    const bool hasSponsorship = currentId != 0;
    // Starts with the running sponsorship, or else with the first in the table. The rows must
    // still be in `sponsorships` here, because the next statement moves them into the list.
    if (!sponsorships.empty())
        SelectSponsorship(hasSponsorship ? currentId : sponsorships.front().Sponsorship->ID);
    _sponsorshipList->SetData(std::move(sponsorships));
    return {};
}

// Describes the sponsorship. Rewards for which the room's performance is too low are greyed out. The button
// that accepts the sponsorship is disabled if players can't accept this one yet, or if the room already has
// one.
void RoomPopUpSponsorship::SelectSponsorship(int sponsorshipId) {
    const SponsorshipData* sponsorship = DataManager::SponsorshipData.Find(sponsorshipId);
    if (!sponsorship) return;
    // Stored only after the lookup has succeeded, so an unknown id keeps both the display and the
    // sponsorship that Accept would use.
    _sponsorshipId = sponsorshipId;
    _textSponsorshipName.Set(sponsorship->SponsorshipName());
    _imageSponsorshipIcon.Set(AtlasManager::GetSprite(sponsorship->SponsorshipIconPath));
    const bool hasSponsorship = PlayersRoom::Current().SponsorshipId != 0;
    const bool isOffered = sponsorship->IsActive();
    _btnAccept.SetInteractable(isOffered && !hasSponsorship);
    const std::vector<int>& rewardIds = sponsorship->SponsorshipRewardIds;
    for (size_t i = 0; i < _rewardSlots.size(); ++i) {
        // A sponsorship with two rewards uses the first two slots and hides the rest, which may
        // still hold the rewards of the previous selection.
        const bool isSlotUsed = i < rewardIds.size();
        _rewardSlots[i]->Self().SetActive(isSlotUsed);
        if (!isSlotUsed) continue;
        const SponsorshipRewardData& reward = DataManager::SponsorshipRewardData[rewardIds[i]];
        _rewardSlots[i]->Show(reward, PlayersRoom::Current().Performance);
    }
}

void RoomPopUpSponsorship::Accept() const {
    PlayersRoom::AcceptSponsorship(_sponsorshipId);
    UIManager::Instance().CloseUI<RoomPopUpSponsorship>();
}

}  // namespace Orvanta
