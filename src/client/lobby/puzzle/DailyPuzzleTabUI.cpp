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

Routine DailyPuzzleTabUI::RenderTab() {
    for (;;) {
        const CancelSource cancelSource;  // cancels the call when the routine is stopped
        const auto response = FrontendServiceClient::Instance().GetDailyPuzzle(cancelSource.Token());
        _dailyPuzzleMapEntry = co_await response;
        ShowPuzzle();
        const Routine countdown = CountDownToNextPuzzle(
            [this](double left) { _txtRemainingTime.Set(TimeUtils::TimeToStringHMSHideZero(left)); });
        co_await countdown;
    }
}

void DailyPuzzleTabUI::ShowPuzzle() const {
    const Commons::MapEntry& puzzle = _dailyPuzzleMapEntry;
    _btnEnterPuzzle.SetInteractable(!puzzle.docid().empty());
    _txtMapName.SetName(MapTitle(puzzle.creatorid(), puzzle.mapname()));
    _txtMapCreator.Set(Utils::RunnerTagToRichText(puzzle.creatortag(), TagColor));
    _leaderboard->ShowLeaderboard(puzzle);
    if (!puzzle.docid().empty()) _dailyPuzzleThumbnail->Show(puzzle);
}

}  // namespace Orvanta
