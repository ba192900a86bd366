#pragma once

namespace Orvanta {

// How a match was started.
enum class MatchType {
    HostJoin,
    Matchmake,
    TimeAttack,
    DailyPuzzle,
    Stage,
    Tutorial,
    ChallengeEasy,
    ChallengeNormal,
    ChallengeHard,
};

constexpr bool IsChallengeMatch(MatchType type) {
    return type >= MatchType::ChallengeEasy && type <= MatchType::ChallengeHard;
}
constexpr bool IsLifeUsingMatch(MatchType type) {
    return type == MatchType::DailyPuzzle || IsChallengeMatch(type);
}
// Returns true if the backend must permit each spawn of a runner: in stages, and in matches where a spawn can
// cost a life.
constexpr bool SpawnsNeedPermission(MatchType type) {
    return type == MatchType::Stage || IsLifeUsingMatch(type);
}

}  // namespace Orvanta
