/*
 * Filters the products of DataManager by the current tab, without asking ShopOffers for the
 * layout. OpenTab stores the tab and calls Refresh, which builds the list from the stored tab, so
 * a catalogue event updates the list without changing the tab.
 */
#include "lobby/shop/ShopUIOld.h"

#include <algorithm>

#include "account/UserDataManager.h"
#include "data/rewards/RewardData.h"
#include "lobby/shop/ShopUI.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(ShopUIOld)

// Returns whether the reward is a skin that the player has already.
static bool IsOwnedSkin(const std::string& rewardId) {
    const RewardData* reward = DataManager::RewardData.Find(rewardId);
    // An unknown reward counts as not owned, so its product stays listed.
    if (!reward) return false;
    const auto hasSkin = [skinId = reward->ContentId](const UserData::HeroData& hero) {
        return std::ranges::count(hero.OwnedSkinIds, skinId) > 0;
    };
    // A skin counts as owned if any of the player's heroes has it.
    return std::ranges::any_of(UserDataManager::Instance().UserData.Heroes, hasSkin);
}

void ShopUIOld::OnCreated() {
    _btnBack.Clicked().Add([] { UIManager::Instance().CloseUI<ShopUIOld>(); });
    ShopUI::LinkToOdds(_btnProbLink);
    for (const auto& [tab, toggle] : _leftTabToggles)
        toggle.Changed().Add([this, tab = tab](bool isOn) {
            if (isOn) OpenTab(tab);
        });
}

Task<> ShopUIOld::OnOpen() {
    OpenTab(ShopTabType::LootBox);
    return {};
}

void ShopUIOld::OpenTab(ShopTabType tab) {
    _tab = tab;
    // Set silently because the toggle's handler would call OpenTab again.
    _leftTabToggles.at(tab).SetOnSilently(true);
    _scroll.SetContentPosition({});
    Refresh();
}

void ShopUIOld::ShowCurrency(CurrencyType currency) {
    // This screen has no tab for super coins, so the ShopUI opens instead.
    if (currency == CurrencyType::SuperCoin) return ShopUI::Open(Orvanta::ShopTabType::Currency);
    OpenTab(currency == CurrencyType::Gold ? ShopTabType::Gold : ShopTabType::Gem);
}

void ShopUIOld::Refresh() {
    std::vector<ProductData> products;
    for (const auto& [id, product] : DataManager::Products)
        if (IsListedIn(_tab, product)) products.push_back(product);
    _products->Refresh(products);
}

bool ShopUIOld::IsListedIn(ShopTabType tab, const ProductData& product) {
    switch (tab) {
        case ShopTabType::Recommended:
            return product.IsRecommended();
        case ShopTabType::LootBox:
            return product.DisplayType == ProductDisplayType::LootBox;
        case ShopTabType::Skins:
            // One owned skin among the rewards is enough to hide the product, even if its other
            // rewards are new.
            return product.DisplayType == ProductDisplayType::RunnerSkin &&
                   std::ranges::none_of(product.RewardIds, IsOwnedSkin);
        case ShopTabType::Gem:
            return product.DisplayType == ProductDisplayType::Gem;
        case ShopTabType::Gold:
            return product.DisplayType == ProductDisplayType::Gold;
    }
    return false;
}

}  // namespace Orvanta
