#pragma once

#include "lobby/pass/BattlePassIndicator.h"
#include "lobby/pass/BattlePassMissionPageUI.h"
#include "lobby/pass/BattlePassTrackPageUI.h"
#include "presentation/UIManager.h"

namespace Orvanta {

enum class BattlePassPage { Track, Mission };

// The battle pass: the season's rewards, and the missions that bring points.
class BattlePassUI final : public IBaseUI, Listener<UserDataSyncEvent> {
public:
    static void Open(BattlePassPage page = BattlePassPage::Track);
    static bool HasClaimable();  // whether the player can claim a reward on one of the pages

private:
    void OnCreated() override;
    Task<> OnOpen() override;
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const UserDataSyncEvent& /*account*/) override { Refresh(); }
    void Refresh() override;
    BattlePassPageUI& Page(BattlePassPage page) const;

    Button _btnClose;
    Ref<BattlePassIndicator> _indicator;
    std::map<BattlePassPage, Toggle> _toggleMap;
    std::map<BattlePassPage, Widget> _alarms;
    Ref<BattlePassTrackPageUI> _trackPage;
    Ref<BattlePassMissionPageUI> _missionPage;
    BIND(_btnClose, _indicator, _toggleMap, _alarms, _trackPage, _missionPage)
};

}  // namespace Orvanta
