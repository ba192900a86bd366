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

// Assigns the backend's claims to the rewards of the tables, which are in the same order. A reward has one
// claim, but a box has one for each of its contents. Claims of rewards that the caller didn't ask for are
// skipped.
class ClaimReader {
public:
    ClaimReader(const std::vector<const RewardData*>& rewards, const RewardClaims& claims) : _claims(claims) {
        int boxes = 0, others = 0;
        for (const RewardData* reward : rewards) {
            if (IsBox(*reward))
                boxes += reward->Amount;
            else
                ++others;
        }
        if (boxes > 0) _claimsPerBox = std::max(claims.size() - others, 0) / boxes;
    }

    static bool IsBox(const RewardData& reward) {
        return DataManager::ContentData[reward.ContentId].ContentType == ContentType::LootBox;
    }
    std::vector<RewardSlotData> NextBox() { return ReadNext(_claimsPerBox); }
    std::vector<RewardSlotData> NextReward(int contentId) {
        while (_next < _claims.size() && _claims[_next].contentid() != std::to_string(contentId)) ++_next;
        return ReadNext(1);
    }

private:
    std::vector<RewardSlotData> ReadNext(int count) {
        RewardClaims next;
        for (; count > 0 && _next < _claims.size(); --count) *next.Add() = _claims[_next++];
        return ReadRewards(next);
    }

    const RewardClaims& _claims;
    int _claimsPerBox = 0, _next = 0;
};

}  // namespace

void Winnings::Add(const std::vector<std::string>& rewardIds, const RewardClaims& claims, int rolls) {
    _gifts.push_back({rewardIds, claims, rolls});
    std::vector<const RewardData*> rewards;
    for (const std::string& id : rewardIds)
        if (const RewardData* reward = DataManager::RewardData.Find(id)) rewards.push_back(reward);
    ClaimReader reader(rewards, claims);
    if (std::ranges::any_of(_boxes, &LootBoxReward::RollCount)) rolls = 0;
    for (const RewardData* reward : rewards) {
        if (!ClaimReader::IsBox(*reward)) {
            std::ranges::copy_if(reader.NextReward(reward->ContentId), std::back_inserter(_rewards), IsShown);
            continue;
        }
        const LootBoxTierData* tier = DataManager::LootBoxTierData.Find(reward->ContentId);
        for (int i = 0; i < reward->Amount; ++i)
            _boxes.push_back(
                {tier ? tier->Tier : LootBoxTier::Common, reader.NextBox(), std::exchange(rolls, 0)});
    }
}

void Winnings::Show(const std::function<void()>& onSeen) const {
    constexpr size_t maxShownOneByOne = 5;
    const std::vector<RewardSlotData> rewards = MergeRewards(_rewards);
    if (HasBoxes()) StoreUnseen();
    const auto afterBoxes = [onSeen](const std::vector<RewardSlotData>& rest) {
        Preferences().Delete(unseenBoxesKey);
        CommonRewardPopupUI::Open(rest, onSeen);
    };
    if (rewards.size() > maxShownOneByOne)
        return LootBoxRewardUI::Open(
            _boxes, [afterBoxes] { afterBoxes({}); }, rewards);
    LootBoxRewardUI::Open(_boxes, [afterBoxes, rewards] { afterBoxes(rewards); });
}

void Winnings::StoreUnseen() const {
    Json gifts = Json::array();
    for (const Gift& gift : _gifts) {
        Frontend::TaskClaimEntry entry;
        *entry.mutable_rewardclaims() = gift.Claims;
        std::string claims;
        if (!google::protobuf::util::MessageToJsonString(entry, &claims).ok()) return;
        gifts.push_back({{"rewards", gift.RewardIds}, {"rolls", gift.Rolls}, {"claims", claims}});
    }
    const Json unseen = {{"player", UserDataManager::Instance().UserData.UserId}, {"gifts", gifts}};
    Preferences().Set(unseenBoxesKey, WriteJson(unseen));
    Preferences().Save();
}

Winnings Winnings::LoadUnseen() {
    Winnings left;
    const std::string text = Preferences().Get(unseenBoxesKey, "");
    if (text.empty()) return left;
    try {
        const Json unseen = ParseJson(text, unseenBoxesKey);
        if (Read(unseen, "player", "") != UserDataManager::Instance().UserData.UserId) return left;
        for (const Json& gift : unseen.at("gifts")) {
            Frontend::TaskClaimEntry entry;
            if (google::protobuf::util::JsonStringToMessage(Read(gift, "claims", ""), &entry).ok())
                left.Add(gift.at("rewards"), entry.rewardclaims(), Read(gift, "rolls", 0));
        }
    } catch (const std::exception&) {
        LogCurrentException("Can't read the list of unopened boxes");
    }
    Preferences().Delete(unseenBoxesKey);
    return left;
}

}  // namespace Orvanta
