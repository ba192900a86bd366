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
    static bool Covers(const WorldEffectTextUI& text, Vector3 place);
    Vector3 FreePlaceAbove(Vector3 place) const;
    WorldEffectTextUI& UnusedText();

    std::vector<WorldEffectTextUI*> _texts;
};
REGISTER_COMPONENT(WorldEffectTextUIHandler)

void WorldEffectTextUIHandler::OnEvent(const WorldEffectTextUIEvent& event) {
    if (event.EventType != WorldEffectTextUIEvent::E::Show) {
        for (const WorldEffectTextUI* text : _texts) text->Self().SetActive(false);
        return;
    }
    const Vector3 place = FreePlaceAbove(event.WorldPosition);
    const auto isSameText = [&](const WorldEffectTextUI* text) {
        return Covers(*text, place) && text->Words() == event.Text;
    };
    if (std::ranges::none_of(_texts, isSameText))
        UnusedText().Show(place, event.Text, event.Color, event.Duration);
}

bool WorldEffectTextUIHandler::Covers(const WorldEffectTextUI& text, Vector3 place) {
    constexpr float width = 3;  // cells
    const Vector3 offset = text.Place() - place;
    return text.Self().ActiveSelf() && std::abs(offset.x) < width && std::abs(offset.y) < LineHeight;
}

// Returns a place above the texts that are already shown there.
Vector3 WorldEffectTextUIHandler::FreePlaceAbove(Vector3 place) const {
    constexpr int maxLines = 4;  // more texts above each other would leave the screen
    const auto isTaken = [&place](const WorldEffectTextUI* text) { return Covers(*text, place); };
    for (int lines = 1; lines < maxLines && std::ranges::any_of(_texts, isTaken); ++lines)
        place.y += LineHeight;
    return place;
}

WorldEffectTextUI& WorldEffectTextUIHandler::UnusedText() {
    for (WorldEffectTextUI* text : _texts) {
        if (text->Self().ActiveSelf()) continue;
        text->Self().SetActive(true);
        return *text;
    }
    return *_texts.emplace_back(&View::Create<WorldEffectTextUI>(&Object()));
}

// Texts normally stay at their place on the screen, and so near the runner. In slow motion, the camera moves
// away from the runner, so the texts stay at their place in the level instead.
void WorldEffectTextUIHandler::OnEvent(const FrameEndedEvent&) {
    if (Time().Scale >= 1) return;
    for (const WorldEffectTextUI* text : _texts)
        if (text->Self().ActiveSelf()) text->Follow();
}

}  // namespace Orvanta
