#include "lobby/party/JoinRoomPopupUI.h"

#include "account/BackendLink.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "interfaces/PopupOnError.h"
#include "interfaces/Screens.h"
#include "online/GroupSessionManager.h"
#include "presentation/UIManager.h"
#include "presentation/popups/CommonLoadingUI.h"

namespace Orvanta {

REGISTER_COMPONENT(JoinRoomPopupUI)

void JoinRoomPopupUI::OnCreated() {
    _btnCancel.Clicked().Add([] { UIManager::Instance().CloseUI<JoinRoomPopupUI>(); });
    _btnEnter.Clicked().Add(*this, &JoinRoomPopupUI::OnJoinLobby);
    _roomCode.Changed().Add([this](const std::string&) { UpdateEnterButton(); });
}

Task<> JoinRoomPopupUI::OnOpen() {
    _roomCode.Set("");
    UpdateEnterButton();
    _roomCode.Focus();
    return {};
}

void JoinRoomPopupUI::UpdateEnterButton() const {
    constexpr size_t minLength = 5;
    _btnEnter.SetInteractable(Trim(_roomCode.Get()).size() >= minLength);
}

// Joins the party with the entered code, and closes the popup. If there is no such party or it is full, a
// message says so, and then the player can enter another code. Throws other errors, which OnJoinLobby
// announces.
Task<> JoinRoomPopupUI::Join() const {
    const CommonLoadingUI::Shown waiting;
    const Task<> call = GroupSessionManager::Instance().JoinGroup(std::string(Trim(_roomCode.Get())));
    try {
        co_await call;
    } catch (const RpcError& error) {
        // On a private backend, there are no other players to join. So instead of saying that the code is
        // wrong, OnJoinLobby says how to join a friend on another backend.
        if (BackendLink::Instance().IsPrivate()) throw;
        const bool isFull = error.Code == StatusCode::FailedPrecondition;
        const bool isWrongCode = error.Code == StatusCode::NotFound;
        if (!isFull && !isWrongCode) throw;
        const auto focusCode = [popup = Ref(this)] {
            if (popup) popup->_roomCode.Focus();
        };
        co_return Screens->Announce(
            LocalizationManager::Get(isFull ? "party_full" : "party_wrong_code"), focusCode);
    }
    UIManager::Instance().CloseUI<JoinRoomPopupUI>();
}

void JoinRoomPopupUI::OnJoinLobby() {
    const std::string failureText =
        BackendLink::Instance().IsPrivate()
            ? LocalizationManager::Get("company_is_elsewhere")
            : LocalizationManager::Get(LocalizationKey::ERROR_MSG_FAILED_TO_JOIN_GROUP);
    Utils::PopupOnErrorAsync(Join(), failureText);
}

}  // namespace Orvanta
