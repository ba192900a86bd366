#pragma once

#include "account/UserData.h"
#include "lobby/runners/RunnerUIEvent.h"
#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

// A runner to choose: the player's with his level, the others with how near they are.
class RunnerSlot final : public View, Listeners<RunnerUIEvent, UserDataSyncEvent> {
public:
    using Record = int;  // a runner

    void ApplyData(int runnerId);

private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { StopListening(); }
    void OnEvent(const RunnerUIEvent& event) override;
    void OnEvent(const UserDataSyncEvent& /*account*/) override { RefreshUI(); }
    void RefreshUI();
    void ShowMarks();

    // What was said before this slot came into sight holds for it too.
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

// All runners, in their order.
class RunnersListUI final : public OVScrollListUI<RunnerSlot> {
public:
    void UpdateData();
};

}  // namespace Orvanta
