/*
 * Fills one member's name plate and lets the host kick that member. SetPlayerInfo must run before
 * a kick, because Kick identifies the member by the tag stored there.
 */
#include "lobby/party/PlayerInfoUI.h"

#include "account/FrontendServiceClient.h"
#include "data/localization/LocalizationManager.h"
#include "interfaces/PopupOnError.h"

namespace Orvanta {

REGISTER_COMPONENT(PlayerInfoUI)

void PlayerInfoUI::OnCreated() {
    _btnKick.Clicked().Add(*this, &PlayerInfoUI::OnClickKick);
}

void PlayerInfoUI::SetPlayerInfo(const GroupParticipantInfo& player, const GroupSessionInfo& party) {
    const bool isHost = player.UserId == party.HostUid;
    _runnerTag = player.RunnerTag;
    // "Mika#1234" is shown as "Mika". Without a '#', find returns npos and the whole tag is shown.
    // _runnerTag keeps the number, because the kick request needs the full tag.
    const std::string nameWithoutNumber = _runnerTag.substr(0, _runnerTag.find('#'));
    _txtPlayerName.SetPlainText(nameWithoutNumber);
    _layerHostSymbol.SetActive(isHost);
    _layerPlayingYet.SetActive(player.IsPlaying);
    // party.IsHost() is about the local player, isHost about the shown member, so hosts get no
    // button on themselves.
    _btnKick.SetActive(party.IsHost() && !isHost);
    _btnKick.SetInteractable(true);
}

Task<> PlayerInfoUI::Kick() const {
    Frontend::KickRequest request;
    request.set_runnertag(_runnerTag);
    const auto call = FrontendServiceClient::Instance().Call(Calls::Group::Kick, request);
    co_await call;
}

// Removes the member from the party. The screen changes when the party's stream reports that the member has
// left.
void PlayerInfoUI::OnClickKick() {
    Utils::PopupOnErrorAsync(Kick(), LocalizationManager::Get("party_kick_failed"));
}

}  // namespace Orvanta
