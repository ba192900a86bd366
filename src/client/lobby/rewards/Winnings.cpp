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

// Assigns the backend's claims to the rewards of the tables, which are in the same order. A box has a claim
// for each of its contents, and each box has the same number of them. Any other reward has one claim. Claims
// of rewards that the caller didn't ask for are skipped.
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

}  // namespace

void Winnings::Add(const std::vector<std::string>& rewardIds, const RewardClaims& claims, int rollCount) {
    _added.push_back({.RewardIds = rewardIds, .Claims = claims, .RollCount = rollCount});
    std::vector<const RewardData*> rewards;
    for (const std::string& id : rewardIds)
        if (const RewardData* reward = DataManager::RewardData.Find(id)) rewards.push_back(reward);
    ClaimReader reader(rewards, claims);
    const bool hasBoxWithRolls = std::ranges::any_of(_boxes, &LootBoxReward::RollCount);
    int rollsOfNextBox = hasBoxWithRolls ? 0 : rollCount;
    for (const RewardData* reward : rewards) {
        if (!ClaimReader::IsBox(*reward)) {
            std::ranges::copy_if(reader.ReadReward(reward->ContentId), std::back_inserter(_rewards), IsShown);
            continue;
        }
        const LootBoxTierData* tier = DataManager::LootBoxTierData.Find(reward->ContentId);
        for (int i = 0; i < reward->Amount; ++i) {
            _boxes.push_back({.Tier = tier ? tier->Tier : LootBoxTier::Common,
                .SlotDataList = reader.ReadBox(),
                .RollCount = rollsOfNextBox});
            rollsOfNextBox = 0;
        }
    }
}

void Winnings::Show(const std::function<void()>& onSeen) const {
    // Rewards that weren't in a box are shown one by one. If there are many, they are instead listed together
    // with the contents of the boxes.
    constexpr size_t maxShownOneByOne = 5;
    const std::vector<RewardSlotData> rewards = MergeRewards(_rewards);
    std::vector<RewardSlotData> shownWithBoxes, shownAfterBoxes;
    if (rewards.size() > maxShownOneByOne)
        shownWithBoxes = rewards;
    else
        shownAfterBoxes = rewards;

    if (HasBoxes()) StoreUnseen();
    const auto onBoxesSeen = [onSeen, shownAfterBoxes] {
        Preferences().Delete(unseenBoxesKey);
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
        for (const Json& gift : stored.at("gifts")) {
            Frontend::TaskClaimEntry entry;
            if (google::protobuf::util::JsonStringToMessage(Read(gift, "claims", ""), &entry).ok())
                unseen.Add(gift.at("rewards"), entry.rewardclaims(), Read(gift, "rolls", 0));
        }
    } catch (const std::exception&) {
        LogCurrentException("Can't read the list of unopened boxes");
    }
    Preferences().Delete(unseenBoxesKey);
    return unseen;
}

}  // namespace Orvanta
