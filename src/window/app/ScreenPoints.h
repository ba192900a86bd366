#pragma once

#include <QtQuick/QQuickItem>

#include "core/Vector.h"

namespace Orvanta {

// These functions convert between the coordinates of an item and screen points. Screen points are positions
// on the canvas of 1920 x 1080, measured from its lower left corner, with y up. In Qt, y points down.
QPointF ToItem(const QQuickItem& item, Vector2 screenPoint);
Vector2 ToScreen(const QQuickItem& item, QPointF pointInItem);

}  // namespace Orvanta
