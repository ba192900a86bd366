#pragma once

#include <optional>

#include "definition/map.pb.h"
#include "lobby/matchmaking/MatchmakingTipBgUI.h"
#include "lobby/matchmaking/MatchmakingTipUI.h"
#include "presentation/IBaseUI.h"
#include "tasks/Routine.h"

namespace Orvanta {

// From the press on Play until the race is there. As long as it is open it looks for one, and whoever closes it looks no more.
class MatchMakingUI final : public IBaseUI {
public:
    static void OpenTimeAttack(commons::MapEntry map);  // not any race, but one against the clock on this map

private:
    void OnCreated() override;
    void OnDisabled() override;
    Task<> OnOpen() override;
    void OnClose() override;
    bool ShowTopFrameUI() const override { return false; }

    void ShowUI(bool searching) const;
    Routine UpdateTimer();
    double WaitTime() const;  // seconds
    void OnMatched();
    Routine OnDedicatedTimeout();
    void OnMatchCancel();

    std::optional<commons::MapEntry> _map;  // that the player has chosen
    CancelSource _search;
    double _timerStartedAt = 0;

    Button _btnBack;
    Text _txtTime;
    Widget _timeRoot, _joiningRoot;
    Ref<MatchmakingTipUI> _tip;
    Ref<MatchmakingTipBgUI> _tipBg;
    BIND(_btnBack, _txtTime, _timeRoot, _joiningRoot, _tip, _tipBg)
};

}  // namespace Orvanta
