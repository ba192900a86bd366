#pragma once

namespace Orvanta {

// Where a match is.
enum class GamePhase {
    None,
    Introduction,
    Loading,
    ReadyCamera,
    Countdown,
    Running,
    RoundResult,
    GameResult,
    POTG,  // the winner's camera
};

// Who has won is known, and nothing else is to be seen.
constexpr bool IsDecided(GamePhase phase) {
    return phase == GamePhase::POTG || phase == GamePhase::GameResult;
}

}  // namespace Orvanta
