#pragma once

#include "account/FrontendServiceClient.h"
#include "lobby/world/cards/MapThumbnailUI.h"
#include "screens/Screen.h"
#include "tasks/Routine.h"

namespace Orvanta {

// There is another one, or the same once more.
struct DailyPuzzleEvent {
    Commons::MapEntry Map;
};

// The puzzle of the day: how long it stays, what it brings (PuzzleRewardUI), and the way into it.
class DailyPuzzleUI final : public View {
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { _countdown.Stop(); }

    Routine UpdateRemainingTime();
    void RefreshUI() const;
    void OnClickPuzzle();

    Commons::MapEntry _puzzle;  // none until the backend has said it
    Routine _countdown;

    Button _dailyPuzzleBtn;
    Text _dailyPuzzleTime;
    Ref<MapThumbnailUI> _dailyPuzzleImage;
    BIND(_dailyPuzzleBtn, _dailyPuzzleTime, _dailyPuzzleImage)
};

}  // namespace Orvanta
