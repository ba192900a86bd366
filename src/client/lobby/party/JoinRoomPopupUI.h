#pragma once

#include "presentation/IBaseUI.h"

namespace Orvanta {

// Lets the player join a party by its code.
class JoinRoomPopupUI final : public IBaseUI {
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    Task<> OnOpen() override;

    void UpdateEnterButton() const;
    void OnJoinLobby();
    Task<> Join() const;

    Button _btnCancel, _btnEnter;
    Input _roomCode;
    BIND(_btnCancel, _btnEnter, _roomCode)
};

}  // namespace Orvanta
