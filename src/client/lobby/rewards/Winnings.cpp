#include "lobby/rewards/Winnings.h"

#include <google/protobuf/util/json_util.h>

#include <algorithm>
#include <nlohmann/json.hpp>
#include <optional>

#include "account/UserDataManager.h"
#include "calls/Call.h"
#include "core/Json.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/rewards/LootBoxTierData.h"
#include "data/rewards/RewardData.h"
#include "lobby/rewards/CommonRewardPopupUI.h"
#include "storage/Preferences.h"

namespace Orvanta {

namespace {

// The field that lists the added rewards in the JSON of StoreUnseen. Its name must stay the same, because
// players' devices may have such JSON.
constexpr const char* AdditionsKey = "gifts";

// Returns the key of the preference that contains the unseen boxes of the current player. Several players can
// use this device.
std::string UnseenBoxesKey() {
    return Format("UnseenBoxes {0}", UserDataManager::Instance().UserData.UserId);
}

// Returns whether the reward consists of points for attendance or missions.
bool ArePoints(const RewardSlotData& reward) {
    return reward.ContentType == ContentType::WelcomeAttendancePoint ||
           reward.ContentType == ContentType::WeeklyMissionPoint;
}

// A claim is an entry in the backend's list of what it has granted to the player. This class finds out which
// claims belong to which reward. Claims and rewards are in the same order. A box has one claim for each of
// its contents, and all boxes have the same number of contents. Other rewards have one claim.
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
    std::vector<RewardSlotData> ReadNextBox() { return ReadClaims(_claimsPerBox); }
    // Returns what the player got for the next reward with this content. This is usually one thing, but can
    // be two: if a runner needed only 20 of 30 cards, the player got 20 cards, and something else for the
    // other 10. Skips claims with other contents, which belong to rewards that the caller didn't ask for.
    std::vector<RewardSlotData> ReadNextReward(int contentId) {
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

// Returns the rewards with these ids. Ids that aren't in the table are left out.
std::vector<const RewardData*> FindRewards(const std::vector<std::string>& ids) {
    std::vector<const RewardData*> rewards;
    for (const std::string& id : ids)
        if (const RewardData* reward = DataManager::RewardData.Find(id)) rewards.push_back(reward);
    return rewards;
}

LootBoxTier TierOfBox(int contentId) {
    const LootBoxTierData* row = DataManager::LootBoxTierData.Find(contentId);
    return row ? row->Tier : LootBoxTier::Common;
}

// Returns the claims as JSON. Protobuf only converts whole messages, so the claims are put into one.
std::optional<std::string> ClaimsToJson(const RewardClaims& claims) {
    Frontend::TaskClaimEntry message;
    *message.mutable_rewardclaims() = claims;
    std::string json;
    if (!google::protobuf::util::MessageToJsonString(message, &json).ok()) return std::nullopt;
    return json;
}

std::optional<RewardClaims> ClaimsFromJson(const std::string& json) {
    Frontend::TaskClaimEntry message;
    if (!google::protobuf::util::JsonStringToMessage(json, &message).ok()) return std::nullopt;
    return message.rewardclaims();
}

}  // namespace

void Winnings::Add(const std::vector<std::string>& rewardIds, const RewardClaims& claims, int rollCount) {
    _additions.push_back({rewardIds, claims, rollCount});  // StoreUnseen needs them
    const std::vector<const RewardData*> rewards = FindRewards(rewardIds);
    // `claims` is one list for all rewards, in the same order. The reader returns it reward by reward.
    ClaimReader reader(rewards, claims);
    for (const RewardData* reward : rewards) {
        if (ClaimReader::IsBox(*reward)) {
            for (int i = 0; i < reward->Amount; ++i)
                AddBox(TierOfBox(reward->ContentId), reader.ReadNextBox(), rollCount);
        } else {
            // Points aren't shown, because they only lead to other rewards.
            for (const RewardSlotData& received : reader.ReadNextReward(reward->ContentId))
                if (!ArePoints(received)) _rewards.push_back(received);
        }
    }
}

// Before the box opens, the player can roll it `rollCount` times to raise the tier that it shows. Only one of
// all boxes can be rolled: the first one that is added with a `rollCount`. For later boxes, `rollCount` is
// ignored.
void Winnings::AddBox(LootBoxTier tier, std::vector<RewardSlotData> contents, int rollCount) {
    const auto canBeRolled = [](const LootBoxReward& box) { return box.RollCount > 0; };
    const bool hasBoxWithRolls = std::ranges::any_of(_boxes, canBeRolled);
    _boxes.push_back(
        {.Tier = tier, .SlotDataList = std::move(contents), .RollCount = hasBoxWithRolls ? 0 : rollCount});
}

void Winnings::Show(const std::function<void()>& onSeen) const {
    // A few rewards that weren't in a box are shown one by one, after the boxes. If there are more, they are
    // listed together with the contents of the boxes instead.
    constexpr size_t maxShownOneByOne = 5;
    const std::vector<RewardSlotData> rewards = MergeAndSortRewards(_rewards);
    std::vector<RewardSlotData> shownWithBoxes, shownAfterBoxes;
    if (rewards.size() > maxShownOneByOne)
        shownWithBoxes = rewards;
    else
        shownAfterBoxes = rewards;

    const bool hasBoxes = HasBoxes();
    if (hasBoxes) StoreUnseen();  // the player may close the game before all boxes are open
    const auto showRemainingRewards = [onSeen, shownAfterBoxes, hasBoxes, key = UnseenBoxesKey()] {
        if (hasBoxes) {
            Preferences().Delete(key);
            Preferences().Save();  // otherwise, a crash would make the boxes appear again
        }
        CommonRewardPopupUI::Open(shownAfterBoxes, onSeen);
    };
    // If `_boxes` and `shownWithBoxes` are empty, this calls showRemainingRewards at once.
    LootBoxRewardUI::Open(_boxes, /*onClose=*/showRemainingRewards, shownWithBoxes);
}

// Stores the arguments of all calls of Add on the device, so that AddAndRemoveStored can repeat the calls
// after a restart. Stores nothing if some claims can't be converted to JSON.
void Winnings::StoreUnseen() const {
    Json additions = Json::array();
    for (const Addition& addition : _additions) {
        const std::optional<std::string> claims = ClaimsToJson(addition.Claims);
        if (!claims) return;
        additions.push_back(
            {{"rewards", addition.RewardIds}, {"rolls", addition.RollCount}, {"claims", *claims}});
    }
    const Json unseen = {{"player", UserDataManager::Instance().UserData.UserId}, {AdditionsKey, additions}};
    Preferences().Set(UnseenBoxesKey(), WriteJson(unseen));
    Preferences().Save();
}

Winnings Winnings::LoadAndRemoveUnseen() {
    Winnings unseen;
    unseen.AddAndRemoveStored("UnseenBoxes");  // where older versions stored the boxes of the last player
    unseen.AddAndRemoveStored(UnseenBoxesKey());
    return unseen;
}

// Adds the rewards that are stored under this key, and removes them from the device, even if they can't be
// read. Does nothing if they belong to another player, because older versions used one key for all players.
void Winnings::AddAndRemoveStored(const std::string& key) {
    const std::string text = Preferences().Get(key, "");
    if (text.empty()) return;
    try {
        const Json stored = ParseJson(text, key);
        const bool isOfThisPlayer = Read(stored, "player", "") == UserDataManager::Instance().UserData.UserId;
        if (!isOfThisPlayer) return;
        for (const Json& addition : stored.at(AdditionsKey)) {
            const std::optional<RewardClaims> claims = ClaimsFromJson(Read(addition, "claims", ""));
            if (claims) Add(addition.at("rewards"), *claims, Read(addition, "rolls", 0));
        }
    } catch (const std::exception&) {
        LogCurrentException("Can't read the list of unopened boxes");
    }
    Preferences().Delete(key);  // Show stores the rewards again until the player has seen them
}

}  // namespace Orvanta
