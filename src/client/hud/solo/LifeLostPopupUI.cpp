#include "hud/results/ResultUI.h"
#include "match/GameManager.h"

namespace Orvanta {

// Shown when the runner has died and the player has no life left.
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
