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
    // How exactly a pointer must hit an item. With Finger, small items count as larger, since a finger is
    // less exact than the mouse.
    enum class Precision { Mouse, Finger };
    // The minimum width and height, in points, of the area in which a finger presses an item. Must be equal
    // to `touch` in Look.qml.
    static constexpr double MinFingerArea = 96;

    PointerRouter(QQuickWindow& window, QQuickItem& canvas);
    ~PointerRouter() override;

    // Returns the items that take touches at a point, the topmost one first.
    std::vector<QQuickItem*> ItemsAt(Vector2 screenPoint, Precision precision = Precision::Mouse) const;
    // Returns the item that a press at this point is meant for, or null. Usually, this is the topmost item at
    // the point. If a finger has just missed a pressable item, it can be that one. If the returned item
    // doesn't handle presses itself, the closest item around it that does gets the press.
    QQuickItem* FindTarget(Vector2 screenPoint, Precision precision) const;

    // These functions handle a pointer that is pressed, moved or released. `pointerId` is its Pointer::Id.
    // They return false if Qt has to handle the event.
    bool OnPointerDown(int pointerId, Vector2 screenPoint);
    bool OnPointerMoved(int pointerId, Vector2 screenPoint);
    bool OnPointerUp(int pointerId, Vector2 screenPoint, bool isCancelled = false);

    void ForgetClicks(const QQuickItem& parent);
    // Returns whether something was clicked at this point a moment ago. A press there may then be the second
    // one of a double click.
    bool IsJustClicked(Vector2 screenPoint) const;

private:
    using Item = QPointer<QQuickItem>;
    struct Click {
        Item item;  // null if the item is gone or shows other content
        Vector2 point;
        double doubleClickEnd = 0;  // infinite until the next frame begins
    };
    struct Press {
        Pointer pointer;
        Item pressedItem;    // gets the press, and later the release
        Item clickableItem;  // gets the click if the pointer is released over it
        Item draggedItem;
        std::vector<Item> draggableItems;  // the items that a drag can move, the innermost one first
        bool isDragging = false;
        bool isHandledByQt = false;
    };

    bool eventFilter(QObject* window, QEvent* event) override;
    void OnEvent(const FrameBeginsEvent& frame) override;

    bool OnMouse(const QMouseEvent& event);
    bool OnTouch(const QTouchEvent& event);
    bool OnFinger(const QEventPoint& finger, bool isCancelled);
    bool OnWheel(const QWheelEvent& event);

    Vector2 ToScreen(QPointF inWindow) const;
    QQuickItem* FindSmallItemNear(Vector2 screenPoint, const QQuickItem* hitItem) const;
    QQuickItem* FindItemWithEdgeNear(Vector2 screenPoint, const std::vector<QQuickItem*>& itemsAtPoint) const;
    GameObject* ObjectAt(Vector2 screenPoint) const;
    void UpdatePosition(Pointer& pointer, Vector2 screenPoint) const;
    Press CreatePress(int pointerId, Vector2 screenPoint) const;
    void StopWriting();
    bool IsMeantForRemovedItem(const Press& press) const;
    void BeginDragIfMovedEnough(Press& press);
    bool IsClick(const Press& press) const;
    void UpdateHover();

    GameInstance& _instance = GameInstance::Current();
    QQuickWindow& _window;
    QQuickItem& _canvas;
    std::map<int, Press> _presses;  // by Pointer::Id
    Click _lastClick;
    Vector2 _mousePosition;
    bool _hasMouseMoved = false;
    QPointer<TouchArea> _hovered;
};

PointerRouter& Router();

}  // namespace Orvanta
