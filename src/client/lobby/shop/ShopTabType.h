#pragma once

namespace Orvanta {

// The sections of the shop. The names are those in the backend's layout, which also sets their order.
enum class ShopTabType {
    None,
    SpecialOffer,
    BattlePass,
    TodayItem,
    LockerRoom,  // the button at the start of the shop, not a section with products
    RunnerSkin,
    RunnerAndItem,
    Currency,
    BoxTicket,
    LootBox,
};

}  // namespace Orvanta
