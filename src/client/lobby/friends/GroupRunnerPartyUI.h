/*
 * Shows the friend list and party state held by the managers, and keeps no copy of either. The
 * three data events all lead to the same full Refresh, while a depth change can close the popup.
 * Listening starts in OnEnabled, which also refreshes, and ends in OnDisabled.
 */
#pragma once

#include "account/UserData.h"
#include "lobby/friends/GroupRunnerPartySlotUI.h"
#include "online/GroupRunnerManager.h"
#include "online/GroupSessionManager.h"
#include "presentation/UIManager.h"

namespace Orvanta {

// The friends whom the player can invite into the party. Without a party, the first invitation creates one.
class GroupRunnerPartyUI final
    : public IBaseUI,
      Listeners<GroupRunnerEvent, GroupLobbyEvent, UserDataSyncEvent, UIDepthChangeEvent> {
    // OnEvent for UIDepthChangeEvent closes this popup only for a current screen that returns
    // false here.
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { StopListening(); }
    Task<> OnOpen() override;
    void Refresh() override;
    void OnEvent(const GroupRunnerEvent& /*list*/) override { Refresh(); }
    // Joining or leaving a party swaps the create and leave buttons.
    void OnEvent(const GroupLobbyEvent& /*party*/) override { Refresh(); }
    void OnEvent(const UserDataSyncEvent& /*account*/) override { Refresh(); }
    void OnEvent(const UIDepthChangeEvent& change) override;

    static void OnClickAdd();

    Button _groupPartyClose, _groupPartyAdd, _groupPartyLeave, _groupPartyNew;
    Text _groupEmpty, _groupCode;
    Ref<GroupRunnerPartyList> _groupPartyScroll;
    BIND(_groupPartyClose, _groupPartyAdd, _groupPartyLeave, _groupPartyNew, _groupEmpty, _groupCode,
        _groupPartyScroll)
};

}  // namespace Orvanta
