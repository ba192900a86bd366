#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// What the backend hands out as time goes by.
struct SupplyConsts {
    int BoxTicketMinutes = Column("box_ticket_minutes");  // until the next one
    int BattlePassStockMinutes = Column("battle_pass_stock_minutes");
    int DailyPuzzleLives = Column("daily_puzzle_lives");  // at most
    int DailyPuzzleLifeMinutes = Column("daily_puzzle_life_minutes");
    int ChallengeLives = Column("challenge_lives");  // each day, for each difficulty
    int LootBoxDraws = Column("loot_box_draws");     // rewards in a box
};

namespace DataManager {
inline const NamedValues<SupplyConsts> SupplyConsts{"SupplyConsts"};
}

}  // namespace Orvanta
