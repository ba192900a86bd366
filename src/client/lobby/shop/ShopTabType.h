#pragma once

namespace Orvanta {

// The sections of the shop. The backend's layout uses the same names, and sets the order of the sections.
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
