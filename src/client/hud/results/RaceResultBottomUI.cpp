#include <nlohmann/json.hpp>

#include "data/localization/LocalizationManager.h"
#include "hud/results/RaceResultUI.h"
#include "match/GameManager.h"
#include "presentation/InputPlayerActions.h"
#include "presentation/UIManager.h"
#include "presentation/popups/CommonDialogUI.h"

namespace Orvanta {

// For somebody who is out while the others still race: to leave, or to watch.
class RaceResultBottomUI final : public IBaseUI, Listener<ReadyKeyEvent> {
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    void Show(const Json& record) override;
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const ReadyKeyEvent&) override {
        OnClickLobby();
    }  // while one watches: else keys are the menu's
    void OnClickLobby();
    void Leave();
    void OnClickObserve() { Observe(true); }
    void Observe(bool observes);

    Widget _choice;
    Button _btnLobby, _btnLobbyObserve, _btnObserve;
    BIND(_choice, _btnLobby, _btnLobbyObserve, _btnObserve)
    Json _result;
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
    Observe(false);
}

void RaceResultBottomUI::Observe(bool observes) {
    _choice.SetActive(!observes);
    _btnLobbyObserve.SetActive(observes);
}

void RaceResultBottomUI::OnClickLobby() {
    if (!GameManager::HostsOthers()) return Leave();
    const auto leave = [own = Ref(this)] {
        if (own && own->Active()) own->Leave();  // else the race is over by now
    };
    CommonDialogUI::Open(LocalizationManager::Get("ingame_setting_host_desc"), leave);
}

void RaceResultBottomUI::Leave() {
    Hide();
    if (RaceResultUI* result = UIManager::Instance().GetUI<RaceResultUI>()) result->Show(_result);
}

}  // namespace Orvanta
