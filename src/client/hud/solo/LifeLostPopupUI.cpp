#include "hud/results/RaceResultUI.h"
#include "presentation/UIManager.h"

namespace Orvanta {

// The runner is down, and there is no life left to come back with.
class LifeLostPopupUI final : public IBaseUI {
    bool IsOverlay() const override { return true; }
    void OnCreated() override { _btnClose.Clicked().Add(&RaceResultUI::GoToLobby); }
    void Show(const Json& record) override {
        IBaseUI::Show(record);
        UIManager::Instance().IsEscapeLocked = true;  // the only way is out
    }

    Button _btnClose;
    BIND(_btnClose)
};
REGISTER_COMPONENT(LifeLostPopupUI)

}  // namespace Orvanta
