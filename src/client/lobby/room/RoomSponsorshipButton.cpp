/*
 * Keeps the room's sponsorship button up to date by reading the state again in each OnUpdate, with
 * no events involved. It switches between panels for no sponsorship, one in progress and a
 * complete one, and fills in the details only for the one in progress. The click goes to
 * RoomPopUpSponsorship, which decides between claiming and opening.
 */
#include "lobby/room/RoomSponsorshipButton.h"

#include <algorithm>

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "lobby/room/PlayersRoom.h"
#include "lobby/room/RoomPopUpSponsorship.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(RoomSponsorshipButton)

// Returns the number of reward tiers for which the room's performance is high enough.
static int CountReachedTiers(const SponsorshipData& sponsorship) {
    const float performance = PlayersRoom::Current().Performance;
    const auto isReached = [performance](int rewardId) {
        return DataManager::SponsorshipRewardData[rewardId].TargetPerformance <= performance;
    };
    // A target that is met exactly counts: a performance of 50 with the targets 20, 50 and 80
    // gives 2.
    return int(std::ranges::count_if(sponsorship.SponsorshipRewardIds, isReached));
}

void RoomSponsorshipButton::OnCreated() {
    _btnSponsorship.Clicked().Add(&RoomPopUpSponsorship::ClaimOrOpen);
}

void RoomSponsorshipButton::OnUpdate() {
    // Null if the room has no sponsorship, so it is checked before it is dereferenced below.
    const SponsorshipData* sponsorship =
        DataManager::SponsorshipData.Find(PlayersRoom::Current().SponsorshipId);
    const bool isComplete = PlayersRoom::IsSponsorshipComplete();
    _panelNone.SetActive(!sponsorship);
    _panelProgress.SetActive(sponsorship && !isComplete);
    _panelComplete.SetActive(isComplete);
    if (sponsorship && !isComplete) ShowSponsorship(*sponsorship);
}

void RoomSponsorshipButton::ShowSponsorship(const SponsorshipData& sponsorship) const {
    _imageSponsorship.Set(AtlasManager::GetSprite(sponsorship.SponsorshipIconPath));
    _textName.Set(sponsorship.SponsorshipName());
    const std::string tierText = LocalizationManager::Get("room_sponsorship_tier");
    _textTier.Set(Format(tierText, CountReachedTiers(sponsorship)));
    ShowProgress(PlayersRoom::SponsorshipProgress(), sponsorship.TargetPerformance);
}

void RoomSponsorshipButton::ShowProgress(double current, double target) const {
    _imageGauge.SetValueSilently(float(current / target));
    // The cast cuts off the fraction, so 199 of 200 shows 99% and 100% doesn't appear too early.
    _textPercentage.Set(Format("{0}%", int(current / target * 100)));
    const double progressPerSecond =
        RoomPerformance::Progress(PlayersRoom::Current().Performance, /*seconds=*/1);
    // Must come before the division below, which needs a rate above zero.
    if (progressPerSecond <= 0) return _textRemainingTime.Set("--:--:--");  // no runner lives in the room
    // With 7325 left at 2 per second, this gives 3662 seconds, shown as 01:01:02. Hours aren't
    // wrapped into days, so 90000 seconds show as 25:00:00.
    const int64_t secondsLeft = int64_t((target - current) / progressPerSecond);
    _textRemainingTime.Set(
        Format("{0:D2}:{1:D2}:{2:D2}", secondsLeft / 3600, secondsLeft / 60 % 60, secondsLeft % 60));
}

}  // namespace Orvanta
