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

const UserData& Buyer() {
    return UserDataManager::Instance().UserData;
}

// Returns whether the player's account level is high enough to use the item.
bool IsUnlocked(int itemId) {
    const ItemData* item = DataManager::Items.Find(itemId);
    return item && item->UnlockAccountLevel <= Buyer().AccountLevel;
}

bool NeedsCards(int itemId) {
    const auto owned = std::ranges::find(Buyer().OwnedDeckItems, itemId, &DeckItem::ItemId);
    return owned == Buyer().OwnedDeckItems.end() || owned->Count < CardsToHighestLevel(itemId, owned->Level);
}

bool IsNewSkin(int skinId) {
    const CharacterSkinData* skin = DataManager::SkinData.Find(skinId);
    return skin && Buyer().OwnsHero(skin->HeroId) && !Buyer().HasHeroSkin(skin->HeroId, skinId);
}

// Returns whether the tab lists the product. Products that the player can't use, or doesn't need any more,
// are hidden.
bool IsListedIn(ShopTabType tab, const ProductData& product) {
    const ContentDetailData* content = ShopOffers::ContentOf(product);
    if (!content || !ShopOffers::IsValidProductTime(product)) return false;
    if (content->ContentType == ContentType::PowerUp && !(IsUnlocked(content->ID) && NeedsCards(content->ID)))
        return false;
    switch (tab) {
        case ShopTabType::SpecialOffer:
            return product.BuyLimitCount != 0;
        case ShopTabType::RunnerSkin:
            return content->ContentType == ContentType::RunnerSkin && IsNewSkin(content->ID);
        case ShopTabType::RunnerAndItem:
            return (content->ContentType == ContentType::PowerUp && product.BuyLimitCount != 0) ||
                   (content->ContentType == ContentType::RunnerCard && !Buyer().OwnsHero(content->ID));
        case ShopTabType::Currency:
            return product.DisplayType == ProductDisplayType::Gold ||
                   product.DisplayType == ProductDisplayType::Gem ||
                   product.DisplayType == ProductDisplayType::SuperCoin;
        case ShopTabType::TodayItem:
            return product.DisplayType != ProductDisplayType::TodayOfferAdFree || Ads->IsAvailable();
        case ShopTabType::BoxTicket:
        case ShopTabType::LootBox:
            return true;
        default:
            return false;
    }
}

// Returns whether an offer has begun or ended after the time `since`, or a product's limit of purchases
// should have been reset by now.
bool HaveOffersChanged(DateTime since) {
    const DateTime now = Time().UtcNow();
    const auto isPast = [since, now](DateTime change) { return since < change && change <= now; };
    return std::ranges::any_of(std::views::values(*DataManager::Products), [&](const ProductData& product) {
        return product.Expiration <= now || isPast(product.StartDateTime) || isPast(product.EndDateTime);
    });
}

Task<> RequestCatalogue() {
    const Task<> request = FrontendServiceClient::Instance().GetCatalog();
    try {
        co_await request;
    } catch (const RpcError&) {
        LogCurrentException("Can't refresh the shop's catalogue");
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
        if (product && EnumFromName<ShopTabType>(entry.Category) == tab && IsListedIn(tab, *product))
            offers.push_back(*product);
    }
    if (tab == ShopTabType::Currency)
        std::ranges::stable_partition(offers,
            [](const ProductData& product) { return product.DisplayType == ProductDisplayType::Gem; });
    return offers;
}

bool ShopOffers::IsValidProductTime(const ProductData& product) {
    const DateTime now = Time().UtcNow();
    return product.StartDateTime <= now && now <= product.EndDateTime;
}

bool ShopOffers::NeedsPass(const ProductData& product) {
    return product.DisplayType == ProductDisplayType::TodayOfferVIPFree && !HasPaidPass();
}

bool ShopOffers::IsFree(const ProductData& product) {
    const bool isFreeForUser =
        product.DisplayType == ProductDisplayType::TodayOfferFree ||
        (product.DisplayType == ProductDisplayType::TodayOfferVIPFree && HasPaidPass());
    return isFreeForUser && product.Price <= 0 && product.BuyLimitCount != 0;
}

bool ShopOffers::HasPaidPass() {
    return IsPaid(Buyer().BattlePass.Type);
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
    return product.BuyLimitCount == 0 ? std::min(product.EndDateTime, product.Expiration)
                                      : product.EndDateTime;
}

// Waits a minute between two requests. If the backend's clock is behind, the response is still the previous
// catalogue, and without a pause this routine would request it all the time.
Routine ShopOffers::RefreshCatalogueOnChange() {
    constexpr double minute = 60;
    DateTime lastRequest = Time().UtcNow();
    for (;;) {
        co_await UnscaledDelay(1);
        if (!HaveOffersChanged(lastRequest)) continue;
        lastRequest = Time().UtcNow();
        const Task<> request = RequestCatalogue();
        co_await request;
        co_await UnscaledDelay(minute);
    }
}

}  // namespace Orvanta
