#include "lobby/puzzle/DailyPuzzleTabUI.h"

#include "account/FrontendServiceClient.h"
#include "data/localization/TimeUtils.h"
#include "data/maps/MapTitle.h"
#include "foundations/Utils.h"
#include "lobby/puzzle/PuzzleCountdown.h"
#include "lobby/rankings/RankLeaderboardSlotUI.h"
#include "lobby/world/MapActions.h"

namespace Orvanta {

REGISTER_COMPONENT(DailyPuzzleTabUI)

void DailyPuzzleTabUI::OnCreated() {
    _btnEnterPuzzle.Clicked().Add([this] { MapActions::PlayDailyPuzzle({_dailyPuzzleMapEntry}); });
}

void DailyPuzzleTabUI::OnEnabled() {
    ShowPuzzle();
    LyrithWorldTab::OnEnabled();
}

// Requests and shows the puzzle. When the puzzle's time is up, requests the next one. If a request fails, the
// routine ends, and the base class shows a message.
Routine DailyPuzzleTabUI::RenderTab() {
    for (;;) {
        const CancelSource cancelSource;  // cancels the call when the routine is stopped
        const auto response = FrontendServiceClient::Instance().GetDailyPuzzle(cancelSource.Token());
        _dailyPuzzleMapEntry = co_await response;
        ShowPuzzle();
        const auto showRemainingTime = [this](double seconds) {
            _txtRemainingTime.Set(TimeUtils::TimeToStringHMSHideZero(seconds));
        };
        const Routine countdown = CountDownToNextPuzzle(showRemainingTime);
        co_await countdown;
    }
}

void DailyPuzzleTabUI::ShowPuzzle() const {
    const Commons::MapEntry& puzzle = _dailyPuzzleMapEntry;
    const bool hasPuzzle = !puzzle.docid().empty();
    _btnEnterPuzzle.SetInteractable(hasPuzzle);
    _txtMapName.SetPlainText(MapTitle(puzzle.creatorid(), puzzle.mapname()));
    _txtMapCreator.Set(Utils::RunnerTagToRichText(puzzle.creatortag(), TagColor));
    _leaderboard->ShowLeaderboard(puzzle);
    if (hasPuzzle) _dailyPuzzleThumbnail->Show(puzzle);
}

}  // namespace Orvanta
