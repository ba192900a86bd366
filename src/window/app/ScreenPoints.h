#pragma once

#include <QtQuick/QQuickItem>

#include "core/Vector.h"

namespace Orvanta {

// Convert between an item's coordinates and screen points. Screen points measure the canvas of 1920 x 1080
// from its lower left corner, with y up; in Qt, y points down.
QPointF ToItem(const QQuickItem& item, Vector2 screenPoint);
Vector2 ToScreen(const QQuickItem& item, QPointF inItem);

}  // namespace Orvanta
