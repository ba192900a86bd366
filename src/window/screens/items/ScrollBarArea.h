#pragma once

#include "screens/items/ScrollArea.h"

namespace Orvanta {

// The scroll bar at the edge of a ScrollArea. The mouse can drag its handle. A finger that is dragged there
// scrolls the list itself, since the bar is too thin for it. Keys and gamepad can't focus it.
class ScrollBarArea : public TouchArea {
    Q_OBJECT
    Q_PROPERTY(Orvanta::ScrollArea* list MEMBER _list)
    Q_PROPERTY(QRectF handle READ Handle NOTIFY placed)
public:
    using TouchArea::TouchArea;

    QRectF Handle() const;

    int Hears() const override { return Drags; }
    void BeginDrag(const Pointer& pointer) override;
    void Drag(const Pointer& pointer) override;
    Vector2 Follows(Vector2 moved) const override { return _list->Follows(moved); }
    void EndDrag(const Pointer& pointer) override;

Q_SIGNALS:
    void placed();

protected:
    void componentComplete() override;

private:
    bool IsUpright() const { return _list->Moves.Vertical && _list->Hidden().y() > 0; }
    void Place();

    ScrollArea* _list = nullptr;
};

}  // namespace Orvanta
