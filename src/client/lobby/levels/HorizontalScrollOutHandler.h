#pragma once

#include "objects/Component.h"
#include "screens/Pointer.h"
#include "screens/Widgets.h"

namespace Orvanta {

// Lets the player reach the next list by dragging a horizontal list beyond its end twice. The second drag
// must begin before the list has scrolled back.
class HorizontalScrollOutHandler final : public Component, public HandlesDrag {
public:
    // Called when the player has dragged the list beyond its start or end twice.
    Callbacks<> DraggedOutAtStart, DraggedOutAtEnd;

private:
    void OnCreated() override;
    void OnBeginDrag(const Pointer& pointer) override;
    void OnDrag(const Pointer& /*pointer*/) override {}
    void OnEndDrag(const Pointer& pointer) override;

    // Returns 0 at the start of the list and 1 at its end. Outside of this range, the list has been dragged
    // beyond an end.
    float NormalizedPosition() const { return ScrollView(Object()).RelativePosition().x; }
    // Returns true while the list is beyond an end. The list scrolls back when the player releases it there.
    bool IsScrollingToEndPosition() const { return NormalizedPosition() < 0 || NormalizedPosition() > 1; }
    void JumpTo(float normalizedPosition) const;

    // If true, the list jumps back to its start or end after calling DraggedOutAtStart or DraggedOutAtEnd.
    bool _initializeScrollWhenScrollOut = true;
    TEMPLATE_FIELDS(_initializeScrollWhenScrollOut)

    bool _wasBeyondEndWhenDragBegan = false;
};

}  // namespace Orvanta
