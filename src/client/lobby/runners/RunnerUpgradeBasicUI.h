/*
 * Shows one runner's values and keeps them current: RefreshUI remembers the runner's id, and each
 * user data sync received while the view is enabled refreshes the same runner.
 */
#pragma once

#include "account/UserData.h"
#include "events/EventBus.h"
#include "lobby/runners/RunnerStarsIndicatorUI.h"

namespace Orvanta {

// A runner's level, health and speed, and the progress towards the next level.
class RunnerUpgradeBasicUI final : public View, Listener<UserDataSyncEvent> {
public:
    void RefreshUI(int heroId);

private:
    void OnCreated() override;
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const UserDataSyncEvent& /*account*/) override { RefreshUI(_heroId); }

    // 0 until the first call of RefreshUI, which leaves the widgets unchanged if the id has no
    // runner.
    int _heroId = 0;

    Text _rankText, _hpText, _speedText, _runnerCardCountText;
    Image _hpIcon, _speedIcon;
    Slider _runnerCardProgressBar;
    Ref<RunnerStarsIndicatorUI> _stars;
    BIND(_rankText, _hpText, _speedText, _runnerCardCountText, _hpIcon, _speedIcon, _runnerCardProgressBar,
        _stars)
};

}  // namespace Orvanta
