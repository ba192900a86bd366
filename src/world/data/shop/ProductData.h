#pragma once

#include "core/Clock.h"
#include "data/shop/CurrencyType.h"
#include "data/tables/Table.h"

namespace Orvanta {

enum class ProductStore { None, AOS, IOS };
enum class StoreProductType { Consumable, NonConsumable, Subscription };
enum class ProductLabel { None, Bonus, Hot, Sale };
enum class ProductDisplayType {
    None,
    Gold,
    Gem,
    LootBox,
    RunnerSkin,
    Runner,
    PowerUp,
    BattlePassVIP,
    BattlePassVVIP,
    SpecialOffer,
    TodayOfferFree,
    TodayOfferAdFree,   // after an advertisement
    TodayOfferVIPFree,  // with a paid battle pass
    BoxTicket,
    PuzzleLife,
    SuperCoin,
};

// A product in the shop. In the client, the catalogue from the backend replaces this table.
struct ProductData {
    std::string ProductId = Column("product_id");
    Orvanta::ProductStore ProductStore = Column("store_type").Default(ProductStore::None);
    Orvanta::StoreProductType StoreProductType =
        Column("store_product_type").Default(StoreProductType::Consumable);
    std::string NameKey = Column("name_key").In(Texts);
    Orvanta::CurrencyType CurrencyType = Column("currency_type");
    double Price = Column("price");
    double OriginalPrice = Column("original_price").Default(0);
    int SalesPercent = Column("sales_per");
    int BonusPercent = Column("bonus_per");
    std::string IconPath = Column("icon_path");
    std::string DescKey = Column("desc_key").In(Texts);
    std::vector<std::string> RewardIds = Column("reward_ids").In("RewardData");
    ProductLabel Label = Column("label").Default(ProductLabel::None);
    ProductDisplayType DisplayType = Column("display_type").Default(ProductDisplayType::None);
    int DisplayOrder = Column("display_order").Default(0);
    int RecommendedOrder = Column("recommended_order").Default(-1);  // negative: not recommended
    // How many times a player can buy the product. In the catalogue from the backend, this is how many times
    // the player can still buy it. Negative: no limit. Cells must not be empty, because 0 means sold out.
    int BuyLimitCount = Column("buy_limit_count").Default(0).Signed().Filled();
    int TotalLimitCount = 0;  // not used yet; only set in the catalogue, like the DateTime fields
    std::string EndTime = Column("end_time");
    std::string StartTime = Column("start_time");
    // The product is restocked at this interval, counted from `start_time`. Then players can buy it up to its
    // limit again.
    std::string RestockDuration = Column("restock_duration");
    // How long the product is on sale after each restocking. If this is empty, it is always on sale.
    std::string SaleDuration = Column("sale_duration");
    int Expose = Column("expose").Default(0);  // not used yet
    DateTime Expiration;
    DateTime StartDateTime;
    DateTime EndDateTime;
    std::string NewUserLimitedDuration = Column("new_user_limited_duration");  // not used yet

    bool IsRecommended() const { return RecommendedOrder >= 0; }
};

// The category of a product in the shop, and its position there.
struct ShopLayoutData {
    std::string Category = Column("category").In("ShopCategoryOrderData");
    std::string ProductId = Column("product_id").In("Products");
    int Priority = Column("priority").Default(0);
};
struct ShopCategoryOrderData {
    std::string Category = Column("category");
    int Priority = Column("priority").Default(0);
    int Expose = Column("expose").Default(0);  // 0: the shop doesn't show the category
};

namespace DataManager {

inline const Table<ProductData, &ProductData::ProductId> Products{"Products"};
inline const Table<ShopLayoutData> ShopLayoutData{"ShopLayoutData"};
inline const Table<ShopCategoryOrderData, &ShopCategoryOrderData::Category> ShopCategoryOrderData{
    "ShopCategoryOrderData"};

}  // namespace DataManager
}  // namespace Orvanta
