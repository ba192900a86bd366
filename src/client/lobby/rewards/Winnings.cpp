#include "lobby/rewards/Winnings.h"

#include <google/protobuf/util/json_util.h>

#include <algorithm>
#include <nlohmann/json.hpp>

#include "account/UserDataManager.h"
#include "calls/Call.h"
#include "core/Json.h"
#include "core/Log.h"
#include "data/rewards/LootBoxTierData.h"
#include "data/rewards/RewardData.h"
#include "lobby/rewards/CommonRewardPopupUI.h"
#include "storage/Preferences.h"

namespace Orvanta {

namespace {

constexpr const char* unseenBoxesKey = "UnseenBoxes";

// Points for attendance and missions aren't shown as rewards, because they only lead to other rewards.
bool IsShown(const RewardSlotData& reward) {
    return reward.ContentType != ContentType::WelcomeAttendancePoint &&
           reward.ContentType != ContentType::WeeklyMissionPoint;
}

// Finds out which of the backend's claims belong to which reward. Claims and rewards are in the same order. A
// box has one claim for each of its contents, and all boxes have equally many. Other rewards have one claim.
class ClaimReader {
public:
    ClaimReader(const std::vector<const RewardData*>& rewards, const RewardClaims& claims) : _claims(claims) {
        int boxCount = 0, otherRewardCount = 0;
        for (const RewardData* reward : rewards) {
            if (IsBox(*reward))
                boxCount += reward->Amount;
            else
                ++otherRewardCount;
        }
        if (boxCount > 0) _claimsPerBox = std::max(claims.size() - otherRewardCount, 0) / boxCount;
    }

    static bool IsBox(const RewardData& reward) {
        return DataManager::ContentData[reward.ContentId].ContentType == ContentType::LootBox;
    }
    std::vector<RewardSlotData> ReadBox() { return ReadClaims(_claimsPerBox); }
    // Skips claims of rewards that the caller didn't ask for.
    std::vector<RewardSlotData> ReadReward(int contentId) {
        while (_nextClaim < _claims.size() && _claims[_nextClaim].contentid() != std::to_string(contentId))
            ++_nextClaim;
        return ReadClaims(1);
    }

private:
    std::vector<RewardSlotData> ReadClaims(int count) {
        RewardClaims claims;
        for (; count > 0 && _nextClaim < _claims.size(); --count) {
            *claims.Add() = _claims[_nextClaim];
            ++_nextClaim;
        }
        return ReadRewards(claims);
    }

    const RewardClaims& _claims;
    int _claimsPerBox = 0;
    int _nextClaim = 0;  // index
};

LootBoxTier TierOfBox(int contentId) {
    const LootBoxTierData* row = DataManager::LootBoxTierData.Find(contentId);
    return row ? row->Tier : LootBoxTier::Common;
}

}  // namespace

void Winnings::Add(const std::vector<std::string>& rewardIds, const RewardClaims& claims, int rollCount) {
    _added.push_back({.RewardIds = rewardIds, .Claims = claims, .RollCount = rollCount});
    std::vector<const RewardData*> rewards;
    for (const std::string& id : rewardIds)
        if (const RewardData* reward = DataManager::RewardData.Find(id)) rewards.push_back(reward);
    ClaimReader reader(rewards, claims);
    // Only one of all boxes can be rolled: the first one that is added with rolls.
    const bool hasBoxWithRolls = std::ranges::any_of(_boxes, &LootBoxReward::RollCount);
    int rollsOfNextBox = hasBoxWithRolls ? 0 : rollCount;
    // The reader returns the claims one after the other, in the order of the rewards.
    for (const RewardData* reward : rewards) {
        if (!ClaimReader::IsBox(*reward)) {
            std::ranges::copy_if(reader.ReadReward(reward->ContentId), std::back_inserter(_rewards), IsShown);
            continue;
        }
        for (int i = 0; i < reward->Amount; ++i) {
            _boxes.push_back({.Tier = TierOfBox(reward->ContentId),
                .SlotDataList = reader.ReadBox(),
                .RollCount = rollsOfNextBox});
            rollsOfNextBox = 0;
        }
    }
}

void Winnings::Show(const std::function<void()>& onSeen) const {
    // A few rewards that weren't in a box are shown one by one, after the boxes. If there are more, they are
    // listed together with the contents of the boxes instead.
    constexpr size_t maxShownOneByOne = 5;
    const std::vector<RewardSlotData> rewards = MergeRewards(_rewards);
    std::vector<RewardSlotData> shownWithBoxes, shownAfterBoxes;
    if (rewards.size() > maxShownOneByOne)
        shownWithBoxes = rewards;
    else
        shownAfterBoxes = rewards;

    if (HasBoxes()) StoreUnseen();
    const auto onBoxesSeen = [onSeen, shownAfterBoxes, hasBoxes = HasBoxes()] {
        // Without boxes, nothing was stored above, and the stored boxes may be those of another player.
        if (hasBoxes) Preferences().Delete(unseenBoxesKey);
        CommonRewardPopupUI::Open(shownAfterBoxes, onSeen);
    };
    LootBoxRewardUI::Open(_boxes, onBoxesSeen, shownWithBoxes);
}

void Winnings::StoreUnseen() const {
    Json gifts = Json::array();
    for (const AddedRewards& added : _added) {
        Frontend::TaskClaimEntry entry;
        *entry.mutable_rewardclaims() = added.Claims;
        std::string claims;
        if (!google::protobuf::util::MessageToJsonString(entry, &claims).ok()) return;
        gifts.push_back({{"rewards", added.RewardIds}, {"rolls", added.RollCount}, {"claims", claims}});
    }
    const Json unseen = {{"player", UserDataManager::Instance().UserData.UserId}, {"gifts", gifts}};
    Preferences().Set(unseenBoxesKey, WriteJson(unseen));
    Preferences().Save();
}

Winnings Winnings::LoadUnseen() {
    Winnings unseen;
    const std::string text = Preferences().Get(unseenBoxesKey, "");
    if (text.empty()) return unseen;
    try {
        const Json stored = ParseJson(text, unseenBoxesKey);
        const bool isOfThisPlayer = Read(stored, "player", "") == UserDataManager::Instance().UserData.UserId;
        if (!isOfThisPlayer) return unseen;
        for (const Json& added : stored.at("gifts")) {  // see StoreUnseen
            Frontend::TaskClaimEntry entry;
            if (google::protobuf::util::JsonStringToMessage(Read(added, "claims", ""), &entry).ok())
                unseen.Add(added.at("rewards"), entry.rewardclaims(), Read(added, "rolls", 0));
        }
    } catch (const std::exception&) {
        LogCurrentException("Can't read the list of unopened boxes");
    }
    Preferences().Delete(unseenBoxesKey);
    return unseen;
}

}  // namespace Orvanta
