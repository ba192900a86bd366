#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// The rewards for a place in a matched race, which is a race that the backend has arranged.
struct MatchRewardData {
    int Place = Column("place");
    int Gold = Column("gold");
    int Exp = Column("exp");          // experience of the account
    int Mastery = Column("mastery");  // mastery experience of the hero
    int HeroMaterial = Column("hero_material");
};

// How matched races change a player's rating. The change depends on how many participants the player has
// beaten, compared with how many the ratings predict.
struct RatingConsts {
    float Step = Column("step");                       // the maximum change per race
    float FirstStep = Column("first_step");            // the maximum change in a player's first race
    int SettlingMatches = Column("settling_matches");  // races until FirstStep has decreased to Step
    int FirstMatches = Column("first_matches");        // races until a player gets a tier
    float Scale = Column("scale");  // the rating difference at which the better player wins 10 of 11 times
    // When a player's rating is compared with that of a bot, the bot's rating is first limited to this range
    // and then reduced by the handicap. So wins against bots raise the player's rating less. This keeps the
    // ratings of players low enough that they get weak bots and often win.
    float BotLowest = Column("bot_lowest").Signed();
    float BotHighest = Column("bot_highest").Signed();
    float BotHandicap = Column("bot_handicap");
};

namespace DataManager {
inline const Table<MatchRewardData, &MatchRewardData::Place> MatchRewards{"MatchRewards"};
inline const NamedValues<RatingConsts> RatingConsts{"RatingConsts"};
}  // namespace DataManager

}  // namespace Orvanta
