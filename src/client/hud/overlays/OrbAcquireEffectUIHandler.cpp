#include "controls/OVInputManager.h"
#include "editor/screens/EditorPlayModeUI.h"
#include "hud/bar/TopBarUI.h"
#include "hud/level/OnScreen.h"
#include "hud/overlays/OrbAcquireEffectUI.h"
#include "match/hud/WorldEffectTextUIEvent.h"
#include "presentation/UIManager.h"
#include "scenes/GameSceneManager.h"

namespace Orvanta {

// Shows where collected orbs and coins count: mana flies to the skill's button, health and coins fly to the
// runner's portrait at the top. While a map is tried out in the editor there is no portrait, so coins fly to
// the button that closes the trial.
class OrbAcquireEffectUIHandler final : public IBaseUI, Listener<OrbAcquireEffectUIEvent> {
    bool IsAlwaysThere() const override { return true; }
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const OrbAcquireEffectUIEvent& event) override;
};
REGISTER_COMPONENT(OrbAcquireEffectUIHandler)

static Widget EndPoint(const OrbAcquireEffectUIEvent& event) {
    if (event.EventType == OrbAcquireEffectUIEvent::E::SkillGaugeRecovered)
        return OVInputManager::Instance().GetButtonTransform(InGameButtons::Skill1ButtonUI);
    if (event.EventType == OrbAcquireEffectUIEvent::E::SuperCoinFound && GameSceneManager::IsEditorScene())
        return UIManager::Instance().GetUI<EditorPlayModeUI>()->WayBack();
    const TopBarUI* bar = UIManager::Instance().GetUI<TopBarUI>();
    return bar ? bar->RacePosition().GetHeroIconTransform(event.PlayerRef) : Widget();
}

void OrbAcquireEffectUIHandler::OnEvent(const OrbAcquireEffectUIEvent& event) {
    const Widget end = EndPoint(event);
    if (!end.Active()) return;
    View::Create<OrbAcquireEffectUI>(&Object()).Show(
        event.EventType, OnScreen(event.WorldPosition).Point, end.Middle(), event.Duration);
}

}  // namespace Orvanta
