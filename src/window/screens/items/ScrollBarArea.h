#pragma once

#include "screens/items/ScrollArea.h"

namespace Orvanta {

// The scroll bar at the edge of a ScrollArea. The mouse can drag its handle. The handle is too thin for a
// finger, so a finger on the bar scrolls the list as usual. Keyboard and gamepad can't focus the bar.
class ScrollBarArea : public TouchArea {
    Q_OBJECT
    Q_PROPERTY(Orvanta::ScrollArea* list MEMBER _list)
    Q_PROPERTY(QRectF handle READ Handle NOTIFY handleChanged)
public:
    using TouchArea::TouchArea;

    QRectF Handle() const;

    int HandledEvents() const override { return Drags; }
    void BeginDrag(const Pointer& pointer) override;
    void Drag(const Pointer& pointer) override;
    Vector2 FollowedPart(Vector2 movement) const override { return _list->FollowedPart(movement); }
    void EndDrag(const Pointer& pointer) override;

Q_SIGNALS:
    void handleChanged();

protected:
    void componentComplete() override;

private:
    bool IsVertical() const { return _list->Movement.Vertical && _list->MaxOffset().y() > 0; }
    bool IsHandleDragged() const { return Pressed(); }
    void UpdateGeometry();

    ScrollArea* _list = nullptr;
    QPointF _overshoot;  // how far the mouse would have scrolled the list beyond its ends
};

}  // namespace Orvanta
