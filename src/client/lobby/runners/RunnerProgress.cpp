#include "lobby/runners/RunnerProgress.h"

#include <algorithm>

#include "account/UserDataManager.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/heroes/HeroLevelData.h"
#include "data/localization/LocalizationManager.h"
#include "data/progression/AccountLevelData.h"
#include "lobby/shop/PurchaseManager.h"
#include "lobby/shop/ShopOffers.h"

namespace Orvanta {

namespace {

// Returns which fraction of the cost the player has, from 0 to 1.
float FractionOfCost(double ownedAmount, double cost) {
    return cost > 0 ? float(std::clamp(ownedAmount / cost, 0., 1.)) : 1;
}

// Returns the account level at which the player will have enough cards to unlock the runner, if the player
// claims the rewards of all levels up to this one. 0 if there is none.
int FindUnlockLevel(const HeroData& hero, int ownedCardCount) {
    int cardCount = ownedCardCount;
    for (const auto& [levelNumber, level] : DataManager::AccountLevelData) {
        const bool isClaimed = UserDataManager::Instance().UserData.HasClaimed(level.TaskId);
        if (isClaimed) continue;  // the player already has these cards
        for (const std::string& rewardId : level.RewardIds) {
            const RewardData& reward = DataManager::RewardData[rewardId];
            const bool isCardOfHero = reward.ContentId == hero.ID;  // cards have the id of their runner
            if (isCardOfHero) cardCount += reward.Amount;
        }
        if (cardCount >= hero.UnlockCardCost) return levelNumber;
    }
    return 0;
}

}  // namespace

RunnerProgress::RunnerProgress(int heroId) : Hero(DataManager::GetHero(heroId)) {
    if (!Hero) return;
    const UserData& player = UserDataManager::Instance().UserData;
    // If the player has cards of the runner, but not the runner, playersHero has level 0. Screens then show
    // the runner's values at level 1.
    if (const UserData::HeroData* playersHero = player.GetHeroData(heroId)) {
        IsOwned = playersHero->Level > 0;
        Level = std::max(playersHero->Level, 1);
        CardCount = playersHero->CardCount;
    }
    const auto* levelTable = DataManager::HeroesLevelData.Find(heroId);
    IsMaxLevel = !levelTable || !levelTable->Find(Level + 1);
    if (const HeroLevelData* currentRow = DataManager::GetHeroLevelData(heroId, Level))
        UpgradeCost = int(currentRow->UpgradeCost);  // from this level to the next
    if (IsOwned)
        AffordableFraction = IsMaxLevel ? 1 : FractionOfCost(player.SuperCoin, UpgradeCost);
    else
        FindWaysToUnlock();
}

// There are two ways to get the runner: to collect cards, or to buy the runner. AffordableFraction is the
// player's progress on the way that is closer to completion.
void RunnerProgress::FindWaysToUnlock() {
    UnlockLevel = FindUnlockLevel(*Hero, CardCount);
    AffordableFraction = FractionOfCost(CardCount, Hero->UnlockCardCost);
    if (const CharacterSkinData* skin = DataManager::GetSkin(Hero->DefaultSkin))
        Product = DataManager::Products.Find(skin->ProductID);
    if (!Product) return;
    const double ownedMoney = Product->Price - PurchaseManager::MissingAmount(*Product);  // at most the price
    AffordableFraction = std::max(AffordableFraction, FractionOfCost(ownedMoney, Product->Price));
}

bool RunnerProgress::CanBuy() const {
    if (IsOwned || !Hero->Playable || !Product) return false;
    return !ShopOffers::IsSoldOut(*Product) && PurchaseManager::IsPurchaseAvailable(*Product);
}

std::string RunnerProgress::CostText() const {
    if (IsOwned && IsMaxLevel) return LocalizationManager::Get(LocalizationKey::UI_PROGRESS_MAX);
    if (IsOwned) return Format("{0:N0}/{1:N0}", UserDataManager::Instance().UserData.SuperCoin, UpgradeCost);
    if (Product) return Format("{0:N0}", Product->Price);
    return Format("{0}/{1}", CardCount, Hero->UnlockCardCost);
}

std::string RunnerProgress::UnlockLevelText() const {
    if (UnlockLevel == 0) return "";
    const bool isReached = UnlockLevel <= UserDataManager::Instance().UserData.AccountLevel;
    return Format(LocalizationManager::Get(isReached ? "runner_waits_at" : "runner_comes_at"), UnlockLevel);
}

const HeroData* RunnerProgress::FindUpgradable() {
    for (const UserData::HeroData& playersHero : UserDataManager::Instance().UserData.Heroes) {
        const RunnerProgress runner(playersHero.HeroId);
        if (runner.Hero && runner.Hero->ShouldDisplay() && runner.CanUpgrade()) return runner.Hero;
    }
    return nullptr;
}

bool RunnerProgress::CanBuyOrUpgradeAny() {
    if (FindUpgradable()) return true;
    return std::ranges::any_of(DataManager::AllHeroes(),
        [](const HeroData& hero) { return hero.ShouldDisplay() && RunnerProgress(hero.ID).CanBuy(); });
}

}  // namespace Orvanta
