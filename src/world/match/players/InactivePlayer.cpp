#include "match/players/InactivePlayer.h"

#include "match/players/Participant.h"

namespace Orvanta {

InactivePlayer InactivePlayer::Of(const Participant& one) {
    return {
        .PlayerRef = one.GetPlayerRef(),
        .Uid = one.Uid,
        .PlayerName = one.PlayerName,
        .Mmr = one.Mmr,
        .Ranked = one.Ranked,
        .HeroID = one.HeroID,
        .HeroLevel = one.HeroLevel,
        .SkinID = one.SkinID,
        .MasteryLevel = one.MasteryLevel,
        .Life = one.Life,
        .WinCount = one.WinCount,
        .LastRank = one.LastRank,
        .Score = one.Score,
        .RoundWin = one.RoundWin,
        .DeathTime = one.DeathTime,
        .AliveTime = one.AliveTime,
        .PlayData = one.PlayData,
    };
}

}  // namespace Orvanta
