#include "lobby/levels/HorizontalScrollOutHandler.h"

namespace Orvanta {

REGISTER_COMPONENT(HorizontalScrollOutHandler)

void HorizontalScrollOutHandler::OnCreated() {
    // A drag no longer counts as the second one if it moves the list back between its start and end.
    ScrollView(Object()).Changed().Add([this](Vector2) {
        if (!IsOverscrolled()) _isSecondDrag = false;
    });
}

void HorizontalScrollOutHandler::OnBeginDrag(const Pointer& /*pointer*/) {
    _isSecondDrag = IsScrollingToEndPosition();
}

// The player leaves the list by dragging it beyond its start or end twice. After the first drag, the list
// scrolls back. The second drag must begin before the list has arrived.
void HorizontalScrollOutHandler::OnEndDrag(const Pointer& /*pointer*/) {
    const bool leavesList = _isSecondDrag && IsOverscrolled();
    _isSecondDrag = false;
    if (!leavesList) return;
    const bool isBeforeStart = NormalizedPosition() < 0;
    if (isBeforeStart)
        OnScreenOutToLeft.Call();
    else
        OnScreenOutToRight.Call();
    // The callback may have shown another list and set its scroll position. This position must stay, so the
    // list only jumps if it is still overscrolled.
    if (_initializeScrollWhenScrollOut && IsOverscrolled()) JumpTo(isBeforeStart ? 0 : 1);
}

void HorizontalScrollOutHandler::JumpTo(float normalizedPosition) const {
    const ScrollView list(Object());
    list.Stop();
    list.SetRelativePosition({normalizedPosition, list.RelativePosition().y});
}

}  // namespace Orvanta
