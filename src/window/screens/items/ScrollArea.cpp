#include "screens/items/ScrollArea.h"

#include <QtQml/QQmlComponent>
#include <QtQml/QQmlEngine>

#include "app/QmlFiles.h"

namespace Orvanta {

namespace {

constexpr double SpringBack = 12;    // per second: the rate at which the distance to the end decays
constexpr double KeptSpeed = 0.135;  // the share of the speed that is left after a second of rolling
constexpr double SlowestSpeed = 20;  // points per second
constexpr double SpeedFollows = 20;  // per second: the rate at which the speed adapts to the finger's
constexpr double EndOfSpring = 0.5;  // points from the end at which springing back is finished

// Returns how far content is shown beyond its end when a finger has dragged it that far. The further, the
// less it follows.
double Stretched(double beyond, double size) {
    if (size <= 0) return 0;
    return std::copysign((1 - 1 / (std::abs(beyond) * 0.55 / size + 1)) * size, beyond);
}

}  // namespace

ScrollArea::ScrollArea(QQuickItem* parent) : TouchArea(parent), _content(new QQuickItem(this)) {
    setClip(true);
}

void ScrollArea::componentComplete() {
    TouchArea::componentComplete();
    if (!_hasBar) return;
    QQmlComponent bar(qmlEngine(this), QUrl::fromLocalFile(QString::fromStdString(FindQmlFile("ScrollBar"))));
    const QVariant self = QVariant::fromValue(this);
    bar.createWithInitialProperties({{"parent", self}, {"list", self}})->setParent(this);
}

QQmlListProperty<QObject> ScrollArea::ContentData() {
    return _content->property("data").value<QQmlListProperty<QObject>>();
}

void ScrollArea::SetContentWidth(double width) {
    if (width == ContentWidth()) return;
    _content->setWidth(width);
    contentChanged();
    KeepInside();
}
void ScrollArea::SetContentHeight(double height) {
    if (height == ContentHeight()) return;
    _content->setHeight(height);
    contentChanged();
    KeepInside();
}
void ScrollArea::geometryChange(const QRectF& now, const QRectF& before) {
    TouchArea::geometryChange(now, before);
    if (now.size() != before.size()) KeepInside();
}
void ScrollArea::KeepInside() {
    if (isComponentComplete() && !_dragging) Move(_offset - Beyond(_offset), true);
}

QPointF ScrollArea::Hidden() const {
    return {std::max(0., ContentWidth() - width()), std::max(0., ContentHeight() - height())};
}

QPointF ScrollArea::Beyond(QPointF offset) const {
    const QPointF hidden = Hidden();
    return {offset.x() - std::clamp(offset.x(), 0., hidden.x()),
        offset.y() - std::clamp(offset.y(), 0., hidden.y())};
}

Vector2 ScrollArea::Share() const {
    const QPointF hidden = Hidden();
    return {hidden.x() > 0 ? float(_offset.x() / hidden.x()) : 0,
        hidden.y() > 0 ? float(1 - _offset.y() / hidden.y()) : 0};
}
QPointF ScrollArea::OffsetOf(Vector2 share) const {
    const QPointF hidden = Hidden();
    return {hidden.x() * share.x, hidden.y() * (1 - share.y)};
}

void ScrollArea::Reveal(const QQuickItem& item) {
    const QRectF place = item.mapRectToItem(_content, QRectF({}, item.size()));
    const auto reveal = [](double offset, double seen, double begin, double length) {
        const double room = std::clamp((seen - length) / 2, 0., length);
        return std::min(std::max(offset, begin + length + room - seen), begin - room);
    };
    QPointF offset = _offset;
    if (Moves.Horizontal) offset.setX(reveal(offset.x(), width(), place.x(), place.width()));
    if (Moves.Vertical) offset.setY(reveal(offset.y(), height(), place.y(), place.height()));
    Stop();
    Move(offset - Beyond(offset), true);
}

void ScrollArea::Move(QPointF offset, bool tell) {
    if (offset == _offset) return;
    _offset = offset;
    _content->setPosition({-offset.x(), -offset.y()});
    offsetChanged();
    if (tell) Changed.Call(Share());
}

void ScrollArea::BeginDrag(const Pointer& /*pointer*/) {
    _dragging = Responds();
    _dragged = _before = _offset;
    _speed = {};
    StartListening();
}

void ScrollArea::Drag(const Pointer& pointer) {
    if (!_dragging) return;
    if (Moves.Horizontal) _dragged.rx() -= pointer.Delta.x;
    if (Moves.Vertical) _dragged.ry() += pointer.Delta.y;
    const QPointF beyond = Beyond(_dragged);
    QPointF shown = _dragged - beyond;
    if (Moves.Elastic) shown += {Stretched(beyond.x(), width()), Stretched(beyond.y(), height())};
    Move(shown, true);
}

void ScrollArea::EndDrag(const Pointer& /*pointer*/) {
    _dragging = false;
    if (!Moves.Inertia) _speed = {};
}

void ScrollArea::Turn(QPointF notches) {
    // An ordinary mouse wheel also scrolls lists that only move horizontally.
    if (!Moves.Vertical && notches.x() == 0) notches = {notches.y(), 0};
    QPointF offset = _offset;
    if (Moves.Horizontal) offset.rx() -= notches.x() * Moves.Sensitivity;
    if (Moves.Vertical) offset.ry() -= notches.y() * Moves.Sensitivity;
    _speed = {};
    Move(offset - Beyond(offset), true);
}

bool ScrollArea::Step(QPointF direction) {
    const bool isAlong = direction.x() != 0 ? Moves.Horizontal : Moves.Vertical;
    const QPointF before = _offset;
    if (isAlong) Turn(-direction);
    return _offset != before;
}

void ScrollArea::OnEvent(const FrameBeginsEvent& frame) {
    if (frame.Seconds <= 0) return;
    if (_dragging) {
        const QPointF speed = (_offset - _before) / frame.Seconds;
        _speed += (speed - _speed) * std::min(1., frame.Seconds * SpeedFollows);
        _before = _offset;
        return;
    }
    const QPointF beyond = Beyond(_offset);
    if (!beyond.isNull()) {
        _speed = {};
        const bool there = std::max(std::abs(beyond.x()), std::abs(beyond.y())) < EndOfSpring;
        Move(_offset - (there ? beyond : beyond * (1 - std::exp(-frame.Seconds * SpringBack))), true);
        return;
    }
    _speed *= std::pow(KeptSpeed, frame.Seconds);
    if (std::hypot(_speed.x(), _speed.y()) < SlowestSpeed) {
        _speed = {};
        StopListening();
        return;
    }
    const QPointF offset = _offset + _speed * frame.Seconds;
    Move(Moves.Elastic ? offset : offset - Beyond(offset), true);
}

}  // namespace Orvanta
