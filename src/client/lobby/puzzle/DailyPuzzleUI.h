#pragma once

#include "account/FrontendServiceClient.h"
#include "account/UserData.h"
#include "events/EventBus.h"
#include "lobby/world/MapThumbnailUI.h"
#include "screens/Screen.h"
#include "tasks/Routine.h"

namespace Orvanta {

// The puzzle of the day: how long it stays, what it brings, and the way into it.
class DailyPuzzleUI final : public View, Listener<UserDataSyncEvent> {
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnEvent(const UserDataSyncEvent& /*account*/) override { RefreshUI(); }

    Routine UpdateRemainingTime();
    void RefreshUI() const;
    void OnClickPuzzle();

    Commons::MapEntry _puzzle;  // none until the backend has said it
    Routine _countdown;

    Button _dailyPuzzleBtn;
    Widget _dailyPuzzleCheck;
    Text _dailyPuzzleTime, _rewardAmountText;
    Image _rewardIcon;
    Ref<MapThumbnailUI> _dailyPuzzleImage;
    BIND(_dailyPuzzleBtn, _dailyPuzzleCheck, _dailyPuzzleTime, _rewardAmountText, _rewardIcon,
        _dailyPuzzleImage)
};

}  // namespace Orvanta
