#include "screens/items/ScrollBarArea.h"

namespace Orvanta {

namespace {

constexpr double Thickness = 12, Margin = 4, MinHandleLength = 48;

}  // namespace

void ScrollBarArea::componentComplete() {
    TouchArea::componentComplete();
    if (!_list) return;  // in a preview that shows the bar by itself
    connect(_list, &ScrollArea::contentChanged, this, &ScrollBarArea::UpdateGeometry);
    connect(_list, &ScrollArea::offsetChanged, this, &ScrollBarArea::UpdateGeometry);
    connect(_list, &QQuickItem::widthChanged, this, &ScrollBarArea::UpdateGeometry);
    connect(_list, &QQuickItem::heightChanged, this, &ScrollBarArea::UpdateGeometry);
    UpdateGeometry();
}

void ScrollBarArea::UpdateGeometry() {
    setVisible(_list->CanMove());
    const QSizeF available = _list->size() - QSizeF(2 * Margin, 2 * Margin);
    if (IsVertical()) {
        setPosition({_list->width() - Margin - Thickness, Margin});
        setSize({Thickness, available.height()});
    } else {
        setPosition({Margin, _list->height() - Margin - Thickness});
        setSize({available.width(), Thickness});
    }
    Q_EMIT handleChanged();
}

// Returns the rectangle of the handle within the bar. The handle's length shows how much of the content is
// visible, and its position how far the list is scrolled.
QRectF ScrollBarArea::Handle() const {
    if (!_list) return {0, 0, width() / 2, height()};  // in a preview that shows the bar by itself
    const auto startAndLength = [](double barLength, double visibleSize, double maxOffset, double offset) {
        const double contentSize = visibleSize + maxOffset;
        const double visibleShare = visibleSize / contentSize;
        const double length = std::min(barLength, std::max(MinHandleLength, barLength * visibleShare));
        const double scrolledShare = maxOffset > 0 ? std::clamp(offset / maxOffset, 0., 1.) : 0;
        return std::pair(scrolledShare * (barLength - length), length);
    };
    const QPointF maxOffset = _list->MaxOffset(), offset = _list->Offset();
    if (IsVertical()) {
        const auto [start, length] = startAndLength(height(), _list->height(), maxOffset.y(), offset.y());
        return {0, start, width(), length};
    }
    const auto [start, length] = startAndLength(width(), _list->width(), maxOffset.x(), offset.x());
    return {start, 0, length, height()};
}

// The mouse drags the handle. A finger scrolls the list itself, since the handle is too thin for it. The bar
// only counts as pressed while its handle is dragged.
void ScrollBarArea::BeginDrag(const Pointer& pointer) {
    const bool dragsHandle = !pointer.IsFinger();
    SetPressed(dragsHandle);
    _overshoot = {};
    if (dragsHandle)
        _list->Stop();
    else
        _list->BeginDrag(pointer);
}

void ScrollBarArea::Drag(const Pointer& pointer) {
    // Only the mouse drags the handle. A finger scrolls the list itself.
    if (!IsHandleDragged()) return _list->Drag(pointer);
    const QPointF delta(pointer.Delta.x, -pointer.Delta.y);  // in Qt, y points down
    const QRectF handle = Handle();
    const QPointF maxOffset = _list->MaxOffset();
    // If the mouse has moved on after the list has reached its end, the list and the handle wait there until
    // the mouse comes back.
    QPointF offset = _list->Offset() + _overshoot;
    // The movement is scaled so that the list and the handle reach their ends together.
    if (IsVertical())
        offset.ry() += delta.y() * maxOffset.y() / std::max(1., height() - handle.height());
    else
        offset.rx() += delta.x() * maxOffset.x() / std::max(1., width() - handle.width());
    _overshoot = _list->Overshoot(offset);
    _list->SetOffset(offset - _overshoot);
}

void ScrollBarArea::EndDrag(const Pointer& pointer) {
    if (!IsHandleDragged()) return _list->EndDrag(pointer);
    SetPressed(false);
}

}  // namespace Orvanta
