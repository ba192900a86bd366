#pragma once

#include "account/UserData.h"
#include "lobby/runners/RunnerUIEvent.h"
#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

struct RunnerProgress;

// A runner in a list of runners. A bar shows how much of the next step's cost the player already has. The
// next step is the runner's next level, or the runner itself if the player doesn't own this runner yet.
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

    // All slots share the ids of the focused and of the selected runner. If each slot had its own copy,
    // hidden slots would miss changes, because they receive no events.
    static inline PerGameInstance<int> _curFocusedRunnerId, _curSelectedRunnerId;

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

// The list of runners, sorted by HeroData::Order. Runners with a negative order are hidden.
class RunnersListUI final : public OVScrollListUI<RunnerSlot> {
public:
    void UpdateData();
};

}  // namespace Orvanta
