#pragma once

#include "app/GameWindow.h"
#include "events/EventBus.h"
#include "lobby/party/PlayerInfoUI.h"
#include "online/GroupSessionManager.h"

namespace Orvanta {

// Who races with the player: they stand on both sides, with their names. Over the next free place is a button to invite one more.
class GroupPlayersInfoUI final : public View, Listeners<GroupLobbyEvent, FrameEndedEvent> {
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnEvent(const GroupLobbyEvent& /*party*/) override { Refresh(); }
    void OnEvent(const FrameEndedEvent& frame) override;
    void Refresh();

    size_t _others = 0;
    std::vector<Ref<PlayerInfoUI>> _socialPlayersInfoList;  // the player's own first
    Button _modalLayer;
    BIND(_socialPlayersInfoList, _modalLayer)
};

}  // namespace Orvanta
