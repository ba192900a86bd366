#pragma once

#include <optional>

#include "definition/map.pb.h"
#include "lobby/matchmaking/MatchmakingTipBgUI.h"
#include "lobby/matchmaking/MatchmakingTipUI.h"
#include "presentation/IBaseUI.h"
#include "tasks/Routine.h"

namespace Orvanta {

// Searches for a race and shows the player's waiting time, then waits until the race has loaded. Closing this
// screen cancels the search.
class MatchMakingUI final : public IBaseUI {
public:
    static void OpenTimeAttack(commons::MapEntry map);  // searches for a time attack on this map

private:
    void OnCreated() override;
    void OnDisabled() override;
    Task<> OnOpen() override;
    void OnClose() override;
    bool ShowTopFrameUI() const override { return false; }

    void ShowUI(bool searching) const;
    Routine UpdateTimer();
    double WaitSeconds() const;  // since the search began
    void OnMatched();
    Routine OnDedicatedTimeout();
    void OnMatchCancel();

    std::optional<commons::MapEntry> _timeAttackMap;  // empty if the search isn't for a time attack
    CancelSource _searchCancelSource;
    double _timerStartedAt = 0;

    Button _btnBack;
    Text _txtTime;
    Widget _timeRoot, _joiningRoot;
    Ref<MatchmakingTipUI> _tip;
    Ref<MatchmakingTipBgUI> _tipBg;
    BIND(_btnBack, _txtTime, _timeRoot, _joiningRoot, _tip, _tipBg)
};

}  // namespace Orvanta
