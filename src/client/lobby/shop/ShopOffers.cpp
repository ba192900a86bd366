#include "lobby/shop/ShopOffers.h"

#include <algorithm>
#include <ranges>

#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "account/UserState.h"
#include "core/EnumNames.h"
#include "core/Log.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/items/ItemCards.h"
#include "data/rewards/RewardData.h"
#include "hosted/Ads.h"
#include "lobby/rewards/RewardSlotData.h"
#include "tasks/Waits.h"

namespace Orvanta {

namespace {

// Returns whether the player's account level is high enough to use the item.
bool IsUnlocked(int itemId) {
    const ItemData* item = DataManager::Items.Find(itemId);
    return item && item->UnlockAccountLevel <= CurrentUser().AccountLevel;
}

// Returns whether the player needs more of the item's cards to upgrade the item to its highest level.
bool NeedsCards(int itemId) {
    const auto ownItem = std::ranges::find(CurrentUser().OwnedDeckItems, itemId, &DeckItem::ItemId);
    if (ownItem == CurrentUser().OwnedDeckItems.end()) return true;
    return ownItem->Count < CardsToHighestLevel(itemId, ownItem->Level);
}

bool IsUsefulItem(int itemId) {
    return IsUnlocked(itemId) && NeedsCards(itemId);
}

bool IsUsefulSkin(int skinId) {
    const CharacterSkinData* skin = DataManager::SkinData.Find(skinId);
    return skin && CurrentUser().OwnsHero(skin->HeroId) && !CurrentUser().HasHeroSkin(skin->HeroId, skinId);
}

bool IsCardOfMissingRunner(const ContentDetailData& content) {
    return content.ContentType == ContentType::RunnerCard && !CurrentUser().OwnsHero(content.ID);
}

// Returns whether the tab shows a product that the backend has assigned to it. Products that the player can't
// use, or doesn't need any more, are hidden. Some tabs also hide sold-out products.
bool IsShownIn(ShopTabType tab, const ProductData& product) {
    const ContentDetailData* content = ShopOffers::ContentOf(product);
    if (!content || !ShopOffers::IsValidProductTime(product)) return false;
    const bool isItem = IsItem(content->ContentType);
    if (isItem && !IsUsefulItem(content->ID)) return false;
    switch (tab) {
        case ShopTabType::SpecialOffer:
            return !ShopOffers::IsSoldOut(product);
        case ShopTabType::RunnerSkin:
            return content->ContentType == ContentType::RunnerSkin && IsUsefulSkin(content->ID);
        case ShopTabType::RunnerAndItem:
            return isItem ? !ShopOffers::IsSoldOut(product) : IsCardOfMissingRunner(*content);
        case ShopTabType::Currency:
            return product.DisplayType == ProductDisplayType::Gold ||
                   product.DisplayType == ProductDisplayType::Gem ||
                   product.DisplayType == ProductDisplayType::SuperCoin;
        case ShopTabType::TodayItem:
            return !ShopOffers::IsFreeForAd(product) || Ads->IsAvailable();
        case ShopTabType::BoxTicket:
        case ShopTabType::LootBox:
            return true;
        default:
            return false;  // the other tabs have no products
    }
}

// Returns whether an offer has begun or ended after the time `since`, or a product was restocked. Restocking
// times needn't be compared with `since`, because a new catalogue only has future ones.
bool HaveOffersChangedSince(DateTime since) {
    const DateTime now = Time().UtcNow();
    const auto hasPassedSince = [since, now](DateTime time) { return since < time && time <= now; };
    const auto hasChanged = [&](const ProductData& product) {
        const bool isRestockDue = product.Expiration <= now;
        return isRestockDue || hasPassedSince(product.StartDateTime) || hasPassedSince(product.EndDateTime);
    };
    return std::ranges::any_of(std::views::values(*DataManager::Products), hasChanged);
}

// Returns whether the request succeeded.
Task<bool> RequestCatalogue() {
    const Task<> request = FrontendServiceClient::Instance().GetCatalog();
    try {
        co_await request;
        co_return true;
    } catch (const RpcError&) {
        LogCurrentException("Can't refresh the shop's catalogue");
        co_return false;
    }
}

}  // namespace

std::vector<ShopTabType> ShopOffers::Tabs() {
    std::vector<ShopTabType> tabs;
    for (const ShopLayoutData& entry : *DataManager::ShopLayoutData) {
        const ShopTabType tab = EnumFromName<ShopTabType>(entry.Category).value_or(ShopTabType::None);
        if (tab != ShopTabType::None && std::ranges::find(tabs, tab) == tabs.end()) tabs.push_back(tab);
    }
    return tabs;
}

std::vector<ProductData> ShopOffers::Of(ShopTabType tab) {
    std::vector<ProductData> offers;
    for (const ShopLayoutData& entry : *DataManager::ShopLayoutData) {
        const ProductData* product = DataManager::Products.Find(entry.ProductId);
        if (product && EnumFromName<ShopTabType>(entry.Category) == tab && IsShownIn(tab, *product))
            offers.push_back(*product);
    }
    if (tab == ShopTabType::Currency) {
        const auto isGem = [](const ProductData& product) {
            return product.DisplayType == ProductDisplayType::Gem;
        };
        std::ranges::stable_partition(offers, isGem);  // gems come first
    }
    return offers;
}

bool ShopOffers::IsValidProductTime(const ProductData& product) {
    const DateTime now = Time().UtcNow();
    return product.StartDateTime <= now && now <= product.EndDateTime;
}

bool ShopOffers::NeedsPaidPass(const ProductData& product) {
    return product.DisplayType == ProductDisplayType::TodayOfferVIPFree && !HasPaidPass();
}

bool ShopOffers::IsFree(const ProductData& product) {
    const bool isFreeForPlayer =
        product.DisplayType == ProductDisplayType::TodayOfferFree ||
        (product.DisplayType == ProductDisplayType::TodayOfferVIPFree && HasPaidPass());
    return isFreeForPlayer && product.Price <= 0 && !IsSoldOut(product);
}

bool ShopOffers::HasPaidPass() {
    return IsPaid(CurrentUser().BattlePass.Type);
}

bool ShopOffers::HasFree() {
    return std::ranges::any_of(Of(ShopTabType::TodayItem), &IsFree);
}

const ContentDetailData* ShopOffers::ContentOf(const ProductData& product) {
    const RewardData* reward =
        product.RewardIds.empty() ? nullptr : DataManager::RewardData.Find(product.RewardIds.front());
    return reward ? DataManager::ContentData.Find(reward->ContentId) : nullptr;
}

std::string ShopOffers::AmountOf(const ProductData& product) {
    const ContentDetailData* content = ContentOf(product);
    if (!content || content->ContentType == ContentType::RunnerCard) return "";
    return AmountText(DataManager::RewardData[product.RewardIds.front()].Amount);
}

DateTime ShopOffers::EndOf(const ProductData& product) {
    if (!IsSoldOut(product)) return product.EndDateTime;
    return std::min(product.EndDateTime, product.Expiration);
}

Routine ShopOffers::RefreshCatalogueOnChange() {
    constexpr double minute = 60;
    DateTime lastUpdate = Time().UtcNow();
    for (;;) {
        co_await UnscaledDelay(1);
        // The last catalogue says when offers begin and end, and when products are restocked.
        if (!HaveOffersChangedSince(lastUpdate)) continue;
        const DateTime requestTime = Time().UtcNow();
        const Task<bool> request = RequestCatalogue();
        const bool isUpdated = co_await request;
        if (isUpdated) lastUpdate = requestTime;
        // Without this pause, a failed request would be repeated every second.
        co_await UnscaledDelay(minute);
    }
}

}  // namespace Orvanta
