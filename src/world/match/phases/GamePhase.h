#pragma once

namespace Orvanta {

// The phases of a match.
enum class GamePhase {
    None,
    Introduction,
    Loading,
    ReadyCamera,
    Countdown,
    Running,
    RoundResult,
    GameResult,
    POTG,  // "play of the game": the camera shows the winner
};

// Returns true for the last phases of a match, when the race is over and only the winner and the results are
// shown.
constexpr bool IsDecided(GamePhase phase) {
    return phase == GamePhase::POTG || phase == GamePhase::GameResult;
}

}  // namespace Orvanta
