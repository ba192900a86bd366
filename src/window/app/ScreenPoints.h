#pragma once

#include <QtQuick/QQuickItem>

#include "core/Vector.h"

namespace Orvanta {

// Game code has y up, from the lower edge of 1920 x 1080 points; Qt has it down. Only these convert.
QPointF ToItem(const QQuickItem& item, Vector2 screenPoint);
Vector2 ToScreen(const QQuickItem& item, QPointF inItem);

}  // namespace Orvanta
