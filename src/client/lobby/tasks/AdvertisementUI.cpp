/*
 * Builds the day's list of advertisements from the player's account and passes it to the scroll
 * list. The check for a claimable advertisement uses the same list, so it agrees with the buttons
 * on the page.
 */
#include "lobby/tasks/AdvertisementUI.h"

#include "account/UserDataManager.h"
#include "hosted/Ads.h"

namespace Orvanta {

REGISTER_COMPONENT(AdvertisementUI)

// Only the first advertisement that isn't claimed can be watched.
static std::vector<AdvertisementSlotData> AdvertisementsOfTheDay() {
    const UserData& player = UserDataManager::Instance().UserData;
    std::vector<AdvertisementSlotData> slots;
    // Stays true up to and including the first unclaimed advertisement. For claimed, unclaimed,
    // unclaimed, the values of Available are false, true, false, provided that an advertisement
    // can be shown.
    bool areAllPreviousClaimed = true;
    for (const RewardedAd& advertisement : player.RewardedAds) {
        const AdvertisementData* row = DataManager::AdvertisementData.Find(advertisement.TaskId);
        // An advertisement without a data row is left out and doesn't block the ones after it.
        if (!row) continue;
        const bool isClaimed = player.HasClaimed(row->TaskId);
        slots.push_back({.AdvertisementData = *row,
            .Available = areAllPreviousClaimed && !isClaimed && Ads->IsAvailable(),
            .IsClaimed = isClaimed});
        if (!isClaimed) areAllPreviousClaimed = false;
    }
    return slots;
}

bool AdvertisementUI::HasClaimableAd() {
    return std::ranges::any_of(AdvertisementsOfTheDay(), &AdvertisementSlotData::Available);
}

void AdvertisementUI::UpdateData() {
    _scrollListUI->SetData(AdvertisementsOfTheDay());
}

double AdvertisementUI::SecondsLeft() const {
    const UserData& player = UserDataManager::Instance().UserData;
    // Without advertisements there is no expiration to read, so the countdown runs to the next
    // day. Otherwise the first one's expiration counts for the whole page.
    if (player.RewardedAds.empty()) return player.TimeUntilNextDay();
    return Time().SecondsUntil(player.RewardedAds.front().Expiration);
}

}  // namespace Orvanta
