/*
 * Declares the screen that shows the room's performance, runner places and active sets. It
 * refreshes when it is enabled and whenever a UserDataSyncEvent arrives in between.
 */
#pragma once

#include <array>

#include "account/UserData.h"
#include "events/EventBus.h"
#include "lobby/room/RoomActiveRunnerSlotUI.h"
#include "lobby/room/RoomSetOptionSlotUI.h"
#include "lobby/room/RoomSponsorshipButton.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// The player's room with the runners who live there.
class RoomUI final : public IBaseUI, Listener<UserDataSyncEvent> {
private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    // Ignores the event's content, since UpdateRoomUI reads the current state from PlayersRoom.
    void OnEvent(const UserDataSyncEvent& /*account*/) override { UpdateRoomUI(); }
    void UpdateRoomUI();
    void ShowActiveRunnerSets();

    Button _btnBackButton, _btnRoomUpgrade, _btnSets;
    Toggle _toggleActivePanel;
    Text _textTotalPerformance;
    Widget _objEmpty;
    // The index is the place number that is passed to HeroAt.
    std::array<Ref<RoomActiveRunnerSlotUI>, 5> _runnerSlots;
    Ref<RoomSetOptionListUI> _activeSetOptionList;
    Ref<RoomSponsorshipButton> _btnRoomSponsorship;
    BIND(_btnBackButton, _btnRoomUpgrade, _btnSets, _toggleActivePanel, _textTotalPerformance, _runnerSlots,
        _activeSetOptionList, _btnRoomSponsorship, _objEmpty)
};

}  // namespace Orvanta
