#include "FingerRoom.h"

#include <QtQuick/QQuickItem>

#include "app/GameWindow.h"
#include "app/ScreenPoints.h"
#include "screens/items/Element.h"
#include "screens/items/PointerRouter.h"

namespace Orvanta {

namespace {

bool IsPressable(const QQuickItem& item) {
    const TouchArea* area = qobject_cast<const TouchArea*>(&item);
    return area && area->Handles(TouchArea::Presses);
}

QRectF PlaceOf(const QQuickItem& item) {
    return item.mapRectToItem(&Window().Canvas(), QRectF({}, item.size()));
}

// Returns false if a part of the item is scrolled out of a list or outside of the screen.
bool IsWhole(const QQuickItem& item) {
    for (const QQuickItem* around = item.parentItem(); around; around = around->parentItem())
        if ((around->clip() || around == &Window().Canvas()) && !PlaceOf(*around).contains(PlaceOf(item)))
            return false;
    return true;
}

bool GetsTouch(const QQuickItem& item, QPointF offset) {
    const Vector2 at = ToScreen(Window().Canvas(), PlaceOf(item).center() + offset);
    const QQuickItem* hit = Router().FindTarget(at, PointerRouter::Precision::Finger);
    while (hit && !IsPressable(*hit)) hit = hit->parentItem();
    return hit == &item;
}

// Checks along a line through the item's middle whether it gets the touches on a sufficient length. The item
// needn't be in the middle of that length.
bool HasRoom(const QQuickItem& item, QPointF direction) {
    constexpr int step = 4;
    int hits = 0;
    for (int offset = -int(PointerRouter::MinFingerArea); offset <= PointerRouter::MinFingerArea;
         offset += step)
        hits += GetsTouch(item, direction * offset);
    return hits * step >= PointerRouter::MinFingerArea - step;
}

void Find(const QQuickItem& in, std::string& found) {
    for (const QQuickItem* item : in.childItems()) {
        if (!item->isVisible() || !item->isEnabled()) continue;
        if (IsPressable(*item) && IsWhole(*item) && GetsTouch(*item, {}) &&
            !(HasRoom(*item, {1, 0}) && HasRoom(*item, {0, 1})))
            found += " " + Element::ClosestTo(item)->Object().Name();
        Find(*item, found);
    }
}

}  // namespace

std::string FindTooCrowded() {
    std::string found;
    Find(Window().Canvas(), found);
    return found;
}

}  // namespace Orvanta
