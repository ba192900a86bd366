#pragma once

namespace Orvanta {

// What players can be given.
enum class ContentType {
    Gold,
    Gem,
    PowerUp,
    RunnerCard,
    RunnerSkin,
    LootBox,
    BattlePassVIP,
    BattlePassVVIP1,  // from the normal pass
    BattlePassVVIP2,  // from VIP
    AccountExp,
    WeeklyMissionPoint,
    WelcomeAttendancePoint,
    BattlePassPoint,
    BattlePassSkip,
    RunnerMaterial,
    BoxTicket,
    SuperCoin,
    RemoveAds,
    DailyPuzzleLife,
    ChallengeEasyLife,
    ChallengeNormalLife,
    ChallengeHardLife,
};

}  // namespace Orvanta
