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

    Vector3 RoomAbove(Vector3 place) const;
    WorldEffectTextUI& Free();

    std::vector<WorldEffectTextUI*> _texts;
};
REGISTER_COMPONENT(WorldEffectTextUIHandler)

void WorldEffectTextUIHandler::OnEvent(const WorldEffectTextUIEvent& event) {
    if (event.EventType == WorldEffectTextUIEvent::E::Show)
        Free().Show(RoomAbove(event.WorldPosition), event.Text, event.Color, event.Duration);
    else
        for (const WorldEffectTextUI* text : _texts) text->Self().SetActive(false);
}

// What pops up together is written one above the other.
Vector3 WorldEffectTextUIHandler::RoomAbove(Vector3 place) const {
    constexpr float width = 3, line = 1.2f;  // cells
    constexpr int most = 4;                  // lines, or much damage would climb out of the picture
    const auto isTaken = [&place](const WorldEffectTextUI* text) {
        const Vector3 off = text->Place() - place;
        return text->Self().ActiveSelf() && std::abs(off.x) < width && std::abs(off.y) < line;
    };
    for (int lines = 1; lines < most && std::ranges::any_of(_texts, isTaken); ++lines) place.y += line;
    return place;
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
