#include "screens/items/ScrollBarArea.h"

namespace Orvanta {

namespace {

constexpr double Thickness = 12, Margin = 4, ShortestHandle = 48;

}  // namespace

void ScrollBarArea::componentComplete() {
    TouchArea::componentComplete();
    if (!_list) return;  // in the gallery, which shows each widget by itself
    connect(_list, &ScrollArea::contentChanged, this, &ScrollBarArea::Place);
    connect(_list, &ScrollArea::offsetChanged, this, &ScrollBarArea::Place);
    connect(_list, &QQuickItem::widthChanged, this, &ScrollBarArea::Place);
    connect(_list, &QQuickItem::heightChanged, this, &ScrollBarArea::Place);
    Place();
}

void ScrollBarArea::Place() {
    setVisible(_list->CanMove());
    const QSizeF room = _list->size() - QSizeF(2 * Margin, 2 * Margin);
    if (IsUpright()) {
        setPosition({_list->width() - Margin - Thickness, Margin});
        setSize({Thickness, room.height()});
    } else {
        setPosition({Margin, _list->height() - Margin - Thickness});
        setSize({room.width(), Thickness});
    }
    placed();
}

// The handle's length is the share of the content that is visible.
QRectF ScrollBarArea::Handle() const {
    if (!_list) return {0, 0, width() / 2, height()};
    const auto along = [](double track, double seen, double hidden, double offset) {
        const double length = std::min(track, std::max(ShortestHandle, track * seen / (seen + hidden)));
        const double way = hidden > 0 ? std::clamp(offset / hidden, 0., 1.) : 0;
        return std::pair(way * (track - length), length);
    };
    const QPointF hidden = _list->Hidden(), offset = _list->Offset();
    if (IsUpright()) {
        const auto [begin, length] = along(height(), _list->height(), hidden.y(), offset.y());
        return {0, begin, width(), length};
    }
    const auto [begin, length] = along(width(), _list->width(), hidden.x(), offset.x());
    return {begin, 0, length, height()};
}

void ScrollBarArea::BeginDrag(const Pointer& pointer) {
    SetPressed(pointer.Finger < 0);  // by the mouse only
    if (Pressed())
        _list->Stop();
    else
        _list->BeginDrag(pointer);
}

void ScrollBarArea::Drag(const Pointer& pointer) {
    if (!Pressed()) return _list->Drag(pointer);
    const QRectF handle = Handle();
    const QPointF hidden = _list->Hidden();
    QPointF offset = _list->Offset();
    if (IsUpright())
        offset.ry() -= pointer.Delta.y * hidden.y() / std::max(1., height() - handle.height());
    else
        offset.rx() += pointer.Delta.x * hidden.x() / std::max(1., width() - handle.width());
    _list->SetOffset({std::clamp(offset.x(), 0., hidden.x()), std::clamp(offset.y(), 0., hidden.y())});
}

void ScrollBarArea::EndDrag(const Pointer& pointer) {
    if (!Pressed()) return _list->EndDrag(pointer);
    SetPressed(false);
}

}  // namespace Orvanta
