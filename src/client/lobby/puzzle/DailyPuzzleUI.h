#pragma once

#include "account/FrontendServiceClient.h"
#include "lobby/world/cards/MapThumbnailUI.h"
#include "screens/Screen.h"
#include "tasks/Routine.h"

namespace Orvanta {

// Posted when the daily puzzle has been fetched. `Map` may be the same puzzle as before.
struct DailyPuzzleEvent {
    Commons::MapEntry Map;
};

// The lobby's button for the daily puzzle, with its remaining time and its reward (PuzzleRewardUI).
class DailyPuzzleUI final : public View {
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { _puzzleUpdates.Stop(); }

    Routine KeepPuzzleCurrent();
    Routine UpdateRemainingTime();
    void RefreshUI() const;
    void OnClickPuzzle();
    bool HasPuzzle() const { return !_puzzle.docid().empty(); }

    Commons::MapEntry _puzzle;  // empty while the puzzle isn't known
    Routine _puzzleUpdates;

    Button _dailyPuzzleBtn;
    Text _dailyPuzzleTime;
    Ref<MapThumbnailUI> _dailyPuzzleImage;
    BIND(_dailyPuzzleBtn, _dailyPuzzleTime, _dailyPuzzleImage)
};

}  // namespace Orvanta
