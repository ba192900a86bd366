#pragma once

#include <QtCore/QObject>
#include <QtCore/QPointer>
#include <map>
#include <vector>

#include "app/GameWindow.h"
#include "core/GameInstance.h"
#include "events/EventBus.h"
#include "screens/items/TouchArea.h"

class QMouseEvent;
class QTouchEvent;
class QWheelEvent;

namespace Orvanta {

// Receives all mouse and touch events of the window before Qt does, and sends them to the items that handle
// them. Qt only gets the events for its own items, such as the input of a text field.
class PointerRouter final : public QObject, private Listener<FrameBeginsEvent> {
public:
    // The minimum size in points of the area in which a finger presses an item. Must be equal to Look.touch.
    static constexpr double FingerRoom = 96;

    PointerRouter(QQuickWindow& window, QQuickItem& canvas);
    ~PointerRouter() override;

    // Returns the items that take touches at a point, the topmost one first. For a finger, small items count
    // as larger.
    std::vector<QQuickItem*> ItemsAt(Vector2 screenPoint, bool byFinger = false) const;
    // Returns the item that a press at this point is meant for, or null. For a finger that hits nothing
    // pressable, this can be an item close by.
    QQuickItem* Meant(Vector2 at, bool byFinger) const;

    // Handle a pointer that is pressed, moved and released. Return false if Qt has to handle the event.
    bool Down(int finger, Vector2 at);
    bool Move(int finger, Vector2 at);
    bool Up(int finger, Vector2 at, bool cancelled = false);
    void ForgetClicks(const QQuickItem& in);
    // Whether a press at this point may be the second one of a double click.
    bool IsJustClicked(Vector2 at) const;

private:
    using Item = QPointer<QQuickItem>;
    struct LastClick {
        Item on;  // null if the item is gone or shows other content
        Vector2 at;
        double time = -1;  // seconds
        bool isNew = false;
    };
    struct Press {
        Pointer pointer;
        Item pressed, clicked, dragged;
        std::vector<Item> draggable;  // the innermost one first
        bool dragging = false;
        bool qtHasIt = false;
    };

    bool eventFilter(QObject* window, QEvent* event) override;
    void OnEvent(const FrameBeginsEvent& frame) override;

    bool Mouse(const QMouseEvent& event);
    bool Touch(const QTouchEvent& event);
    bool Wheel(const QWheelEvent& event);

    Vector2 ToScreen(QPointF inWindow) const;
    void Point(Pointer& pointer, Vector2 at) const;
    bool IsDoubleClick(const Press& press) const;
    bool BeginDrag(Press& press);
    void Hover();

    GameInstance& _instance = GameInstance::Current();
    QQuickWindow& _window;
    QQuickItem& _canvas;
    std::map<int, Press> _presses;  // by Pointer::Finger
    LastClick _lastClick;
    Vector2 _mouse;
    bool _mouseMoved = false;
    QPointer<TouchArea> _hovered;
};

PointerRouter& Router();

}  // namespace Orvanta
