#include "lobby/levels/HorizontalScrollOutHandler.h"

#include <algorithm>

namespace Orvanta {

REGISTER_COMPONENT(HorizontalScrollOutHandler)

void HorizontalScrollOutHandler::OnCreated() {
    // When the list has scrolled back between its ends, the next drag beyond an end counts as the first one.
    ScrollView(Object()).Changed().Add([this](Vector2) {
        if (!IsScrollingToEndPosition()) _wasBeyondEndWhenDragBegan = false;
    });
}

void HorizontalScrollOutHandler::OnBeginDrag(const Pointer& /*pointer*/) {
    _wasBeyondEndWhenDragBegan = IsScrollingToEndPosition();
}

void HorizontalScrollOutHandler::OnEndDrag(const Pointer& /*pointer*/) {
    const bool isSecondDragBeyondEnd = _wasBeyondEndWhenDragBegan && IsScrollingToEndPosition();
    _wasBeyondEndWhenDragBegan = false;
    if (!isSecondDragBeyondEnd) return;
    const float nearestEnd = std::clamp(NormalizedPosition(), 0.f, 1.f);
    const bool isStartOfList = nearestEnd == 0;
    if (isStartOfList)
        OnScreenOutToLeft.Call();
    else
        OnScreenOutToRight.Call();
    // A callback may have shown another list and scrolled it to the wanted position, which must stay.
    if (!_initializeScrollWhenScrollOut || !IsScrollingToEndPosition()) return;
    const ScrollView list(Object());
    list.Stop();
    list.SetRelativePosition({nearestEnd, list.RelativePosition().y});
}

}  // namespace Orvanta
