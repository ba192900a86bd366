#pragma once

#include "objects/Component.h"
#include "screens/Pointer.h"
#include "screens/Widgets.h"

namespace Orvanta {

// Lets the player reach another list by dragging a horizontal list beyond its start or end twice. The second
// drag must begin before the list has scrolled back.
class HorizontalScrollOutHandler final : public Component, public HandlesDrag {
public:
    Callbacks<> OnScreenOutToLeft;   // called after the second drag beyond the start of the list
    Callbacks<> OnScreenOutToRight;  // called after the second drag beyond the end of the list

private:
    void OnCreated() override;
    void OnBeginDrag(const Pointer& pointer) override;
    void OnDrag(const Pointer& /*pointer*/) override {}
    void OnEndDrag(const Pointer& pointer) override;

    // Returns 0 at the start of the list and 1 at its end. Outside of this range, the list is overscrolled:
    // the player has dragged it beyond its start or end.
    float NormalizedPosition() const { return ScrollView(Object()).RelativePosition().x; }
    bool IsOverscrolled() const { return NormalizedPosition() < 0 || NormalizedPosition() > 1; }
    // Call this when a drag begins. If the list is overscrolled then, it is still scrolling back after the
    // previous drag.
    bool IsScrollingToEndPosition() const { return IsOverscrolled(); }
    void JumpTo(float normalizedPosition) const;

    // If true, the list jumps back to its start or end after calling OnScreenOutToLeft or OnScreenOutToRight.
    bool _initializeScrollWhenScrollOut = true;
    TEMPLATE_FIELDS(_initializeScrollWhenScrollOut)

    bool _isSecondDrag = false;  // the current drag can leave the list; see OnEndDrag
};

}  // namespace Orvanta
