/*
 * Explores the screen breadth-first, as a player with a gamepad could. Starting from the focused
 * item, it focuses each reached item in turn, presses all four directions and appends whatever
 * gets the focus. Reachable items that never joined the list are reported. Presses take effect
 * only in the frames that the caller's function runs.
 */
#include "KeyWalk.h"

#include <algorithm>

#include "controls/InputDevice.h"
#include "core/Text.h"
#include "screens/items/Element.h"
#include "screens/items/KeyFocus.h"
#include "screens/items/ScrollArea.h"

namespace Orvanta {

namespace {

using Areas = std::vector<QPointer<TouchArea>>;

void MoveFocusTo(TouchArea& area) {
    Focus().MoveTo(area);
    for (QQuickItem* around = area.parentItem(); around; around = around->parentItem())
        if (ScrollArea* list = qobject_cast<ScrollArea*>(around)) list->Reveal(area);
}

bool Has(const Areas& areas, const TouchArea* area) {
    return std::ranges::any_of(areas, [area](const auto& each) { return each == area; });
}

// Leaving out duplicates is what ends the walk, since the list stops growing once no press finds
// anything new.
void AddNew(TouchArea* area, Areas& areas) {
    if (area && !Has(areas, area)) areas.emplace_back(area);
}

}  // namespace

std::string FindOutOfReach(const std::function<void(int frames)>& run) {
    // The second frame, without a press, lets the next call count as a new press.
    const auto pressDirection = [&run](Vector2 direction) {
        InputDevice hands;
        hands.Push("<Gamepad>/dpad", direction);
        run(1);
        hands.ReleaseAll();
        run(1);
    };
    run(1);
    while (Focus().ArePressesIgnored()) run(1);
    Areas wanted, reached;
    for (TouchArea* area : Focus().Reachable())
        if (!area->LeadsOut) wanted.emplace_back(area);  // players use the back button for these
    AddNew(Focus().Focused(), reached);
    // The list grows during the loop, so it is read by index; iterators would become invalid.
    for (size_t from = 0; from < reached.size(); ++from)
        for (const Vector2 direction : {Vector2{0, 1}, Vector2{0, -1}, Vector2{-1, 0}, Vector2{1, 0}}) {
            // A press may have deleted the item, which clears its QPointer.
            if (!reached[from]) break;
            // The previous press may have moved the focus, so each direction starts from the item
            // again.
            MoveFocusTo(*reached[from]);
            pressDirection(direction);
            AddNew(Focus().Focused(), reached);
        }

    std::string missed;
    // Items deleted during the walk are not reported.
    for (const QPointer<TouchArea>& area : wanted)
        if (area && !Has(reached, area)) missed += " " + Element::ClosestTo(area)->Object().Name();
    return missed;
}

}  // namespace Orvanta
