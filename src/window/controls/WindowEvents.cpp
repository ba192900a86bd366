#include "controls/WindowEvents.h"

#include <map>
#include <optional>
#include <utility>

#include "app/GameWindow.h"
#include "app/ScreenPoints.h"
#include "controls/WindowInput.h"
#include "core/GameInstance.h"

namespace Orvanta {

// Filters the events of the window and of its root item. The window gets all events first. The root item only
// gets the key presses that neither the focused item nor its parents have handled.
struct WindowEvents::Filter final : QObject, Listener<FrameEndedEvent> {
    explicit Filter(GameWindow& window)
        : window(window.QuickWindow()),
          root(window.QuickWindow().contentItem()) {
        StartListening();
        window.QuickWindow().installEventFilter(this);
        root->installEventFilter(this);
        // Qt only delivers key events if an item has the focus.
        if (!window.QuickWindow().activeFocusItem()) root->forceActiveFocus();
    }

    bool eventFilter(QObject* receiver, QEvent* event) override {
        constexpr bool drop = true, deliver = false;
        const GameInstance::Scope scope(instance);
        if (receiver == root) {
            if (event->type() == QEvent::KeyPress) PassKeyPress(static_cast<QKeyEvent&>(*event));
            return deliver;
        }
        if (event->type() == QEvent::KeyPress && MustDrop(static_cast<QKeyEvent&>(*event))) return drop;
        PassEventOfWindow(*event);
        return deliver;
    }

    // Returns whether a press must be dropped. A key that the player holds in the game repeats its press, and
    // would otherwise write into a text field that opens meanwhile. To recognise this, MustDrop also stores
    // which item has the focus when a key is first pressed.
    bool MustDrop(const QKeyEvent& press) {
        const QQuickItem* focused = window.activeFocusItem();
        if (!IsRepetition(press)) {
            focusAtPress[press.key()] = focused;
            return false;
        }
        const bool isTextField = focused && focused->flags().testFlag(QQuickItem::ItemAcceptsInputMethod);
        if (isTextField && focusAtPress[press.key()] != focused) return true;
        return press.isAutoRepeat() && input.IsKeyHeld(press.key(), press.nativeScanCode());
    }

    // Returns whether the key was already held. Some window systems report the repetition of a held key as a
    // release and a press with the same timestamp.
    bool IsRepetition(const QKeyEvent& press) const {
        if (press.isAutoRepeat()) return true;
        const auto lastRelease = releaseTimes.find(press.key());
        return press.timestamp() > 0 && lastRelease != releaseTimes.end() &&
               lastRelease->second == press.timestamp();
    }

    void PassEventOfWindow(QEvent& event) {
        switch (event.type()) {
            case QEvent::KeyRelease:
                return PassKeyRelease(static_cast<QKeyEvent&>(event));
            case QEvent::MouseMove:
            case QEvent::MouseButtonPress:
            case QEvent::MouseButtonDblClick:
            case QEvent::MouseButtonRelease:
                return PassMouse(static_cast<QMouseEvent&>(event));
            case QEvent::Wheel: {
                constexpr float unitsPerNotch = 120;
                const QPoint turned = static_cast<QWheelEvent&>(event).angleDelta();
                return input.TurnWheel(
                    {float(turned.x()) / unitsPerNotch, float(turned.y()) / unitsPerNotch});
            }
            case QEvent::TouchBegin:
            case QEvent::TouchUpdate:
            case QEvent::TouchEnd:
            case QEvent::TouchCancel:
                return PassFingers(static_cast<QTouchEvent&>(event));
            case QEvent::FocusOut:
                return input.ReleaseAll();
            default:
                return;
        }
    }

    void PassKeyPress(const QKeyEvent& event) {
        if (event.isAutoRepeat()) return;
        const bool isStillHeld = IsRepetition(event) && waitingRelease;
        if (isStillHeld) return waitingRelease.reset();
        PassWaitingRelease();
        input.PressKey(event.key(), event.nativeScanCode());
    }

    // The release may belong to the repetition of a held key (see IsRepetition). So it waits for the next
    // frame, or until another key is pressed or released.
    void PassKeyRelease(const QKeyEvent& event) {
        releaseTimes[event.key()] = event.timestamp();
        if (event.isAutoRepeat()) return;
        PassWaitingRelease();
        waitingRelease = {event.key(), event.nativeScanCode()};
    }

    void PassWaitingRelease() {
        if (const auto release = std::exchange(waitingRelease, std::nullopt))
            input.ReleaseKey(release->QtKey, release->ScanCode);
    }

    void PassMouse(const QMouseEvent& event) {
        if (event.pointingDevice()->type() == QInputDevice::DeviceType::TouchScreen)
            return;  // Qt also sends touches as mouse events
        input.MoveMouse(ToScreenPoint(event.scenePosition()));
        input.SetPressed(WindowInput::Button::Left, event.buttons().testFlag(Qt::LeftButton));
        input.SetPressed(WindowInput::Button::Right, event.buttons().testFlag(Qt::RightButton));
        input.SetPressed(WindowInput::Button::Middle, event.buttons().testFlag(Qt::MiddleButton));
    }

    static Touch::Phase PhaseOf(const QEventPoint& point) {
        switch (point.state()) {
            case QEventPoint::Pressed:
                return Touch::Phase::Began;
            case QEventPoint::Released:
                return Touch::Phase::Ended;
            default:
                return Touch::Phase::Moved;
        }
    }

    void PassFingers(const QTouchEvent& event) {
        const bool isCancelled = event.type() == QEvent::TouchCancel;
        for (const QEventPoint& point : event.points()) {
            const Touch::Phase phase = isCancelled ? Touch::Phase::Canceled : PhaseOf(point);
            input.MoveFinger(point.id(), phase, ToScreenPoint(point.scenePosition()));
        }
    }

    // Hides or shows the mouse pointer.
    void OnEvent(const FrameEndedEvent& /*frame*/) override {
        const bool mustHide = PlayerInput().IsMouseIdle();
        if (isPointerHidden == mustHide) return;
        isPointerHidden = mustHide;
        if (mustHide)
            window.setCursor(Qt::BlankCursor);
        else
            window.unsetCursor();
    }

    Vector2 ToScreenPoint(QPointF pointInWindow) const { return ToScreen(*root, pointInWindow); }

    GameInstance& instance = GameInstance::Current();
    WindowInput input;
    QQuickWindow& window;
    QQuickItem* root;
    // For each key, the item that had the focus when the key was pressed. The item may have been destroyed
    // since, so its address is only compared.
    std::map<int, const void*> focusAtPress;
    std::map<int, quint64> releaseTimes;  // the timestamp of each key's last release

    struct Key {
        int QtKey;
        uint32_t ScanCode;
    };
    std::optional<Key> waitingRelease;  // a released key that still counts as held
    bool isPointerHidden = false;
};

WindowEvents::WindowEvents(GameWindow& window) : _filter(new Filter(window)) {}
WindowEvents::~WindowEvents() = default;

void WindowEvents::PassWaitingRelease() {
    _filter->PassWaitingRelease();
}

}  // namespace Orvanta
