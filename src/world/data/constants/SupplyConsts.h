#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// What the local backend hands out, and its other rules.
struct SupplyConsts {
    int BoxTicketMinutes = Column("box_ticket_minutes");  // until the next one
    int BattlePassStockMinutes = Column("battle_pass_stock_minutes");
    int RunPassPoints = Column("run_pass_points");        // out of that stock, for each finished run
    int SeasonDays = Column("season_days");               // of the battle pass
    int DailyPuzzleLives = Column("daily_puzzle_lives");  // at most
    int DailyPuzzleLifeMinutes = Column("daily_puzzle_life_minutes");
    int ChallengeLives = Column("challenge_lives");  // each day, for each difficulty
    int ChallengeSkips = Column("challenge_skips");  // of maps, in an endless run
    int LootBoxDraws = Column("loot_box_draws");     // rewards in a box
    int MatchBoxRolls = Column("match_box_rolls");   // taps till a race's box shows its tier; 2 or more
    std::string OwnedSkinReward = Column("owned_skin_reward").In("RewardData");  // instead of one more
    std::string OwnedRunnerCardReward = Column("owned_runner_card_reward").In("RewardData");  // for each
    // Ids of how players can show themselves to others.
    std::vector<std::string> ProfileIcons = Column("profile_icons");
    std::vector<std::string> ProfileBackgrounds = Column("profile_backgrounds");
    std::vector<int> Emojis = Column("emojis");
    std::vector<std::string> Trails = Column("trails");
    // For entering the code of who has brought one to the game, and for having brought somebody, so many times.
    std::string ReferralReward = Column("referral_reward").In("RewardData");
    std::string ReferralHostReward = Column("referral_host_reward").In("RewardData");
    int ReferralsPaid = Column("referrals_paid");
    int TimeAttackSeconds = Column("time_attack_seconds");        // on maps that have no limit of their own
    std::string OwnMapsPublished = Column("own_maps_published");  // when the game's own maps came out
    // Within a day, where others come in over the network: from one address, and altogether.
    int NewPlayersPerAddress = Column("new_players_per_address");
    int NewPlayers = Column("new_players");
    // And at any time, from one address: connections, calls and streams, megabytes that are under way, and milliseconds of the
    // backend's work in each second. Who has been quiet may have more at once.
    int LinesPerAddress = Column("lines_per_address");
    int CallsPerAddress = Column("calls_per_address");
    int MegabytesPerAddress = Column("megabytes_per_address");
    int WorkPerAddress = Column("work_per_address");
    int WorkAtOncePerAddress = Column("work_at_once_per_address");
    int MapsPerPlayer = Column("maps_per_player");  // of their own
    // How large their files may be, of those who come in over the network: a player's, what an address brings within a day, and all.
    int MegabytesOfMapsPerPlayer = Column("megabytes_of_maps_per_player");
    int MegabytesOfMapsPerAddress = Column("megabytes_of_maps_per_address");
    int MegabytesOfMaps = Column("megabytes_of_maps");
    bool PublishesAtOnce = Column("publishes_at_once");  // what players submit; else it waits for ever
};

namespace DataManager {
inline const NamedValues<SupplyConsts> SupplyConsts{"SupplyConsts"};
}

}  // namespace Orvanta
