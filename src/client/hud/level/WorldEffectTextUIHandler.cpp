#include "app/GameWindow.h"
#include "core/Clock.h"
#include "hud/level/WorldEffectTextUI.h"
#include "match/hud/WorldEffectTextUIEvent.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// Shows events in the level as words and numbers: damage, healing, and what a hero calls out.
class WorldEffectTextUIHandler final : public IBaseUI, Listeners<WorldEffectTextUIEvent, FrameEndedEvent> {
    bool IsAlwaysThere() const override { return true; }
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const WorldEffectTextUIEvent& event) override;
    void OnEvent(const FrameEndedEvent&) override;

    static constexpr float LineHeight = 1.2f;  // cells
    static bool IsShownAt(const WorldEffectTextUI& text, Vector3 position);
    Vector3 FindFreePosition(Vector3 position) const;
    WorldEffectTextUI& UnusedText();

    std::vector<WorldEffectTextUI*> _texts;
};
REGISTER_COMPONENT(WorldEffectTextUIHandler)

void WorldEffectTextUIHandler::OnEvent(const WorldEffectTextUIEvent& event) {
    if (event.EventType == WorldEffectTextUIEvent::E::HideAll) {
        for (const WorldEffectTextUI* text : _texts) text->Self().SetActive(false);
        return;
    }
    const Vector3 position = FindFreePosition(event.WorldPosition);
    const auto isSameTextThere = [&](const WorldEffectTextUI* text) {
        return IsShownAt(*text, position) && text->ShownText() == event.Text;
    };
    // If other texts take all positions above the event, the new text covers one of them. If both have the
    // same words, the new text isn't shown, because it would only make the other harder to read.
    const bool wouldCoverSameText = std::ranges::any_of(_texts, isSameTextThere);
    if (!wouldCoverSameText) UnusedText().Show(position, event.Text, event.Color, event.Duration);
}

bool WorldEffectTextUIHandler::IsShownAt(const WorldEffectTextUI& text, Vector3 position) {
    constexpr float width = 3;  // cells
    const Vector3 offset = text.WorldPosition() - position;
    return text.Self().ActiveSelf() && std::abs(offset.x) < width && std::abs(offset.y) < LineHeight;
}

// Returns the first free position for a text, from `position` upwards. If all positions up to the edge of the
// screen are taken, returns the highest one.
Vector3 WorldEffectTextUIHandler::FindFreePosition(Vector3 position) const {
    constexpr int maxLines = 4;  // more texts above each other would leave the screen
    const auto isThere = [&position](const WorldEffectTextUI* text) { return IsShownAt(*text, position); };
    for (int line = 1; line < maxLines && std::ranges::any_of(_texts, isThere); ++line)
        position.y += LineHeight;
    return position;
}

WorldEffectTextUI& WorldEffectTextUIHandler::UnusedText() {
    for (WorldEffectTextUI* text : _texts) {
        if (text->Self().ActiveSelf()) continue;
        text->Self().SetActive(true);
        return *text;
    }
    return *_texts.emplace_back(&View::Create<WorldEffectTextUI>(&Object()));
}

// The camera usually follows the runner, so texts that stay where they are on the screen also stay near the
// runner. In slow motion, the camera moves away from the runner. Texts then stay at their position in the
// level instead.
void WorldEffectTextUIHandler::OnEvent(const FrameEndedEvent&) {
    if (Time().Scale >= 1) return;
    for (const WorldEffectTextUI* text : _texts)
        if (text->Self().ActiveSelf()) text->UpdateScreenPoint();
}

}  // namespace Orvanta
