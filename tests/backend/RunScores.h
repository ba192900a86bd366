#pragma once

namespace Orvanta {

// Scores of a PostSingleModeRecordRequest that aren't a time in seconds.
inline constexpr float ScoreAtStart = -1;
inline constexpr float ScoreWithoutGoal = 0;  // the run ended before the goal

}  // namespace Orvanta
