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

// Sees all pointers before Qt does and leads them to the items that want them. Only what lies on one of Qt's own
// items, a text field for example, goes on to Qt.
class PointerRouter final : public QObject, private Listener<FrameBeginsEvent> {
public:
    // Points both ways that a finger has for whatever it can press, however small the picture is. As Look.touch.
    static constexpr double FingerRoom = 96;

    PointerRouter(QQuickWindow& window, QQuickItem& canvas);
    ~PointerRouter() override;

    // Those that take touches, the topmost one first. A finger has room around what is small.
    std::vector<QQuickItem*> ItemsAt(Vector2 screenPoint, bool byFinger = false) const;
    // What a press there is meant for. A finger takes what is close, too, if it hits nothing that can be pressed.
    QQuickItem* Meant(Vector2 at, bool byFinger) const;

    // A finger comes, moves and leaves. True if Qt has nothing to do with it.
    bool Down(int finger, Vector2 at);
    bool Move(int finger, Vector2 at);
    bool Up(int finger, Vector2 at, bool cancelled = false);
    void ForgetClicks(const QQuickItem& in);
    // What lay there may be gone, but nobody has had time to see that.
    bool IsJustClicked(Vector2 at) const;

private:
    using Item = QPointer<QQuickItem>;
    struct LastClick {
        Item on;  // none if that is gone
        Vector2 at;
        double time = -1;  // seconds
        bool isNew = false;
    };
    struct Press {
        Pointer pointer;
        Item pressed, clicked, dragged;
        std::vector<Item> draggable;  // the closest one first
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
    std::map<int, Press> _presses;  // by finger
    LastClick _lastClick;
    Vector2 _mouse;
    bool _mouseMoved = false;
    QPointer<TouchArea> _hovered;
};

PointerRouter& Router();

}  // namespace Orvanta
