#include "app/ScreenPoints.h"

#include "app/GameWindow.h"

namespace Orvanta {

QPointF ToItem(const QQuickItem& item, Vector2 screenPoint) {
    const QQuickItem& canvas = Window().Canvas();
    return item.mapFromItem(&canvas, {screenPoint.x, canvas.height() - screenPoint.y});
}

Vector2 ToScreen(const QQuickItem& item, QPointF inItem) {
    const QQuickItem& canvas = Window().Canvas();
    const QPointF point = item.mapToItem(&canvas, inItem);
    return {float(point.x()), float(canvas.height() - point.y())};
}

}  // namespace Orvanta
