#include <nlohmann/json.hpp>

#include "data/localization/LocalizationManager.h"
#include "hud/results/RaceResultUI.h"
#include "match/GameManager.h"
#include "presentation/InputPlayerActions.h"
#include "presentation/UIManager.h"
#include "presentation/popups/CommonDialogUI.h"

namespace Orvanta {

// Lets the player leave the race, or watch the others, when the player's own runner is out.
class RaceResultBottomUI final : public IBaseUI, Listener<ReadyKeyEvent> {
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    void Show(const Json& record) override;
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    // While the player watches the race, this key leaves it, as the button `_btnLobbyObserve` does. While
    // `_choice` still asks whether to watch or to leave, keys control the buttons of this dialog instead.
    void OnEvent(const ReadyKeyEvent&) override { OnClickLobby(); }
    void OnClickLobby();
    void Leave();
    void OnClickObserve() { Observe(/*observes=*/true); }
    void Observe(bool observes);  // false asks the player whether to watch or to leave

    Widget _choice;
    Button _btnLobby, _btnLobbyObserve, _btnObserve;
    BIND(_choice, _btnLobby, _btnLobbyObserve, _btnObserve)
    Json _result;  // a GameResultResponse
};
REGISTER_COMPONENT(RaceResultBottomUI)

void RaceResultBottomUI::OnCreated() {
    _btnLobby.Clicked().Add(*this, &RaceResultBottomUI::OnClickLobby);
    _btnLobbyObserve.Clicked().Add(*this, &RaceResultBottomUI::OnClickLobby);
    _btnObserve.Clicked().Add(*this, &RaceResultBottomUI::OnClickObserve);
}

void RaceResultBottomUI::Show(const Json& record) {
    IBaseUI::Show(record);
    _result = record;
    Observe(/*observes=*/false);
}

void RaceResultBottomUI::Observe(bool observes) {
    _choice.SetActive(!observes);
    _btnLobbyObserve.SetActive(observes);
}

void RaceResultBottomUI::OnClickLobby() {
    if (!GameManager::HostsOthers()) return Leave();
    const auto leave = [self = Ref(this)] {
        const bool hasRaceEnded = !self || !self->Active();
        if (!hasRaceEnded) self->Leave();
    };
    CommonDialogUI::Open(LocalizationManager::Get("ingame_setting_host_desc"), leave);
}

void RaceResultBottomUI::Leave() {
    Hide();
    if (RaceResultUI* result = UIManager::Instance().GetUI<RaceResultUI>()) result->Show(_result);
}

}  // namespace Orvanta
