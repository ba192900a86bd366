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

}  // namespace Orvanta
