/*
 * Works out what the player can do next with one runner, from the player's data and the game's
 * tables. The constructor fills the fields in a fixed order, because the later steps depend on
 * IsOwned, Level and CardCount; the text and purchase methods then read these fields. If the
 * runner's id is unknown, Hero stays null and the other methods must not be called. The static
 * searches build a new offer for each runner they check.
 */
#include "lobby/runners/RunnerOffer.h"

#include <algorithm>

#include "account/UserDataManager.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/heroes/HeroLevelData.h"
#include "data/localization/LocalizationManager.h"
#include "data/progression/AccountLevelData.h"
#include "lobby/shop/PurchaseManager.h"

namespace Orvanta {

namespace {

// A cost of 0 counts as fully paid, which also avoids a division by zero. 170 of 500 gives 0.34,
// and 600 of 500 is cut to 1.
float ProgressTowards(double current, double needed) {
    return needed > 0 ? float(std::clamp(current / needed, 0., 1.)) : 1;
}

// Returns the account level at which the player has enough cards to unlock the runner, if all rewards up to
// that level are claimed. 0 if there is no such level.
int FindUnlockLevel(const HeroData& hero, int cards) {
    for (const auto& [number, level] : DataManager::AccountLevelData) {
        // The cards of claimed levels are already in `cards`, so adding them again would count
        // them twice.
        if (UserDataManager::Instance().UserData.HasClaimed(level.TaskId)) continue;
        for (const std::string& id : level.RewardIds)
            if (const RewardData& reward = DataManager::RewardData[id]; reward.ContentId == hero.ID)
                cards += reward.Amount;
        // For example, with 10 cards, a cost of 50 and unclaimed rewards of 20 cards at levels 3
        // and 5, the sum is 30 at level 3 and 50 at level 5, so the result is 5.
        if (cards >= hero.UnlockCardCost) return number;
    }
    return 0;
}

}  // namespace

RunnerOffer::RunnerOffer(int heroId) : Hero(DataManager::GetHero(heroId)) {
    const UserData& player = UserDataManager::Instance().UserData;
    if (!Hero) return;
    if (const UserData::HeroData* owned = player.GetHeroData(heroId)) {
        // Level 0 means that the player has an entry for the runner, but not the runner. Level is
        // then raised to 1, so that the lookups below use the first level.
        IsOwned = owned->Level > 0;
        Level = std::max(owned->Level, 1);
        CardCount = owned->CardCount;
    }
    const auto* levels = DataManager::HeroesLevelData.Find(heroId);
    IsMaxLevel = !levels || !levels->Find(Level + 1);
    if (const HeroLevelData* now = DataManager::GetHeroLevelData(heroId, Level))
        UpgradeCost = int(now->UpgradeCost);
    if (IsOwned) {
        Progress = IsMaxLevel ? 1 : ProgressTowards(player.SuperCoin, UpgradeCost);
        return;
    }
    UnlockLevel = FindUnlockLevel(*Hero, CardCount);
    if (const CharacterSkinData* skin = DataManager::GetSkin(Hero->DefaultSkin))
        Product = DataManager::Products.Find(skin->ProductID);
    Progress = ProgressTowards(CardCount, Hero->UnlockCardCost);
    // The better of the two ways counts. With 20 of 50 cards (0.4) and 600 missing from a price of
    // 1,500 (0.6), Progress is 0.6.
    if (Product)
        Progress = std::max(Progress,
            ProgressTowards(Product->Price - PurchaseManager::MissingAmount(*Product), Product->Price));
}

bool RunnerOffer::CanBuy() const {
    return !IsOwned && Hero->Playable && Product && Product->BuyLimitCount != 0 &&
           PurchaseManager::IsPurchaseAvailable(*Product);
}

std::string RunnerOffer::CostText() const {
    if (IsOwned && IsMaxLevel) return LocalizationManager::Get(LocalizationKey::UI_PROGRESS_MAX);
    if (IsOwned) return Format("{0:N0}/{1:N0}", UserDataManager::Instance().UserData.SuperCoin, UpgradeCost);
    return Product ? Format("{0:N0}", Product->Price) : Format("{0}/{1}", CardCount, Hero->UnlockCardCost);
}

std::string RunnerOffer::UnlockLevelText() const {
    // A reached level can still be the answer, because its rewards may be unclaimed.
    const bool isReached = UnlockLevel <= UserDataManager::Instance().UserData.AccountLevel;
    const std::string text = LocalizationManager::Get(isReached ? "runner_waits_at" : "runner_comes_at");
    return UnlockLevel ? Format(text, UnlockLevel) : "";
}

const HeroData* RunnerOffer::FindUpgradable() {
    for (const UserData::HeroData& owned : UserDataManager::Instance().UserData.Heroes)
        if (const RunnerOffer offer(owned.HeroId);
            offer.Hero && offer.Hero->ShouldDisplay() && offer.CanUpgrade())
            return offer.Hero;
    return nullptr;
}

bool RunnerOffer::HasAnyAvailable() {
    return FindUpgradable() || std::ranges::any_of(DataManager::AllHeroes(), [](const HeroData& hero) {
        return hero.ShouldDisplay() && RunnerOffer(hero.ID).CanBuy();
    });
}

}  // namespace Orvanta
