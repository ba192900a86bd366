#include "rules/Rewards.h"

#include <optional>
#include <ranges>

#include "data/constants/SupplyConsts.h"
#include "data/items/ItemData.h"
#include "data/progression/AccountLevelData.h"
#include "data/progression/BattlePassData.h"
#include "data/progression/MasteryLevelData.h"
#include "data/progression/MissionData.h"
#include "data/progression/OtherTaskData.h"
#include "data/progression/WelcomeAttendanceData.h"
#include "data/rewards/ContentDetailData.h"
#include "data/rewards/LootBoxContentData.h"
#include "data/rewards/RewardData.h"
#include "rules/BattlePass.h"
#include "rules/Collection.h"
#include "rules/DrawByWeight.h"
#include "rules/SaturatingAdd.h"

namespace Orvanta::Backend {

namespace {

// Returns whether the player can get the reward from a loot box. Loot boxes contain only rewards that are
// useful to the player, and no items that need a higher account level.
bool CanBeInLootBox(const commons::UserState& state, const std::string& rewardId) {
    const ItemData* item = DataManager::Items.Find(DataManager::RewardData[rewardId].ContentId);
    const bool isUnlocked = !item || item->UnlockAccountLevel <= state.userdata().accountlevel();
    return isUnlocked && !IsReplaced(state, rewardId);
}

const std::string& DrawFromBox(const commons::UserState& state, int boxContentId) {
    std::vector<const LootBoxContentData*> possible;
    for (const LootBoxContentData& row : *DataManager::LootBoxContentData)
        if (row.BoxContentId == boxContentId && CanBeInLootBox(state, row.RewardId)) possible.push_back(&row);
    if (possible.empty())
        throw std::runtime_error(
            "LootBoxContentData has no possible reward for box " + std::to_string(boxContentId));
    return DrawByWeight(possible)->RewardId;
}

void OpenLootBoxes(commons::UserState& state, int boxContentId, int boxes, Granted& granted) {
    const int rewards = boxes * DataManager::SupplyConsts->LootBoxDraws;
    for (int i = 0; i < rewards; ++i) {
        const std::string& rewardId = DrawFromBox(state, boxContentId);
        Grant(state, rewardId, granted);
    }
}

// Changes the type of the pass from `oldType` to `newType`. Does nothing if the pass has another type. The
// shop then rejects the purchase, because it has no effect.
void UpgradePass(commons::BattlePass& pass, std::string_view oldType, const char* newType) {
    if (pass.type() == oldType) pass.set_type(newType);
}

void GiveContent(commons::UserState& state, const ContentDetailData& content, int amount) {
    commons::UserData& userData = *state.mutable_userdata();
    commons::BattlePass& pass = *state.mutable_battlepass();
    switch (content.ContentType) {
        case ContentType::Gold:
            return userData.set_gold(SaturatingAdd(userData.gold(), amount));
        case ContentType::Gem:
            return userData.set_gem(SaturatingAdd(userData.gem(), amount));
        case ContentType::RunnerMaterial:
            return userData.set_heromaterial(SaturatingAdd(userData.heromaterial(), amount));
        case ContentType::BoxTicket:
            return userData.set_boxticket(SaturatingAdd(userData.boxticket(), amount));
        case ContentType::SuperCoin:
            return userData.set_supercoin(SaturatingAdd(userData.supercoin(), amount));
        case ContentType::AccountExp:
            return userData.set_accountexp(SaturatingAdd(userData.accountexp(), amount));
        case ContentType::PowerUp:
            return GiveItem(state, content.ID, amount);
        case ContentType::RunnerCard:
            return GiveRunnerCards(state, content.ID, amount);
        case ContentType::RunnerSkin:
            return GiveSkin(state, content.ID);
        case ContentType::LootBox:
            return;  // Grant gives the contents instead
        case ContentType::BattlePassVIP:
            return UpgradePass(pass, "Normal", "VIP");
        case ContentType::BattlePassVVIP1:
            return UpgradePass(pass, "Normal", "VVIP");
        case ContentType::BattlePassVVIP2:
            return UpgradePass(pass, "VIP", "VVIP");
        case ContentType::BattlePassPoint:
            return pass.set_pass_points(SaturatingAdd(pass.pass_points(), amount));
        case ContentType::BattlePassSkip:
            return SkipPassSteps(pass, amount);
        case ContentType::WeeklyMissionPoint:
            return state.set_weeklymissionpoint(SaturatingAdd(state.weeklymissionpoint(), amount));
        case ContentType::WelcomeAttendancePoint:
            return state.set_welcomeattendancepoint(SaturatingAdd(state.welcomeattendancepoint(), amount));
        case ContentType::RemoveAds:
            return state.set_removeads(true);
        case ContentType::DailyPuzzleLife:
            return state.set_dailypuzzlelifecount(SaturatingAdd(state.dailypuzzlelifecount(), amount));
        case ContentType::ChallengeEasyLife:
            return state.set_challengeeasylifecount(SaturatingAdd(state.challengeeasylifecount(), amount));
        case ContentType::ChallengeNormalLife:
            return state.set_challengenormallifecount(
                SaturatingAdd(state.challengenormallifecount(), amount));
        case ContentType::ChallengeHardLife:
            return state.set_challengehardlifecount(SaturatingAdd(state.challengehardlifecount(), amount));
    }
}

// Gives the account `replacement` instead of the content in `entry`. For 3 cards, the account gets
// `replacement` 3 times.
void GiveReplacement(
    commons::UserState& state, frontend::RewardClaimEntry& entry, const RewardData& replacement) {
    const ContentDetailData& content = DataManager::ContentData[replacement.ContentId];
    GiveContent(state, content, entry.amount() * replacement.Amount);
    entry.set_replacementcontentid(std::to_string(replacement.ContentId));
    entry.set_replacementamount(replacement.Amount);
}

// Called when the player has got cards of a runner. Once the runner is unlocked, cards are useless, so those
// that are left are exchanged for another reward. `cards` is the response's entry for the new cards, to which
// the exchange is added.
void ExchangeCardsLeftAfterUnlocking(
    commons::UserState& state, int heroId, frontend::RewardClaimEntry& cards) {
    commons::HeroEntry* runner = FindUnlockedRunner(state, std::to_string(heroId));
    if (!runner || runner->cardcount() == 0) return;
    frontend::RewardClaimEntry& spareCards = *cards.mutable_spare();
    spareCards.set_contentid(cards.contentid());
    spareCards.set_amount(runner->cardcount());
    const std::string& rewardPerCard = DataManager::SupplyConsts->OwnedRunnerCardReward;
    GiveReplacement(state, spareCards, DataManager::RewardData[rewardPerCard]);
    runner->set_cardcount(0);
}

RewardData GoldForCard(int itemId) {
    const auto rows = std::views::values(*DataManager::ContentData);
    const auto gold = std::ranges::find(rows, ContentType::Gold, &ContentDetailData::ContentType);
    const RarityType rarity = DataManager::Items[itemId].RarityType;
    return {.ContentId = (*gold).ID, .Amount = DataManager::DismantleData[rarity].Gold};
}

// Returns what the player gets instead of a skin that they already have, a card of an unlocked runner, or a
// card of an item that needs no more cards. Returns nullopt for other content.
std::optional<RewardData> ReplacementIfAlreadyOwned(
    const commons::UserState& state, const ContentDetailData& content) {
    const SupplyConsts& supply = *DataManager::SupplyConsts;
    if (content.ContentType == ContentType::RunnerSkin && HasSkin(state, content.ID))
        return DataManager::RewardData[supply.OwnedSkinReward];
    if (content.ContentType == ContentType::RunnerCard && HasUnlockedRunner(state, content.ID))
        return DataManager::RewardData[supply.OwnedRunnerCardReward];
    if (content.ContentType == ContentType::PowerUp && HasAllCards(state, content.ID))
        return GoldForCard(content.ID);
    return std::nullopt;
}

}  // namespace

std::vector<std::string> RewardsOf(const std::string& taskId) {
    std::vector<std::string> rewardIds;
    // Task ids are unique, so only one row of all these tables can match.
    const auto searchTable = [&](const auto& table) {
        for (const auto& [key, row] : table)
            if (row.TaskId == taskId) rewardIds = row.RewardIds;
    };
    searchTable(DataManager::AccountLevelData);
    searchTable(DataManager::DailyMissionData);
    searchTable(DataManager::BattlePassData);
    searchTable(DataManager::WelcomeAttendanceData);
    searchTable(DataManager::EventData);
    searchTable(DataManager::MailTaskData);
    searchTable(DataManager::OtherTaskData);
    searchTable(DataManager::ClaimableLootBoxTaskData);
    searchTable(DataManager::AdvertisementData);
    for (const auto& [heroId, levels] : DataManager::MasteryLevelData) searchTable(levels);
    return rewardIds;
}

bool IsReplaced(const commons::UserState& state, const std::string& rewardId) {
    const int contentId = DataManager::RewardData[rewardId].ContentId;
    return ReplacementIfAlreadyOwned(state, DataManager::ContentData[contentId]).has_value();
}

void Grant(commons::UserState& state, const std::string& rewardId, Granted& granted) {
    const RewardData& reward = DataManager::RewardData[rewardId];
    const ContentDetailData& content = DataManager::ContentData[reward.ContentId];
    if (content.ContentType == ContentType::LootBox)
        return OpenLootBoxes(state, content.ID, reward.Amount, granted);
    frontend::RewardClaimEntry& entry = *granted.Add();
    entry.set_contentid(std::to_string(content.ID));
    entry.set_amount(reward.Amount);
    const std::optional<RewardData> replacement = ReplacementIfAlreadyOwned(state, content);
    if (replacement) return GiveReplacement(state, entry, *replacement);  // adds it to the entry
    GiveContent(state, content, reward.Amount);
    if (content.ContentType == ContentType::RunnerCard)
        ExchangeCardsLeftAfterUnlocking(state, content.ID, entry);
}

void Grant(commons::UserState& state, const std::string& rewardId) {
    Granted unused;
    Grant(state, rewardId, unused);
}

}  // namespace Orvanta::Backend
