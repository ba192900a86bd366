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
    _roomCode.Changed().Add([this](const std::string&) { LetJoin(); });
}

Task<> JoinRoomPopupUI::OnOpen() {
    _roomCode.Set("");
    LetJoin();
    _roomCode.Focus();
    return {};
}

void JoinRoomPopupUI::LetJoin() const {
    constexpr size_t shortest = 5;
    _btnEnter.SetInteractable(Trim(_roomCode.Get()).size() >= shortest);
}

Task<> JoinRoomPopupUI::Join() const {
    const CommonLoadingUI::Shown waiting;
    const Task<> entry = GroupSessionManager::Instance().JoinGroup(std::string(Trim(_roomCode.Get())));
    try {
        co_await entry;
    } catch (const RpcError& error) {
        const bool isFull = error.Code == StatusCode::FailedPrecondition;
        if (BackendLink::Instance().IsPrivate() || (!isFull && error.Code != StatusCode::NotFound)) throw;
        const auto typeAnother = [own = Ref(this)] {
            if (own) own->_roomCode.Focus();
        };
        co_return Screens->Announce(
            LocalizationManager::Get(isFull ? "party_full" : "party_wrong_code"), typeAnother);
    }
    UIManager::Instance().CloseUI<JoinRoomPopupUI>();
}

void JoinRoomPopupUI::OnJoinLobby() {
    Utils::PopupOnErrorAsync(
        Join(), BackendLink::Instance().IsPrivate()
                    ? LocalizationManager::Get("company_is_elsewhere")
                    : LocalizationManager::Get(LocalizationKey::ERROR_MSG_FAILED_TO_JOIN_GROUP));
}

}  // namespace Orvanta
