#include "lobby/levels/HorizontalScrollOutHandler.h"

#include <algorithm>

namespace Orvanta {

REGISTER_COMPONENT(HorizontalScrollOutHandler)

void HorizontalScrollOutHandler::OnCreated() {
    // A drag doesn't count as the second one beyond an end if the list has returned between its ends.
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
    const float endPosition = std::clamp(NormalizedPosition(), 0.f, 1.f);
    if (endPosition == 0)
        OnScreenOutToLeft.Call();
    else
        OnScreenOutToRight.Call();
    // A callback may have replaced the list's content and scrolled to another position, which stays.
    if (!_initializeScrollWhenScrollOut || !IsScrollingToEndPosition()) return;
    const ScrollView list(Object());
    list.Stop();
    list.SetRelativePosition({endPosition, list.RelativePosition().y});
}

}  // namespace Orvanta
