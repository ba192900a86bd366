#include "lobby/levels/HorizontalScrollOutHandler.h"

#include <algorithm>

namespace Orvanta {

REGISTER_COMPONENT(HorizontalScrollOutHandler)

void HorizontalScrollOutHandler::OnCreated() {
    ScrollView(Object()).Changed().Add([this](Vector2) {
        if (!IsScrollingToEndPosition()) _isBeginDragFromEndPosition = false;
    });
}

void HorizontalScrollOutHandler::OnBeginDrag(const Pointer& /*pointer*/) {
    _isBeginDragFromEndPosition = IsScrollingToEndPosition();
}

void HorizontalScrollOutHandler::OnEndDrag(const Pointer& /*pointer*/) {
    const bool isSecondDragBeyondEnd = _isBeginDragFromEndPosition && IsScrollingToEndPosition();
    _isBeginDragFromEndPosition = false;
    if (!isSecondDragBeyondEnd) return;
    const float end = std::clamp(NormalizedPosition(), 0.f, 1.f);
    (end == 0 ? OnScreenOutToLeft : OnScreenOutToRight).Call();
    // The callback may have changed the list. Otherwise, the list returns to its end.
    if (!_initializeScrollWhenScrollOut || !IsScrollingToEndPosition()) return;
    const ScrollView list(Object());
    list.Stop();
    list.SetShare({end, list.Share().y});
}

}  // namespace Orvanta
