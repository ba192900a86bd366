#include "match/hud/HudEvents.h"
#include "match/players/Player.h"
#include "match/players/PlayerManager.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// Tells a player who is out of the round that the runner returns in the next one. Also asks the match to
// offer other runners for that round.
class SpectatorUI final : public IBaseUI, Listener<SpectatorUIEvent> {
    bool IsAlwaysThere() const override { return true; }
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const SpectatorUIEvent& event) override;

    Widget _canvas;
    BIND(_canvas)
};
REGISTER_COMPONENT(SpectatorUI)

void SpectatorUI::OnEvent(const SpectatorUIEvent& event) {
    auto* player = dynamic_cast<Player*>(PlayerManager::Local());
    const bool waitsForNextRound = event.EventType == SpectatorUIEvent::E::Dead && player && player->Life > 0;
    _canvas.SetActive(waitsForNextRound);
    if (waitsForNextRound) player->RPC_ResetRunnerSwitching(/*decreaseResetCount=*/false);
}

}  // namespace Orvanta
