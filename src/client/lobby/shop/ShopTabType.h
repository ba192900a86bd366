#pragma once

namespace Orvanta {

// The sections of the shop. The backend's layout names them so, and says in which order they stand.
enum class ShopTabType {
    None,
    SpecialOffer,
    BattlePass,
    TodayItem,
    LockerRoom,  // where the shop begins
    RunnerSkin,
    RunnerAndItem,
    Currency,
    BoxTicket,
    LootBox,
};

}  // namespace Orvanta
