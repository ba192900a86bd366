#include "lobby/room/RoomSponsorshipButton.h"

#include <algorithm>

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "data/room/SponsorshipData.h"
#include "lobby/room/PlayersRoom.h"
#include "lobby/room/RoomPopUpSponsorship.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(RoomSponsorshipButton)

void RoomSponsorshipButton::OnCreated() {
    _btnSponsorship.Clicked().Add(&RoomPopUpSponsorship::Open);
}

void RoomSponsorshipButton::OnUpdate() {
    const SponsorshipData* sponsorship =
        DataManager::SponsorshipData.Find(PlayersRoom::Current().SponsorshipId);
    const bool isComplete = PlayersRoom::IsSponsorshipComplete();
    _panelNone.SetActive(!sponsorship);
    _panelProgress.SetActive(sponsorship && !isComplete);
    _panelComplete.SetActive(isComplete);
    if (!sponsorship || isComplete) return;
    _imageSponsorship.Set(AtlasManager::GetSprite(sponsorship->SponsorshipIconPath));
    _textName.Set(sponsorship->SponsorshipName());
    const auto isReached = [](int tier) {
        return DataManager::SponsorshipRewardData[tier].TargetPerformance <=
               PlayersRoom::Current().Performance;
    };
    _textTier.Set(Format(LocalizationManager::Get("room_sponsorship_tier"),
        std::ranges::count_if(sponsorship->SponsorshipRewardIds, isReached)));
    ShowProgress(PlayersRoom::SponsorshipProgress(), sponsorship->TargetPerformance);
}

void RoomSponsorshipButton::ShowProgress(double current, double target) const {
    _imageGauge.SetValueSilently(float(current / target));
    _textPercentage.Set(Format("{0}%", int(current / target * 100)));
    const double speed = RoomPerformance::Progress(PlayersRoom::Current().Performance, 1);
    if (speed <= 0) return _textRemainingTime.Set("--:--:--");  // no runner lives in the room
    const int64_t left = int64_t((target - current) / speed);
    _textRemainingTime.Set(Format("{0:D2}:{1:D2}:{2:D2}", left / 3600, left / 60 % 60, left % 60));
}

}  // namespace Orvanta
