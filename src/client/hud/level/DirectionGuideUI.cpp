#include "app/GameWindow.h"
#include "core/Clock.h"
#include "hud/level/OnScreen.h"
#include "match/hud/HudEvents.h"
#include "presentation/IBaseUI.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

// Says at the start which way the race goes.
class DirectionGuideUI final : public IBaseUI, Listeners<DirectionGuideUIEvent, FrameEndedNotice> {
    bool IsAlwaysThere() const override { return true; }
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const DirectionGuideUIEvent&) override;
    void OnEvent(const FrameEndedNotice&) override;

    Widget _image;
    BIND(_image)
    float _duration = 2;  // seconds
    TEMPLATE_FIELDS(_duration)
    double _end = 0;
    float _forward = 1;
};
REGISTER_COMPONENT(DirectionGuideUI)

// All still stand as their start turns them. Whoever then runs the wrong way sees it by this.
void DirectionGuideUI::OnEvent(const DirectionGuideUIEvent&) {
    const OVHeroController* runner = OVHeroController::Local->Get();
    _forward = runner && runner->Object().Forward().x < 0 ? -1 : 1;
    _end = Time().Now() + _duration;
}

void DirectionGuideUI::OnEvent(const FrameEndedNotice&) {
    const OVHeroController* runner = OVHeroController::Local->Get();
    const bool isShown = runner && Time().Now() < _end;
    _image.SetActive(isShown);
    if (!isShown) return;
    _image.SetSetting("forward", _forward);
    _image.SetScreenPoint(
        OnScreen(runner->EffectTransform().Position() + Vector3{3.5f * _forward, 2.2f}).Point);
}

}  // namespace Orvanta
