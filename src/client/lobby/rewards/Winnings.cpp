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

constexpr const char* unseenKey = "UnseenBoxes";

// Points only lead to other rewards and aren't shown as rewards themselves.
bool IsShown(const RewardSlotData& reward) {
    return reward.ContentType != ContentType::WelcomeAttendancePoint &&
           reward.ContentType != ContentType::WeeklyMissionPoint;
}

// Assigns the backend's claims to the rewards of the tables, which are in the same order. A reward has one
// claim, but a box has one for each of its contents. Claims of rewards that the caller didn't ask for are
// skipped.
class ClaimsInOrder {
public:
    ClaimsInOrder(const std::vector<const RewardData*>& rewards, const RewardClaims& claims)
        : _claims(claims) {
        int boxes = 0, others = 0;
        for (const RewardData* reward : rewards) (IsBox(*reward) ? boxes += reward->Amount : ++others);
        if (boxes > 0) _inEachBox = std::max(claims.size() - others, 0) / boxes;
    }

    static bool IsBox(const RewardData& reward) {
        return DataManager::ContentData[reward.ContentId].ContentType == ContentType::LootBox;
    }
    std::vector<RewardSlotData> NextBox() { return Next(_inEachBox); }
    std::vector<RewardSlotData> NextThing(int contentId) {
        while (_taken < _claims.size() && _claims[_taken].contentid() != std::to_string(contentId)) ++_taken;
        return Next(1);
    }

private:
    std::vector<RewardSlotData> Next(int count) {
        RewardClaims next;
        for (; count > 0 && _taken < _claims.size(); --count) *next.Add() = _claims[_taken++];
        return ReadRewards(next);
    }

    const RewardClaims& _claims;
    int _inEachBox = 0, _taken = 0;
};

}  // namespace

void Winnings::Add(const std::vector<std::string>& rewardIds, const RewardClaims& claims, int rolls) {
    _gifts.push_back({rewardIds, claims, rolls});
    std::vector<const RewardData*> rewards;
    for (const std::string& id : rewardIds)
        if (const RewardData* reward = DataManager::RewardData.Find(id)) rewards.push_back(reward);
    ClaimsInOrder given(rewards, claims);
    if (std::ranges::any_of(_boxes, &LootBoxReward::RollCount)) rolls = 0;
    for (const RewardData* reward : rewards) {
        if (!ClaimsInOrder::IsBox(*reward)) {
            std::ranges::copy_if(given.NextThing(reward->ContentId), std::back_inserter(_rewards), IsShown);
            continue;
        }
        const LootBoxTierData* tier = DataManager::LootBoxTierData.Find(reward->ContentId);
        for (int i = 0; i < reward->Amount; ++i)
            _boxes.push_back(
                {tier ? tier->Tier : LootBoxTier::Common, given.NextBox(), std::exchange(rolls, 0)});
    }
}

void Winnings::Show(const std::function<void()>& onSeen) const {
    constexpr size_t mostOneByOne = 5;
    const std::vector<RewardSlotData> rewards = SumUp(_rewards);
    if (HasBoxes()) Remember();
    const auto afterBoxes = [onSeen](const std::vector<RewardSlotData>& rest) {
        Preferences().Delete(unseenKey);
        CommonRewardPopupUI::Open(rest, onSeen);
    };
    if (rewards.size() > mostOneByOne)
        return LootBoxRewardUI::Open(
            _boxes, [afterBoxes] { afterBoxes({}); }, rewards);
    LootBoxRewardUI::Open(_boxes, [afterBoxes, rewards] { afterBoxes(rewards); });
}

void Winnings::Remember() const {
    Json gifts = Json::array();
    for (const Gift& gift : _gifts) {
        Frontend::TaskClaimEntry entry;
        *entry.mutable_rewardclaims() = gift.Claims;
        std::string claims;
        if (!google::protobuf::util::MessageToJsonString(entry, &claims).ok()) return;
        gifts.push_back({{"rewards", gift.RewardIds}, {"rolls", gift.Rolls}, {"claims", claims}});
    }
    const Json unseen = {{"player", UserDataManager::Instance().UserData.UserId}, {"gifts", gifts}};
    Preferences().Set(unseenKey, WriteJson(unseen));
    Preferences().Save();
}

Winnings Winnings::LeftUnseen() {
    Winnings left;
    const std::string text = Preferences().Get(unseenKey, "");
    if (text.empty()) return left;
    Preferences().Delete(unseenKey);
    try {
        const Json unseen = ParseJson(text, unseenKey);
        if (Read(unseen, "player", "") != UserDataManager::Instance().UserData.UserId) return left;
        for (const Json& gift : unseen.at("gifts")) {
            Frontend::TaskClaimEntry entry;
            if (google::protobuf::util::JsonStringToMessage(Read(gift, "claims", ""), &entry).ok())
                left.Add(gift.at("rewards"), entry.rewardclaims(), Read(gift, "rolls", 0));
        }
    } catch (const std::exception&) {
        LogCurrentException("Nobody knows which boxes are left to be seen");
    }
    return left;
}

}  // namespace Orvanta
