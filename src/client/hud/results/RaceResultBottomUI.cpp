#include <nlohmann/json.hpp>

#include "hud/results/RaceResultUI.h"
#include "presentation/UIManager.h"

namespace Orvanta {

// For somebody who is out while the others still race: he leaves, or watches.
class RaceResultBottomUI final : public IBaseUI {
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    void Show(const Json& record) override;
    void OnClickLobby();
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
    Hide();
    if (RaceResultUI* result = UIManager::Instance().GetUI<RaceResultUI>()) result->Show(_result);
}

}  // namespace Orvanta
