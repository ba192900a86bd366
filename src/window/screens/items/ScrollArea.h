#pragma once

#include <QtQml/QQmlListProperty>

#include "app/GameWindow.h"
#include "events/EventBus.h"
#include "screens/Widgets.h"
#include "screens/items/TouchArea.h"

namespace Orvanta {

// Shows a part of larger content, which can be scrolled by dragging and by the mouse wheel. `offset` is how
// far the content has moved to the left and up. A scroll bar appears if the content doesn't fit.
class ScrollArea : public TouchArea, public CallbackOwner, private Listener<FrameBeginsEvent> {
    Q_OBJECT
    Q_PROPERTY(QQmlListProperty<QObject> content READ ContentData)
    Q_PROPERTY(double contentWidth READ ContentWidth WRITE SetContentWidth NOTIFY contentChanged)
    Q_PROPERTY(double contentHeight READ ContentHeight WRITE SetContentHeight NOTIFY contentChanged)
    Q_PROPERTY(QPointF offset READ Offset WRITE SetOffset NOTIFY offsetChanged)
    Q_PROPERTY(bool horizontal READ Horizontal WRITE SetHorizontal)
    Q_PROPERTY(bool vertical READ Vertical WRITE SetVertical)
    Q_PROPERTY(bool elastic READ Elastic WRITE SetElastic)
    Q_PROPERTY(bool inertia READ Inertia WRITE SetInertia)
    Q_PROPERTY(bool bar MEMBER _hasBar)
    Q_CLASSINFO("DefaultProperty", "content")
public:
    explicit ScrollArea(QQuickItem* parent = nullptr);

    ScrollMovement Movement;
    bool Horizontal() const { return Movement.Horizontal; }
    void SetHorizontal(bool horizontal) { Movement.Horizontal = horizontal; }
    bool Vertical() const { return Movement.Vertical; }
    void SetVertical(bool vertical) { Movement.Vertical = vertical; }
    bool Elastic() const { return Movement.Elastic; }
    void SetElastic(bool elastic) { Movement.Elastic = elastic; }
    bool Inertia() const { return Movement.Inertia; }
    void SetInertia(bool inertia) { Movement.Inertia = inertia; }

    Callbacks<Vector2> Changed;

    QQuickItem& Content() { return *_content; }
    QQmlListProperty<QObject> ContentData();
    double ContentWidth() const { return _content->width(); }
    double ContentHeight() const { return _content->height(); }
    void SetContentWidth(double width);
    void SetContentHeight(double height);

    QPointF Offset() const { return _offset; }
    void SetOffset(QPointF offset) { Move(offset, Notify::Yes); }
    void SetOffsetSilently(QPointF offset) { Move(offset, Notify::No); }
    Vector2 RelativePosition() const;  // ScrollView::RelativePosition describes this
    QPointF OffsetAt(Vector2 relativePosition) const;
    QPointF MaxOffset() const;
    QPointF Overshoot(QPointF offset) const;  // how far an offset lies beyond the ends
    bool CanMove() const {
        return (Movement.Horizontal && MaxOffset().x() > 0) || (Movement.Vertical && MaxOffset().y() > 0);
    }
    void Stop() { _speed = {}; }
    // Scrolls the item into view, with parts of its neighbours if there is room.
    void Reveal(const QQuickItem& item);

    int HandledEvents() const override {
        return Movement.Horizontal || Movement.Vertical ? Drags | Wheel : Nothing;
    }
    void BeginDrag(const Pointer& pointer) override;
    void Drag(const Pointer& pointer) override;
    Vector2 FollowedPart(Vector2 movement) const override {
        return {Movement.Horizontal ? movement.x : 0, Movement.Vertical ? movement.y : 0};
    }
    void EndDrag(const Pointer& pointer) override;
    void TurnWheel(QPointF notches) override;
    bool Step(QPointF direction) override;
    void ClearCallbacks() override { Changed.Clear(); }

Q_SIGNALS:
    void contentChanged();
    void offsetChanged();

protected:
    void componentComplete() override;
    void geometryChange(const QRectF& newGeometry, const QRectF& oldGeometry) override;

private:
    void OnEvent(const FrameBeginsEvent& frame) override;
    void Move(QPointF offset, Notify notify);
    void MoveWithinEnds(QPointF offset);
    void OnSizeChanged();
    void UpdateSpeed(double seconds);
    void SpringBack(QPointF overshoot, double seconds);
    void Roll(double seconds);

    QQuickItem* _content;
    QPointF _offset, _speed;
    QPointF _unlimitedOffset;  // where the finger would have moved the content if it followed beyond its ends
    QPointF _previousOffset;   // in the last frame of a drag
    bool _dragging = false;
    bool _hasBar = true;
};

}  // namespace Orvanta
