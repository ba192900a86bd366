#include "lobby/levels/HorizontalScrollOutHandler.h"

namespace Orvanta {

REGISTER_COMPONENT(HorizontalScrollOutHandler)

void HorizontalScrollOutHandler::OnCreated() {
    // The player leaves the list by dragging it beyond an end twice (see OnEndDrag). If the second drag moves
    // the list back between its ends, it doesn't count.
    ScrollView(Object()).Changed().Add([this](Vector2) {
        if (!IsScrollingToEndPosition()) _wasBeyondEndWhenDragBegan = false;
    });
}

void HorizontalScrollOutHandler::OnBeginDrag(const Pointer& /*pointer*/) {
    _wasBeyondEndWhenDragBegan = IsScrollingToEndPosition();
}

// The player leaves the list by dragging it beyond an end twice. After the first drag, the list is beyond the
// end and scrolls back to its end position. The second drag must begin before the list has arrived there.
void HorizontalScrollOutHandler::OnEndDrag(const Pointer& /*pointer*/) {
    const bool isSecondDragBeyondEnd = _wasBeyondEndWhenDragBegan && IsScrollingToEndPosition();
    _wasBeyondEndWhenDragBegan = false;
    if (!isSecondDragBeyondEnd) return;
    const bool isBeforeStart = NormalizedPosition() < 0;
    if (isBeforeStart)
        DraggedOutAtStart.Call();
    else
        DraggedOutAtEnd.Call();
    // The callback may have shown another list and set its scroll position. This position must stay, so the
    // list only jumps if it is still beyond an end.
    const bool isStillBeyondEnd = IsScrollingToEndPosition();
    if (_initializeScrollWhenScrollOut && isStillBeyondEnd) JumpTo(isBeforeStart ? 0 : 1);
}

void HorizontalScrollOutHandler::JumpTo(float normalizedPosition) const {
    const ScrollView list(Object());
    list.Stop();
    list.SetRelativePosition({normalizedPosition, list.RelativePosition().y});
}

}  // namespace Orvanta
