#include "lobby/levels/HorizontalScrollOutHandler.h"

namespace Orvanta {

REGISTER_COMPONENT(HorizontalScrollOutHandler)

void HorizontalScrollOutHandler::OnCreated() {
    // If the second drag moves the list back between its start and end, it counts as a first drag again.
    ScrollView(Object()).Changed().Add([this](Vector2) {
        if (!IsOverscrolled()) _isSecondDrag = false;
    });
}

void HorizontalScrollOutHandler::OnBeginDrag(const Pointer& /*pointer*/) {
    _isSecondDrag = IsScrollingToEndPosition();
}

// The player leaves the list by dragging it beyond its start or end twice. After the first drag, the list
// scrolls back. A drag that begins meanwhile is the second one.
void HorizontalScrollOutHandler::OnEndDrag(const Pointer& /*pointer*/) {
    const bool leavesList = _isSecondDrag && IsOverscrolled();
    _isSecondDrag = false;
    if (!leavesList) return;
    const bool isBeforeStart = NormalizedPosition() < 0;
    if (isBeforeStart)
        OnScreenOutToLeft.Call();
    else
        OnScreenOutToRight.Call();
    // Now the list jumps back, instead of scrolling as after the first drag. But if the callback has shown
    // another list and set its scroll position, that position stays.
    if (_initializeScrollWhenScrollOut && IsOverscrolled()) JumpTo(isBeforeStart ? 0 : 1);
}

void HorizontalScrollOutHandler::JumpTo(float normalizedPosition) const {
    const ScrollView list(Object());
    list.Stop();
    list.SetRelativePosition({normalizedPosition, list.RelativePosition().y});
}

}  // namespace Orvanta
