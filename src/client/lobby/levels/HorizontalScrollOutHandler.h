#pragma once

#include "objects/Component.h"
#include "screens/Pointer.h"
#include "screens/Widgets.h"

namespace Orvanta {

// Calls back when the player has dragged a horizontal list beyond one of its ends twice, without letting it
// scroll back in between. Screens then show the next list.
class HorizontalScrollOutHandler final : public Component, public HandlesDrag {
public:
    Callbacks<> OnScreenOutToLeft, OnScreenOutToRight;

private:
    void OnCreated() override;
    void OnBeginDrag(const Pointer& pointer) override;
    void OnDrag(const Pointer& /*pointer*/) override {}
    void OnEndDrag(const Pointer& pointer) override;

    float NormalizedPosition() const { return ScrollView(Object()).Share().x; }
    bool IsScrollingToEndPosition() const { return NormalizedPosition() < 0 || NormalizedPosition() > 1; }

    bool _initializeScrollWhenScrollOut = true;
    TEMPLATE_FIELDS(_initializeScrollWhenScrollOut)

    bool _isBeginDragFromEndPosition = false;
};

}  // namespace Orvanta
