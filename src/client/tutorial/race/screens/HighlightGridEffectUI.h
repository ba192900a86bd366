#pragma once

#include "app/GameWindow.h"
#include "events/EventBus.h"
#include "screens/Screen.h"

namespace Orvanta {

// A frame around some cells of the level. It disappears after a time, or when the runner has passed the
// cells.
class HighlightGridEffectUI final : public View, Listener<FrameEndedEvent> {
public:
    void HighlightAtPosition(Vector2Int cells, Vector3 position, float seconds);

private:
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override;
    void OnEvent(const FrameEndedEvent&) override { UpdateFrame(); }
    void UpdateFrame();

    Vector2Int _highlightGrid{1, 1};
    Vector3 _targetPosition;
    double _endTime = 0;
};

}  // namespace Orvanta
