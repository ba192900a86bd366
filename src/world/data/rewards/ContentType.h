#pragma once

namespace Orvanta {

// The types of what players can get as a reward or buy.
enum class ContentType {
    Gold,
    Gem,
    PowerUp,
    RunnerCard,
    RunnerSkin,
    LootBox,
    BattlePassVIP,
    BattlePassVVIP1,  // upgrade from the normal pass
    BattlePassVVIP2,  // upgrade from the VIP pass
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

// Some tables and names call the items "power-ups".
inline bool IsItem(ContentType type) {
    return type == ContentType::PowerUp;
}

}  // namespace Orvanta
