/*
 * Takes a snapshot of a participant by copying the values field by field, so that later changes to
 * the participant don't reach it.
 */
#include "match/players/InactivePlayer.h"

#include "match/players/Participant.h"

namespace Orvanta {

InactivePlayer InactivePlayer::Of(const Participant& participant) {
    // The initializers must follow the order of the fields in the struct. A field that is left out
    // silently keeps its default.
    return {
        .PlayerRef = participant.GetPlayerRef(),
        .Uid = participant.Uid,
        .PlayerName = participant.PlayerName,
        .Mmr = participant.Mmr,
        .Ranked = participant.Ranked,
        .HeroID = participant.HeroID,
        .HeroLevel = participant.HeroLevel,
        .SkinID = participant.SkinID,
        .MasteryLevel = participant.MasteryLevel,
        .Life = participant.Life,
        .WinCount = participant.WinCount,
        .LastRank = participant.LastRank,
        .Score = participant.Score,
        .RoundWin = participant.RoundWin,
        .DeathTime = participant.DeathTime,
        .AliveTime = participant.AliveTime,
        .PlayData = participant.PlayData,
    };
}

}  // namespace Orvanta
