#include "tutorial/race/screens/HighlightGridEffectUI.h"

#include "core/Clock.h"
#include "hud/level/OnScreen.h"
#include "objects/GameObject.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

REGISTER_COMPONENT(HighlightGridEffectUI)

void HighlightGridEffectUI::HighlightAtPosition(Vector2Int cells, Vector3 position, float seconds) {
    _highlightGrid = cells;
    _targetPosition = position;
    _end = Time().Now() + seconds;
    OnEvent({});
}

void HighlightGridEffectUI::OnDisabled() {
    StopListening();
    Object().Destroy();  // each highlight has a view of its own
}

void HighlightGridEffectUI::OnEvent(const FrameEndedEvent&) {
    const Vector3 corner = Vector3{float(_highlightGrid.x), float(_highlightGrid.y)} * 0.5f;
    const OVHeroController* runner = OVHeroController::Local->Get();
    const bool isPast = runner && runner->Object().Position().x > _targetPosition.x + corner.x;
    if (isPast || Time().Now() > _end) return Self().SetActive(false);
    const Vector2 size = OnScreen(_targetPosition + corner).Point - OnScreen(_targetPosition - corner).Point;
    Self().SetSize(size);
    Self().SetScreenPoint(OnScreen(_targetPosition).Point);
}

}  // namespace Orvanta
