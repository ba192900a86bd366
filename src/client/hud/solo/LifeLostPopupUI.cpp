#include "hud/results/ResultUI.h"
#include "match/GameManager.h"

namespace Orvanta {

// Shown when the player has no life left to start or continue a run. Leads back to the lobby.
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
