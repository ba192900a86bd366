#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// What the backend gives to players, and the limits that protect the backend from overload.
struct SupplyConsts {
    int BoxTicketMinutes = Column("box_ticket_minutes");  // until a player gets the next box ticket
    // Finished runs give points for the battle pass, but only as many as the player has in stock. At this
    // interval, the stock grows by BattlePassRefillStockRecovery points, up to BattlePassRefillStockLimit.
    int BattlePassStockMinutes = Column("battle_pass_stock_minutes");
    int RunPassPoints = Column("run_pass_points");        // for each finished run
    int SeasonDays = Column("season_days");               // length of a battle pass season
    int DailyPuzzleLives = Column("daily_puzzle_lives");  // maximum
    int DailyPuzzleLifeMinutes = Column("daily_puzzle_life_minutes");
    int ChallengeLives = Column("challenge_lives");  // per day and difficulty
    int ChallengeSkips = Column("challenge_skips");  // maps that can be skipped in an endless run
    int LootBoxDraws = Column("loot_box_draws");     // rewards in each box
    int MatchBoxRolls = Column("match_box_rolls");  // taps until the box of a race shows its tier; at least 2
    // What players get instead of a skin that they already have.
    std::string OwnedSkinReward = Column("owned_skin_reward").In("RewardData");
    // Once a player has unlocked a runner, further cards of the runner are useless. The player gets this
    // instead of each of these cards.
    std::string OwnedRunnerCardReward = Column("owned_runner_card_reward").In("RewardData");
    // Ids of the items with which players can decorate their profile. Every player owns them all.
    std::vector<std::string> ProfileIcons = Column("profile_icons");
    std::vector<std::string> ProfileBackgrounds = Column("profile_backgrounds");
    std::vector<int> Emojis = Column("emojis");
    std::vector<std::string> Trails = Column("trails");
    // A new player gets ReferralReward for entering the code of another player, who gets ReferralHostReward
    // for each of the first MaxRewardedReferrals new players.
    std::string ReferralReward = Column("referral_reward").In("RewardData");
    std::string ReferralHostReward = Column("referral_host_reward").In("RewardData");
    int MaxRewardedReferrals = Column("referrals_paid");
    int TimeAttackSeconds = Column("time_attack_seconds");  // the time limit on maps without their own
    std::string OfficialMapsPublished = Column("own_maps_published");  // date of publication
    // The number of accounts that clients on other machines can create per day, from one IP address and in
    // total.
    int NewPlayersPerAddress = Column("new_players_per_address");
    int NewPlayers = Column("new_players");
    // What all clients at one IP address together can use at the same time: connections, calls, and megabytes
    // in memory.
    int ConnectionsPerAddress = Column("lines_per_address");
    int CallsPerAddress = Column("calls_per_address");
    int MegabytesPerAddress = Column("megabytes_per_address");
    // The CPU time that all clients at one IP address together can use per second, and how much unused time
    // they can save up.
    int CpuMillisecondsPerAddress = Column("work_per_address");
    int SavedCpuMillisecondsPerAddress = Column("work_at_once_per_address");
    int MapsPerPlayer = Column("maps_per_player");  // the maximum number of maps that a player can upload
    // The maximum size of the maps that clients on other machines upload: for one player, for one IP address
    // per day, and for all players together.
    int MegabytesOfMapsPerPlayer = Column("megabytes_of_maps_per_player");
    int MegabytesOfMapsPerAddress = Column("megabytes_of_maps_per_address");
    int MegabytesOfMaps = Column("megabytes_of_maps");
    // Whether the maps that players submit are published, which then happens at once.
    bool PublishesSubmittedMaps = Column("publishes_at_once");
};

namespace DataManager {
inline const NamedValues<SupplyConsts> SupplyConsts{"SupplyConsts"};
}

}  // namespace Orvanta
