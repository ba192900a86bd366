#include "hud/results/ResultUI.h"
#include "match/GameManager.h"

namespace Orvanta {

// The runner is down, and there is no life left to come back with.
class LifeLostPopupUI final : public ResultUI {
    bool IsOverlay() const override { return true; }
    void OnCreated() override {
        _btnClose.Clicked().Add([] { GameManager::Restart(GameManager::ShutdownReason_ReturnToLobby); });
    }

    Button _btnClose;
    BIND(_btnClose)
};
REGISTER_COMPONENT(LifeLostPopupUI)

}  // namespace Orvanta
