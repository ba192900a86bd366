#include "screens/items/ScrollArea.h"

#include <QtQml/QQmlEngine>

#include "app/QmlFiles.h"

namespace Orvanta {

namespace {

constexpr double SpringRate = 12;             // per second, at which the distance to the end decays
constexpr double SpeedKeptPerSecond = 0.135;  // the factor by which a second of rolling reduces the speed
constexpr double MinSpeed = 20;               // points per second
constexpr double SpeedRate = 20;      // per second, at which the measured speed adapts to the finger's
constexpr double SnapDistance = 0.5;  // points from the end at which springing back is finished

// Elastic content can be dragged beyond its end, but then moves less than the finger. Returns how far it
// moves beyond its end if the finger moves `overshoot` points after the end was reached.
double DampedOvershoot(double overshoot, double areaSize) {
    constexpr double stiffness = 0.55;
    if (areaSize <= 0) return 0;
    const double damped = (1 - 1 / (std::abs(overshoot) * stiffness / areaSize + 1)) * areaSize;
    return std::copysign(damped, overshoot);
}

}  // namespace

ScrollArea::ScrollArea(QQuickItem* parent) : TouchArea(parent), _content(new QQuickItem(this)) {
    setClip(true);
}

void ScrollArea::componentComplete() {
    TouchArea::componentComplete();
    if (!_hasBar) return;
    const QVariant self = QVariant::fromValue(this);
    QObject* bar = CreateQmlObject(*qmlEngine(this), "ScrollBar", {{"parent", self}, {"list", self}});
    if (bar) bar->setParent(this);
}

QQmlListProperty<QObject> ScrollArea::ContentData() {
    return _content->property("data").value<QQmlListProperty<QObject>>();
}

void ScrollArea::SetContentWidth(double width) {
    if (width == ContentWidth()) return;
    _content->setWidth(width);
    Q_EMIT contentChanged();
    OnSizeChanged();
}
void ScrollArea::SetContentHeight(double height) {
    if (height == ContentHeight()) return;
    _content->setHeight(height);
    Q_EMIT contentChanged();
    OnSizeChanged();
}
void ScrollArea::geometryChange(const QRectF& newGeometry, const QRectF& oldGeometry) {
    TouchArea::geometryChange(newGeometry, oldGeometry);
    if (newGeometry.size() != oldGeometry.size()) OnSizeChanged();
}
void ScrollArea::OnSizeChanged() {
    if (isComponentComplete() && !_dragging) MoveWithinEnds(_offset);
}

QPointF ScrollArea::MaxOffset() const {
    return {std::max(0., ContentWidth() - width()), std::max(0., ContentHeight() - height())};
}

QPointF ScrollArea::Overshoot(QPointF offset) const {
    const QPointF max = MaxOffset();
    return {
        offset.x() - std::clamp(offset.x(), 0., max.x()), offset.y() - std::clamp(offset.y(), 0., max.y())};
}

Vector2 ScrollArea::RelativePosition() const {
    const QPointF max = MaxOffset();
    Vector2 position;
    if (max.x() > 0) position.x = float(_offset.x() / max.x());
    if (max.y() > 0) position.y = float(1 - _offset.y() / max.y());
    return position;
}
QPointF ScrollArea::OffsetAt(Vector2 relativePosition) const {
    const QPointF max = MaxOffset();
    return {max.x() * relativePosition.x, max.y() * (1 - relativePosition.y)};
}

void ScrollArea::Reveal(const QQuickItem& item) {
    const QRectF rect = item.mapRectToItem(_content, QRectF({}, item.size()));
    // Returns the offset closest to `offset` at which the item is visible. If there is room, the item gets a
    // margin on both sides, which is at most as large as the item itself.
    const auto closestOffset = [](double offset, double areaSize, double itemStart, double itemSize) {
        const double margin = std::clamp((areaSize - itemSize) / 2, 0., itemSize);
        const double minOffset = itemStart + itemSize + margin - areaSize;  // the item is at the area's end
        const double maxOffset = itemStart - margin;                        // the item is at the area's start
        // If the item is larger than the area, maxOffset is less than minOffset, which std::clamp doesn't
        // allow. The result is then maxOffset, which shows the start of the item.
        return std::min(std::max(offset, minOffset), maxOffset);
    };
    QPointF offset = _offset;
    if (Movement.Horizontal) offset.setX(closestOffset(offset.x(), width(), rect.x(), rect.width()));
    if (Movement.Vertical) offset.setY(closestOffset(offset.y(), height(), rect.y(), rect.height()));
    Stop();
    MoveWithinEnds(offset);
}

void ScrollArea::Move(QPointF offset, Notify notify) {
    if (offset == _offset) return;
    _offset = offset;
    _content->setPosition({-offset.x(), -offset.y()});
    Q_EMIT offsetChanged();
    if (notify == Notify::Yes) Changed.Call(RelativePosition());
}

void ScrollArea::MoveWithinEnds(QPointF offset) {
    Move(offset - Overshoot(offset), Notify::Yes);
}

void ScrollArea::BeginDrag(const Pointer& /*pointer*/) {
    _dragging = Responds();
    _unlimitedOffset = _previousOffset = _offset;
    _speed = {};
    StartListening();
}

void ScrollArea::Drag(const Pointer& pointer) {
    if (!_dragging) return;
    const QPointF delta(pointer.Delta.x, -pointer.Delta.y);  // in Qt, y points down
    if (Movement.Horizontal) _unlimitedOffset.rx() -= delta.x();
    if (Movement.Vertical) _unlimitedOffset.ry() -= delta.y();
    const QPointF overshoot = Overshoot(_unlimitedOffset);
    QPointF offset = _unlimitedOffset - overshoot;
    if (Movement.Elastic)
        offset += {DampedOvershoot(overshoot.x(), width()), DampedOvershoot(overshoot.y(), height())};
    Move(offset, Notify::Yes);
}

void ScrollArea::EndDrag(const Pointer& /*pointer*/) {
    _dragging = false;
    if (!Movement.Inertia) _speed = {};
}

void ScrollArea::TurnWheel(QPointF notches) {
    // An ordinary mouse wheel only turns vertically, so this also scrolls lists that only move horizontally.
    if (!Movement.Vertical && notches.x() == 0) notches = {notches.y(), 0};
    QPointF offset = _offset;
    if (Movement.Horizontal) offset.rx() -= notches.x() * Movement.Sensitivity;
    if (Movement.Vertical) offset.ry() -= notches.y() * Movement.Sensitivity;
    _speed = {};
    MoveWithinEnds(offset);
}

bool ScrollArea::Step(QPointF direction) {
    const bool canMoveThere = direction.x() != 0 ? Movement.Horizontal : Movement.Vertical;
    const QPointF previousOffset = _offset;
    if (canMoveThere) TurnWheel(-direction);
    return _offset != previousOffset;
}

void ScrollArea::OnEvent(const FrameBeginsEvent& frame) {
    if (frame.Seconds <= 0) return;
    const QPointF overshoot = Overshoot(_offset);
    if (_dragging)
        UpdateSpeed(frame.Seconds);
    else if (!overshoot.isNull())
        SpringBack(overshoot, frame.Seconds);
    else
        Roll(frame.Seconds);
}

void ScrollArea::UpdateSpeed(double seconds) {
    const QPointF currentSpeed = (_offset - _previousOffset) / seconds;
    _speed += (currentSpeed - _speed) * std::min(1., seconds * SpeedRate);
    _previousOffset = _offset;
}

void ScrollArea::SpringBack(QPointF overshoot, double seconds) {
    _speed = {};
    const bool isAtEnd = std::max(std::abs(overshoot.x()), std::abs(overshoot.y())) < SnapDistance;
    const double shareOfWay = isAtEnd ? 1 : 1 - std::exp(-seconds * SpringRate);
    Move(_offset - overshoot * shareOfWay, Notify::Yes);
}

void ScrollArea::Roll(double seconds) {
    _speed *= std::pow(SpeedKeptPerSecond, seconds);
    if (std::hypot(_speed.x(), _speed.y()) < MinSpeed) {
        _speed = {};
        StopListening();  // the content rests, so frames don't matter until the next drag
        return;
    }
    QPointF offset = _offset + _speed * seconds;
    // Elastic content may roll beyond its end, and SpringBack then returns it. Other content stops there.
    if (!Movement.Elastic) offset -= Overshoot(offset);
    Move(offset, Notify::Yes);
}

}  // namespace Orvanta
