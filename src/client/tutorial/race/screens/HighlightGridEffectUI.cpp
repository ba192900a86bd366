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
    _endTime = Time().Now() + seconds;
    UpdateFrame();
}

void HighlightGridEffectUI::OnDisabled() {
    StopListening();
    Object().Destroy();  // each highlight has a view of its own
}

// Places the frame around the cells, or removes it if its time is over or the runner has passed the cells.
void HighlightGridEffectUI::UpdateFrame() {
    const Vector3 halfSize = Vector3{float(_highlightGrid.x), float(_highlightGrid.y)} * 0.5f;
    const OVHeroController* runner = OVHeroController::Local->Get();
    const bool hasPassed = runner && runner->Object().Position().x > _targetPosition.x + halfSize.x;
    if (hasPassed || Time().Now() > _endTime) return Self().SetActive(false);
    const Vector2 upperRight = OnScreen(_targetPosition + halfSize).Point;
    const Vector2 lowerLeft = OnScreen(_targetPosition - halfSize).Point;
    Self().SetSize(upperRight - lowerLeft);
    Self().SetScreenPoint(OnScreen(_targetPosition).Point);
}

}  // namespace Orvanta
