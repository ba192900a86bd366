#include "controls/WindowEvents.h"

#include <map>

#include "app/GameWindow.h"
#include "app/ScreenPoints.h"
#include "controls/WindowInput.h"
#include "core/GameInstance.h"

namespace Orvanta {

// Filters the events of the window, which gets all of them first, and the key presses of its root item, which
// gets only those that neither the focused item nor its parents have handled.
struct WindowEvents::Filter final : QObject, Listener<FrameEndedEvent> {
    explicit Filter(GameWindow& window) : window(window.Quick()), root(window.Quick().contentItem()) {
        StartListening();
        window.Quick().installEventFilter(this);
        root->installEventFilter(this);
        if (!window.Quick().activeFocusItem())
            root->forceActiveFocus();  // without a focused item, no item gets key events
    }

    bool eventFilter(QObject* at, QEvent* event) override {
        const GameInstance::Scope scope(instance);
        if (at != root && Repeats(*event)) return true;
        if (at != root)
            Pass(*event);
        else if (event->type() == QEvent::KeyPress)
            PassKey(static_cast<QKeyEvent&>(*event), true);
        return false;
    }

    // Returns whether a key press must be dropped because the key has been held since before. Otherwise a key
    // that is held in the game would write into a text field that opens meanwhile.
    bool Repeats(const QEvent& event) {
        if (event.type() != QEvent::KeyPress) return false;
        const QKeyEvent& key = static_cast<const QKeyEvent&>(event);
        const QQuickItem* focused = window.activeFocusItem();
        if (!IsStillHeld(key)) {
            pressedAt[key.key()] = focused;
            return false;
        }
        const bool writes = focused && focused->flags().testFlag(QQuickItem::ItemAcceptsInputMethod);
        if (writes && pressedAt[key.key()] != focused) return true;
        return key.isAutoRepeat() && input.IsDown(key.key(), key.nativeScanCode());
    }

    // Some displays report the repetition of a held key as a release and a press with the same timestamp.
    bool IsStillHeld(const QKeyEvent& key) const {
        const auto released = releasedAt.find(key.key());
        return key.isAutoRepeat() ||
               (key.timestamp() > 0 && released != releasedAt.end() && released->second == key.timestamp());
    }

    void Pass(QEvent& event) {
        switch (event.type()) {
            case QEvent::KeyRelease:
                releasedAt[static_cast<QKeyEvent&>(event).key()] = static_cast<QKeyEvent&>(event).timestamp();
                return PassKey(static_cast<QKeyEvent&>(event), false);
            case QEvent::MouseMove:
            case QEvent::MouseButtonPress:
            case QEvent::MouseButtonDblClick:
            case QEvent::MouseButtonRelease:
                return PassMouse(static_cast<QMouseEvent&>(event));
            case QEvent::Wheel: {
                constexpr float notch = 120;
                const QPoint turned = static_cast<QWheelEvent&>(event).angleDelta();
                return input.Wheel({float(turned.x()) / notch, float(turned.y()) / notch});
            }
            case QEvent::TouchBegin:
            case QEvent::TouchUpdate:
            case QEvent::TouchEnd:
            case QEvent::TouchCancel:
                return PassFingers(static_cast<QTouchEvent&>(event));
            case QEvent::FocusOut:
                return input.Forget();
            default:
                return;
        }
    }

    void PassKey(const QKeyEvent& event, bool down) {
        if (!event.isAutoRepeat()) input.Key(event.key(), event.nativeScanCode(), down);
    }

    void PassMouse(const QMouseEvent& event) {
        if (event.pointingDevice()->type() == QInputDevice::DeviceType::TouchScreen)
            return;  // Qt also sends touches as mouse events
        input.Mouse(OnScreen(event.scenePosition()));
        const std::pair<Qt::MouseButton, WindowInput::Button> buttons[] = {
            {Qt::LeftButton, WindowInput::Button::Left}, {Qt::RightButton, WindowInput::Button::Right},
            {Qt::MiddleButton, WindowInput::Button::Middle}};
        for (const auto& [button, is] : buttons) input.Mouse(is, event.buttons().testFlag(button));
    }

    void PassFingers(const QTouchEvent& event) {
        for (const QEventPoint& point : event.points()) {
            const Touch::Phase phase = event.type() == QEvent::TouchCancel      ? Touch::Phase::Canceled
                                       : point.state() == QEventPoint::Pressed  ? Touch::Phase::Began
                                       : point.state() == QEventPoint::Released ? Touch::Phase::Ended
                                                                                : Touch::Phase::Moved;
            input.Finger(point.id(), phase, OnScreen(point.scenePosition()));
        }
    }

    void OnEvent(const FrameEndedEvent& /*frame*/) override {
        const bool rests = PlayerInput().MouseRests();
        if (std::exchange(isPointerHidden, rests) == rests) return;
        rests ? window.setCursor(Qt::BlankCursor) : window.unsetCursor();
    }

    Vector2 OnScreen(QPointF inWindow) const { return ToScreen(*root, inWindow); }

    GameInstance& instance = GameInstance::Current();
    WindowInput input;
    QQuickWindow& window;
    QQuickItem* root;
    // The item that had the focus when a key was pressed. It may be destroyed, so it is only compared.
    std::map<int, const void*> pressedAt;
    std::map<int, quint64> releasedAt;  // the timestamp of the last release of each key, in milliseconds
    bool isPointerHidden = false;
};

WindowEvents::WindowEvents(GameWindow& window) : _filter(new Filter(window)) {}
WindowEvents::~WindowEvents() = default;

}  // namespace Orvanta
