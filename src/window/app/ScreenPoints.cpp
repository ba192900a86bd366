/*
 * Converts by way of the canvas of the current game instance's window, so both functions throw
 * std::logic_error without one.
 */
#include "app/ScreenPoints.h"

#include "app/GameWindow.h"

namespace Orvanta {

QPointF ToItem(const QQuickItem& item, Vector2 screenPoint) {
    const QQuickItem& canvas = Window().Canvas();
    // With the canvas 1080 high, y 1080 becomes 0, its top edge.
    return item.mapFromItem(&canvas, {screenPoint.x, canvas.height() - screenPoint.y});
}

Vector2 ToScreen(const QQuickItem& item, QPointF pointInItem) {
    const QQuickItem& canvas = Window().Canvas();
    const QPointF pointOnCanvas = item.mapToItem(&canvas, pointInItem);
    return {float(pointOnCanvas.x()), float(canvas.height() - pointOnCanvas.y())};
}

}  // namespace Orvanta
