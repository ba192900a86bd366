#pragma once

#include "account/UserData.h"
#include "lobby/runners/RunnerUIEvent.h"
#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

struct RunnerProgress;

// A runner in a list of runners. A bar shows how much of the cost the player already has. This is the cost of
// the runner's next level, or of the runner if the player doesn't own this runner yet.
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
    void ShowCost(const RunnerProgress& runner) const;

    // All slots share these ids. A slot that isn't shown receives no events, so it couldn't update ids of its
    // own.
    static inline const PerGame<int> _curFocusedRunnerId, _curSelectedRunnerId;

    int _runnerId = 0;

    Button _btnSlot;
    Image _imgPortrait;
    Widget _objOutlineFocused, _objSelectedUI, _disabledImage, _runnerLevelPanel, _mark;
    Text _runnerLevelText, _runnerCardText, _unlockLevelText;
    Image _currencyIcon;
    Slider _cardProgressBar;
    BIND(_btnSlot, _imgPortrait, _objOutlineFocused, _objSelectedUI, _disabledImage, _runnerLevelPanel, _mark,
        _runnerLevelText, _runnerCardText, _unlockLevelText, _currencyIcon, _cardProgressBar)
};

// All runners that are displayed, sorted by HeroData::Order.
class RunnersListUI final : public OVScrollListUI<RunnerSlot> {
public:
    void UpdateData();
};

}  // namespace Orvanta
