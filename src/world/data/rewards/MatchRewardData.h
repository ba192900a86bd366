#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// What a race with others brings, by the place that one comes to.
struct MatchRewardData {
    int Place = Column("place");
    int Gold = Column("gold");
    int Exp = Column("exp");          // of the account
    int Mastery = Column("mastery");  // of the runner
    int HeroMaterial = Column("hero_material");
};

// How such races change a player's rating, by comparison with each of the others.
struct RatingConsts {
    float Step = Column("step");                       // for a place that nobody would have expected
    float FirstStep = Column("first_step");            // the same while nothing is known of the player
    int SettlingMatches = Column("settling_matches");  // so long it takes from one to the other
    int FirstMatches = Column("first_matches");        // no tier before
    float Scale = Column("scale");  // who is rated so much better is ahead ten times as often as behind
    // Bots have a rating near the players', but they can only be so bad and so good. They also count as a little worse than they
    // say: so players win more than every fourth race where they belong.
    float BotLowest = Column("bot_lowest").Signed();
    float BotHighest = Column("bot_highest").Signed();
    float BotHandicap = Column("bot_handicap");
};

namespace DataManager {
inline const Table<MatchRewardData, &MatchRewardData::Place> MatchRewards{"MatchRewards"};
inline const NamedValues<RatingConsts> RatingConsts{"RatingConsts"};
}  // namespace DataManager

}  // namespace Orvanta
