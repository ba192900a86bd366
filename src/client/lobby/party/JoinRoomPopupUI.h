#pragma once

#include "presentation/IBaseUI.h"

namespace Orvanta {

// Where a player types in the code of a party.
class JoinRoomPopupUI final : public IBaseUI {
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    Task<> OnOpen() override;

    void LetJoin() const;
    void OnJoinLobby();
    Task<> Join() const;

    Button _btnCancel, _btnEnter;
    Input _roomCode;
    BIND(_btnCancel, _btnEnter, _roomCode)
};

}  // namespace Orvanta
