#include "controls/OVInputManager.h"
#include "editor/screens/EditorPlayModeUI.h"
#include "hud/bar/TopBarUI.h"
#include "hud/level/OnScreen.h"
#include "hud/overlays/OrbAcquireEffectUI.h"
#include "match/hud/WorldEffectTextUIEvent.h"
#include "presentation/UIManager.h"
#include "scenes/GameSceneManager.h"

namespace Orvanta {

// Lets a picture fly from a collected orb or coin to the part of the screen that shows its effect: mana flies
// to the skill's button, health and coins to the runner's portrait at the top. A test play in the level
// editor has no portraits, so coins fly to the button that ends the test play.
class OrbAcquireEffectUIHandler final : public IBaseUI, Listener<OrbAcquireEffectUIEvent> {
    bool IsAlwaysThere() const override { return true; }
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const OrbAcquireEffectUIEvent& event) override;
};
REGISTER_COMPONENT(OrbAcquireEffectUIHandler)

static Widget FindDestination(const OrbAcquireEffectUIEvent& event) {
    if (event.EventType == OrbAcquireEffectUIEvent::E::SkillGaugeRecovered)
        return OVInputManager::Instance().GetButtonTransform(InGameButtons::Skill1ButtonUI);
    if (event.EventType == OrbAcquireEffectUIEvent::E::SuperCoinFound && GameSceneManager::IsEditorScene())
        return UIManager::Instance().GetUI<EditorPlayModeUI>()->CloseButton();
    const TopBarUI* bar = UIManager::Instance().GetUI<TopBarUI>();
    return bar ? bar->RacePosition().GetHeroIconTransform(event.PlayerRef) : Widget();
}

void OrbAcquireEffectUIHandler::OnEvent(const OrbAcquireEffectUIEvent& event) {
    const Widget destination = FindDestination(event);
    if (!destination.Active()) return;
    View::Create<OrbAcquireEffectUI>(&Object()).Show(
        event.EventType, OnScreen(event.WorldPosition).Point, destination.Middle(), event.Duration);
}

}  // namespace Orvanta
