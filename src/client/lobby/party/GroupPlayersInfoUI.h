#pragma once

#include "app/GameWindow.h"
#include "events/EventBus.h"
#include "lobby/party/PlayerInfoUI.h"
#include "online/GroupSessionManager.h"

namespace Orvanta {

// Shows the party's members: their runners stand on both sides of the player's own, with names above them. A
// button above the next free platform opens the list of friends to invite.
class GroupPlayersInfoUI final : public View, Listeners<GroupLobbyEvent, FrameEndedEvent> {
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnEvent(const GroupLobbyEvent& /*party*/) override { Refresh(); }
    void OnEvent(const FrameEndedEvent& frame) override;
    void Refresh();
    const Button& InviteButton() const { return _modalLayer; }

    size_t _otherMemberCount = 0;
    std::vector<Ref<PlayerInfoUI>> _socialPlayersInfoList;  // the first belongs to the player
    Button _modalLayer;                                     // opens the list of friends to invite
    BIND(_socialPlayersInfoList, _modalLayer)
};

}  // namespace Orvanta
