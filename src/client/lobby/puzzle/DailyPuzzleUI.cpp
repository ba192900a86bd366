#include "lobby/puzzle/DailyPuzzleUI.h"

#include "core/Log.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "data/localization/TimeUtils.h"
#include "events/EventBus.h"
#include "hosted/Analytics.h"
#include "lobby/puzzle/PuzzleCountdown.h"
#include "lobby/world/LyrithWorldUI.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(DailyPuzzleUI)

void DailyPuzzleUI::OnCreated() {
    _dailyPuzzleBtn.Clicked().Add(*this, &DailyPuzzleUI::OnClickPuzzle);
}

void DailyPuzzleUI::OnEnabled() {
    _puzzleUpdates.Stop();
    _puzzleUpdates = KeepPuzzleCurrent();
    RefreshUI();
}

// Requests the puzzle, and the next one when its time is up. If a request fails, tries again after a pause.
Routine DailyPuzzleUI::KeepPuzzleCurrent() {
    constexpr double retryDelay = 30;  // seconds
    for (;;) {
        const CancelSource cancelSource;  // cancels the call when the routine is stopped
        const auto response = FrontendServiceClient::Instance().GetDailyPuzzle(cancelSource.Token());
        try {
            _puzzle = co_await response;
        } catch (const RpcError&) {
            LogCurrentException("Can't fetch the daily puzzle");
            _puzzle.Clear();
        }
        RefreshUI();
        if (!HasPuzzle()) {
            co_await UnscaledDelay(retryDelay);
            continue;
        }
        _dailyPuzzleImage->Show(_puzzle);
        Post(DailyPuzzleEvent{_puzzle});
        const Routine countdown = UpdateRemainingTime();  // lasts until the next request is due
        co_await countdown;
    }
}

// Counts down the puzzle's remaining time. The routine is done when the next puzzle should be requested; see
// CountDownToNextPuzzle.
Routine DailyPuzzleUI::UpdateRemainingTime() {
    return CountDownToNextPuzzle([this](double secondsLeft) {
        const std::string text = LocalizationManager::Get(LocalizationKey::DAILY_PUZZLE_REMAINING_TIME);
        _dailyPuzzleTime.Set(Format(text, TimeUtils::CountdownText(secondsLeft)));
    });
}

void DailyPuzzleUI::RefreshUI() const {
    Self().SetSetting("known", HasPuzzle());
    _dailyPuzzleBtn.SetInteractable(HasPuzzle());
}

void DailyPuzzleUI::OnClickPuzzle() {
    Analytics::LogEvent("ov_open_daily_puzzle");
    LyrithWorldUI::Open(LyrithWorldMenu::DailyPuzzle);
}

}  // namespace Orvanta
