#pragma once

#include <QtQml/QQmlListProperty>

#include "app/GameWindow.h"
#include "events/EventBus.h"
#include "screens/Widgets.h"
#include "screens/items/TouchArea.h"

namespace Orvanta {

// Shows a part of larger content, which can be scrolled by dragging and by the mouse wheel. `offset` is how
// far the content has moved to the left and up. A scroll bar appears if the content doesn't fit.
class ScrollArea : public TouchArea, public Speaker, private Listener<FrameBeginsEvent> {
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

    ScrollMovement Moves;
    bool Horizontal() const { return Moves.Horizontal; }
    void SetHorizontal(bool horizontal) { Moves.Horizontal = horizontal; }
    bool Vertical() const { return Moves.Vertical; }
    void SetVertical(bool vertical) { Moves.Vertical = vertical; }
    bool Elastic() const { return Moves.Elastic; }
    void SetElastic(bool elastic) { Moves.Elastic = elastic; }
    bool Inertia() const { return Moves.Inertia; }
    void SetInertia(bool inertia) { Moves.Inertia = inertia; }

    Callbacks<Vector2> Changed;

    QQuickItem& Content() { return *_content; }
    QQmlListProperty<QObject> ContentData();
    double ContentWidth() const { return _content->width(); }
    double ContentHeight() const { return _content->height(); }
    void SetContentWidth(double width);
    void SetContentHeight(double height);

    QPointF Offset() const { return _offset; }
    void SetOffset(QPointF offset) { Move(offset, true); }
    void SetOffsetSilently(QPointF offset) { Move(offset, false); }
    // See ScrollView::Share.
    Vector2 Share() const;
    QPointF OffsetOf(Vector2 share) const;
    QPointF Hidden() const;  // the content's size beyond that of the area: the maximum offset
    bool CanMove() const {
        return (Moves.Horizontal && Hidden().x() > 0) || (Moves.Vertical && Hidden().y() > 0);
    }
    void Stop() { _speed = {}; }
    // Scrolls until the item is visible, with parts of its neighbours if there is room.
    void Reveal(const QQuickItem& item);

    int Hears() const override { return Moves.Horizontal || Moves.Vertical ? Drags | Wheel : Nothing; }
    void BeginDrag(const Pointer& pointer) override;
    void Drag(const Pointer& pointer) override;
    Vector2 Follows(Vector2 moved) const override {
        return {Moves.Horizontal ? moved.x : 0, Moves.Vertical ? moved.y : 0};
    }
    void EndDrag(const Pointer& pointer) override;
    void Turn(QPointF notches) override;
    bool Step(QPointF direction) override;
    void Silence() override { Changed.Clear(); }

Q_SIGNALS:
    void contentChanged();
    void offsetChanged();

protected:
    void componentComplete() override;
    void geometryChange(const QRectF& now, const QRectF& before) override;

private:
    void OnEvent(const FrameBeginsEvent& frame) override;
    void Move(QPointF offset, bool tell);
    QPointF Beyond(QPointF offset) const;  // how far this offset lies beyond the ends
    void KeepInside();

    QQuickItem* _content;
    QPointF _offset, _speed, _dragged, _before;
    bool _dragging = false;
    bool _hasBar = true;
};

}  // namespace Orvanta
