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

// Returns whether the reward can come out of a loot box. Rewards that the player has no use for are excluded,
// and power-ups that need a higher account level.
bool CanBeInLootBox(const commons::UserState& state, const std::string& rewardId) {
    const ItemData* powerUp = DataManager::Items.Find(DataManager::RewardData[rewardId].ContentId);
    const bool isUnlocked = !powerUp || powerUp->UnlockAccountLevel <= state.userdata().accountlevel();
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

// Changes the type of the pass. Does nothing if the player has another type than `from`; then the product
// can't be bought either.
void UpgradePass(commons::BattlePass& pass, std::string_view from, const char* to) {
    if (pass.type() == from) pass.set_type(to);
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
            return GivePowerUp(state, content.ID, amount);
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

void Replace(commons::UserState& state, frontend::RewardClaimEntry& entry, const RewardData& unit) {
    GiveContent(state, DataManager::ContentData[unit.ContentId], entry.amount() * unit.Amount);
    entry.set_replacementcontentid(std::to_string(unit.ContentId));
    entry.set_replacementamount(unit.Amount);
}

// Exchanges the cards that are left over when a runner has been unlocked. That happens if the player had some
// of them before buying all that are needed.
void ExchangeSpareCards(commons::UserState& state, int heroId, frontend::RewardClaimEntry& cards) {
    commons::HeroEntry* runner = FindRunner(state, std::to_string(heroId));
    if (!runner || runner->level() == 0 || runner->cardcount() == 0) return;
    const RewardData& each = DataManager::RewardData[DataManager::SupplyConsts->OwnedRunnerCardReward];
    frontend::RewardClaimEntry& spare = *cards.mutable_spare();
    spare.set_contentid(cards.contentid());
    spare.set_amount(runner->cardcount());
    Replace(state, spare, each);
    runner->set_cardcount(0);
}

RewardData GoldForCard(int itemId) {
    const auto rows = std::views::values(*DataManager::ContentData);
    const auto gold = std::ranges::find(rows, ContentType::Gold, &ContentDetailData::ContentType);
    return {.ContentId = (*gold).ID,
        .Amount = DataManager::DismantleData[DataManager::Items[itemId].RarityType].Gold};
}

// Returns what the player gets instead of each unit of the content; nullopt if the content itself is given.
std::optional<RewardData> Replacement(const commons::UserState& state, const ContentDetailData& content) {
    const SupplyConsts& supply = *DataManager::SupplyConsts;
    if (content.ContentType == ContentType::RunnerSkin && HasSkin(state, content.ID))
        return DataManager::RewardData[supply.OwnedSkinReward];
    if (content.ContentType == ContentType::RunnerCard && HasRunner(state, content.ID))
        return DataManager::RewardData[supply.OwnedRunnerCardReward];
    if (content.ContentType == ContentType::PowerUp && HasAllCards(state, content.ID))
        return GoldForCard(content.ID);
    return {};
}

}  // namespace

std::vector<std::string> RewardsOf(const std::string& taskId) {
    std::vector<std::string> rewards;
    const auto search = [&](const auto& rows) {
        for (const auto& row : rows)
            if (row.TaskId == taskId) rewards = row.RewardIds;
    };
    const auto searchAll = [&search](const auto&... tables) { (search(std::views::values(*tables)), ...); };
    searchAll(DataManager::AccountLevelData, DataManager::DailyMissionData, DataManager::BattlePassData,
        DataManager::WelcomeAttendanceData, DataManager::EventData, DataManager::MailTaskData,
        DataManager::OtherTaskData, DataManager::ClaimableLootBoxTaskData, DataManager::AdvertisementData);
    for (const auto& [heroId, levels] : DataManager::MasteryLevelData) search(std::views::values(levels));
    return rewards;
}

bool IsReplaced(const commons::UserState& state, const std::string& rewardId) {
    return Replacement(state, DataManager::ContentData[DataManager::RewardData[rewardId].ContentId])
        .has_value();
}

void Grant(commons::UserState& state, const std::string& rewardId, Granted& granted) {
    const RewardData& reward = DataManager::RewardData[rewardId];
    const ContentDetailData& content = DataManager::ContentData[reward.ContentId];
    if (content.ContentType == ContentType::LootBox) {
        const int draws = reward.Amount * DataManager::SupplyConsts->LootBoxDraws;
        for (int i = 0; i < draws; ++i) Grant(state, DrawFromBox(state, content.ID), granted);
        return;
    }
    frontend::RewardClaimEntry& entry = *granted.Add();
    entry.set_contentid(std::to_string(content.ID));
    entry.set_amount(reward.Amount);
    const std::optional<RewardData> replacement = Replacement(state, content);
    if (replacement) return Replace(state, entry, *replacement);
    GiveContent(state, content, reward.Amount);
    if (content.ContentType == ContentType::RunnerCard) ExchangeSpareCards(state, content.ID, entry);
}

}  // namespace Orvanta::Backend
