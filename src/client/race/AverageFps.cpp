/*
 * Stores the frame count and the unscaled time whenever a round starts running, and divides the
 * frames since then by the seconds since then when the match's result comes. A later round
 * overwrites the stored start.
 */
#include "account/AuthManager.h"
#include "app/GameWindow.h"
#include "core/Clock.h"
#include "core/GameInstance.h"
#include "core/Text.h"
#include "events/EventBus.h"
#include "hosted/Analytics.h"
#include "match/phases/GamePhaseChangedEvent.h"

namespace Orvanta {

namespace {

struct RoundStart {
    int64_t Frame = 0;  // 0 before the first round
    double Time = 0;
};
PerGameInstance<RoundStart> latestRoundStart;

// Reports the average frame rate of a match's last round to the analytics.
const PermanentListener<GamePhaseChangedEvent> reportAverageFps([](const GamePhaseChangedEvent& event) {
    if (event.Phase == GamePhase::Running) *latestRoundStart = {Time().FrameCount(), Time().UnscaledNow()};
    if (event.Phase != GamePhase::GameResult || !HasWindow() || !AuthManager::Instance().IsSignedIn()) return;
    const double seconds = Time().UnscaledNow() - latestRoundStart->Time;
    // Skips a result that no round preceded, and avoids a division by zero.
    if (latestRoundStart->Frame == 0 || seconds <= 0) return;
    // For example, 5400 frames in 90 seconds are logged as "60".
    const double fps = double(Time().FrameCount() - latestRoundStart->Frame) / seconds;
    Analytics::LogEvent("ov_average_fps", {{"fps", Format("{0:F0}", fps)}});
});

}  // namespace

}  // namespace Orvanta
