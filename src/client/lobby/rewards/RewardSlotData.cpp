#include "lobby/rewards/RewardSlotData.h"

#include <algorithm>
#include <optional>

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/heroes/HeroData.h"
#include "data/items/ItemData.h"
#include "data/localization/LocalizationManager.h"
#include "foundations/DebugPrint.h"
#include "foundations/Numbers.h"

namespace Orvanta {

namespace {

RarityType RarityOf(const ContentDetailData& content) {
    const auto rarityOfRow = [](const auto* row) { return row ? row->RarityType : RarityType::Common; };
    switch (content.ContentType) {
        case ContentType::PowerUp:
            return rarityOfRow(DataManager::Items.Find(content.ID));
        case ContentType::RunnerSkin:
            return rarityOfRow(DataManager::GetSkin(content.ID));
        case ContentType::RunnerCard:
            return rarityOfRow(DataManager::GetHero(content.ID));
        default:
            return RarityType::Common;
    }
}

const ContentDetailData* FindContent(const std::string& id) {
    const ContentDetailData* content = DataManager::ContentData.Find(ParseNumber<int>(id).value_or(0));
    if (!content) DebugPrint::LogWarning("RewardSlotData", "ContentData not found. ContentId : {0}", id);
    return content;
}

std::optional<RewardSlotData> Read(const frontend::RewardClaimEntry& claim) {
    const ContentDetailData* content = FindContent(claim.contentid());
    if (!content) return {};
    RewardSlotData reward(*content, claim.amount());
    if (claim.replacementcontentid().empty()) return reward;
    const ContentDetailData* replacement = FindContent(claim.replacementcontentid());
    if (!replacement) return {};
    reward.ReplacementContentId = replacement->ID;
    const int replacementPerUnit = claim.replacementamount();
    reward.ReplacementAmount = claim.amount() * replacementPerUnit;
    return reward;
}

}  // namespace

RewardSlotData::RewardSlotData(const ContentDetailData& content, int amount)
    : ContentId(content.ID),
      ContentType(content.ContentType),
      RarityType(RarityOf(content)),
      Amount(amount) {}

// This is usually called right after the player got the reward. If the player already had the runner, the
// backend has replaced the cards with something else. So if the player has the runner now and the cards
// weren't replaced, these cards have unlocked the runner.
bool RewardSlotData::HasUnlockedRunner() const {
    const bool isReplaced = ReplacementContentId != 0;
    return ContentType == ContentType::RunnerCard && !isReplaced &&
           UserDataManager::Instance().UserData.OwnsHero(ContentId);
}

// Returns the name of the reward's type. Empty if the content itself has the same name, as for gold.
std::string RewardSlotData::TypeText() const {
    if (HasUnlockedRunner()) return LocalizationManager::Get("reward_new_runner");
    const ContentDetailData& content = DataManager::ContentData[ContentId];
    return content.ContentName() == content.ContentTypeName() ? "" : content.ContentTypeName();
}

std::string AmountText(int amount) {
    return amount > 1 ? Format("\u00d7{0:N0}", amount) : "";
}

std::vector<RewardSlotData> MergeAndSortRewards(const std::vector<RewardSlotData>& rewards) {
    std::vector<RewardSlotData> sums;
    for (const RewardSlotData& reward : rewards) {
        const auto hasSameContent = [&reward](const RewardSlotData& other) {
            return other.ContentId == reward.ContentId &&
                   other.ReplacementContentId == reward.ReplacementContentId;
        };
        const auto sum = std::ranges::find_if(sums, hasSameContent);
        if (sum == sums.end()) {
            sums.push_back(reward);
            continue;
        }
        sum->Amount += reward.Amount;
        sum->ReplacementAmount += reward.ReplacementAmount;
    }
    // Sorts the rewards by type. Within a type, sorts items by rarity, and other contents by id.
    std::ranges::stable_sort(sums, {}, [](const RewardSlotData& reward) {
        const int order = IsItem(reward.ContentType) ? int(reward.RarityType) : reward.ContentId;
        return std::pair(reward.ContentType, order);
    });
    return sums;
}

std::vector<RewardSlotData> ReadRewards(const RewardClaims& claims) {
    std::vector<RewardSlotData> rewards;
    const auto add = [&rewards](const frontend::RewardClaimEntry& claim) {
        if (const std::optional<RewardSlotData> reward = Read(claim)) rewards.push_back(*reward);
    };
    for (const frontend::RewardClaimEntry& claim : claims) {
        add(claim);
        if (claim.has_spare()) add(claim.spare());  // the cards that were left after unlocking a runner
    }
    return MergeAndSortRewards(rewards);
}

}  // namespace Orvanta
