#include "hud/results/RaceResultUI.h"

namespace Orvanta {

// The runner is down, and there is no life left to come back with.
class LifeLostPopupUI final : public IBaseUI {
    bool IsOverlay() const override { return true; }
    void OnCreated() override { _btnClose.Clicked().Add(&RaceResultUI::GoToLobby); }

    Button _btnClose;
    BIND(_btnClose)
};
REGISTER_COMPONENT(LifeLostPopupUI)

}  // namespace Orvanta
