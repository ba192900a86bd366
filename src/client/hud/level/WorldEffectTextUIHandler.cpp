#include "app/GameWindow.h"
#include "core/Clock.h"
#include "hud/level/WorldEffectTextUI.h"
#include "match/hud/WorldEffectTextUIEvent.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// Shows what happens in the level as words and numbers: damage, healing, what a hero calls out.
class WorldEffectTextUIHandler final : public IBaseUI, Listeners<WorldEffectTextUIEvent, FrameEndedNotice> {
    bool IsAlwaysThere() const override { return true; }
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const WorldEffectTextUIEvent& event) override;
    void OnEvent(const FrameEndedNotice&) override;

    WorldEffectTextUI& Free();

    std::vector<WorldEffectTextUI*> _texts;
};
REGISTER_COMPONENT(WorldEffectTextUIHandler)

void WorldEffectTextUIHandler::OnEvent(const WorldEffectTextUIEvent& event) {
    if (event.EventType == WorldEffectTextUIEvent::E::Show)
        Free().Show(event.WorldPosition, event.Text, event.Color, event.Duration);
    else
        for (const WorldEffectTextUI* text : _texts) text->Self().SetActive(false);
}

WorldEffectTextUI& WorldEffectTextUIHandler::Free() {
    for (WorldEffectTextUI* text : _texts) {
        if (text->Self().ActiveSelf()) continue;
        text->Self().SetActive(true);
        return *text;
    }
    return *_texts.emplace_back(&View::Create<WorldEffectTextUI>(&Object()));
}

// At full speed they stay with the runner. In slow motion the camera leaves him, and they don't.
void WorldEffectTextUIHandler::OnEvent(const FrameEndedNotice&) {
    if (Time().Scale >= 1) return;
    for (const WorldEffectTextUI* text : _texts)
        if (text->Self().ActiveSelf()) text->Follow();
}

}  // namespace Orvanta
