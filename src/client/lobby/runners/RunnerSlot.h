#pragma once

#include "account/UserData.h"
#include "lobby/runners/RunnerUIEvent.h"
#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

// A runner in a list of runners. A bar shows how much the player has of the cost: of the next level if the
// player owns the runner, else of the runner.
class RunnerSlot final : public View, Listeners<RunnerUIEvent, UserDataSyncEvent> {
public:
    using Record = int;  // the runner's id

    void ApplyData(int runnerId);

private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { StopListening(); }
    void OnEvent(const RunnerUIEvent& event) override;
    void OnEvent(const UserDataSyncEvent& /*account*/) override { RefreshUI(); }
    void RefreshUI();

    // The selection is shared by all slots, because a slot receives no events until it is shown.
    static inline const PerGame<int> _curFocusedRunnerId, _curSelectedRunnerId;

    int _runnerId = 0;

    Button _btnSlot;
    Image _imgPortrait;
    Widget _objOutlineFocused, _objSelectedUI, _disabledImage, _runnerLevelPanel, _mark;
    Text _runnerLevelText, _runnerCardText, _comesAtText;
    Image _currencyIcon;
    Slider _cardProgressBar;
    BIND(_btnSlot, _imgPortrait, _objOutlineFocused, _objSelectedUI, _disabledImage, _runnerLevelPanel, _mark,
        _runnerLevelText, _runnerCardText, _comesAtText, _currencyIcon, _cardProgressBar)
};

// All runners that are displayed, sorted by HeroData::Order.
class RunnersListUI final : public OVScrollListUI<RunnerSlot> {
public:
    void UpdateData();
};

}  // namespace Orvanta
