/*
 * Turns screen points and text into Qt input events for the game's window. Press, MoveTo and
 * Release store the finger's state and then call Send, which converts the position and picks touch
 * or mouse events by the finger's number. Touches enter through Qt's own touch handling, while
 * mouse, wheel and key events are sent to the window directly.
 */
#include "screens/SimulatedInput.h"

#include <QtGui/qtestsupport_gui.h>
#include <QtGui/QGuiApplication>
#include <QtGui/QInputMethodEvent>
#include <QtGui/QPointingDevice>
#include <set>

#include "app/GameWindow.h"
#include "app/ToQt.h"
#include "screens/Widget.h"

namespace Orvanta {

namespace {

// Numbers of the simulated touch fingers that exist now. Qt tells the points of a touch device
// apart by these numbers, so no two fingers may share one.
std::set<int> fingersInUse;

// Flips y, since Qt counts it from the top: on a canvas 1080 high, y = 200 becomes 880. mapToScene
// then applies the canvas's own offset and scale.
QPointF ToWindow(Vector2 screenPoint) {
    const QQuickItem& canvas = Window().Canvas();
    return canvas.mapToScene({screenPoint.x, canvas.height() - screenPoint.y});
}

const QPointingDevice& TouchScreen() {
    // The device is never destroyed. Its destructor would use Qt's list of devices, which Qt destroys earlier
    // at the end of the process.
    static const QPointingDevice& screen = *QTest::createTouchDevice();
    return screen;
}

}  // namespace

// Uses the lowest number that no other simulated finger has.
SimulatedFinger::SimulatedFinger() : _number(1) {
    while (fingersInUse.contains(_number)) ++_number;
    // With 1 and 3 taken, the loop stops at 2. It starts at 1, so a finger never gets MouseNumber.
    fingersInUse.insert(_number);
}
SimulatedFinger::~SimulatedFinger() {
    // Lifts a finger that is still down, so that the window isn't left with a press that never
    // ends. This needs the window and comes before the number is freed for another finger.
    if (_isDown && HasWindow()) Release();
    if (_number != MouseNumber) fingersInUse.erase(_number);
}
SimulatedFinger SimulatedFinger::Mouse() {
    return SimulatedFinger(MouseNumber);
}

SimulatedFinger& SimulatedFinger::Press(Vector2 screenPoint) {
    _screenPoint = screenPoint;
    _isDown = true;
    Send(Step::Down);
    return *this;
}
SimulatedFinger& SimulatedFinger::Press(const Widget& widget) {
    return Press(widget.Middle());
}
SimulatedFinger& SimulatedFinger::MoveTo(Vector2 screenPoint) {
    _screenPoint = screenPoint;
    Send(Step::Move);
    return *this;
}
SimulatedFinger& SimulatedFinger::MoveBy(Vector2 points) {
    return MoveTo(_screenPoint + points);
}
SimulatedFinger& SimulatedFinger::Release() {
    // Cleared before Send, because SendMouse reads it: a release must report that no button is
    // held any more.
    _isDown = false;
    Send(Step::Up);
    return *this;
}

void SimulatedFinger::Send(Step step) {
    const QPointF inWindow = ToWindow(_screenPoint);
    if (_number == MouseNumber)
        SendMouse(step, inWindow);
    else
        SendTouch(step, inWindow);
}

// Sends the event through Qt's touch handling. Qt then keeps track of the fingers, and sends mouse events to
// items that don't handle touches.
void SimulatedFinger::SendTouch(Step step, QPointF inWindow) const {
    // Indexed by Step, so the order must stay Down, Move, Up.
    constexpr QEventPoint::State states[] = {
        QEventPoint::Pressed, QEventPoint::Updated, QEventPoint::Released};
    QQuickWindow& window = Window().QuickWindow();
    const QEventPoint::State state = states[int(step)];
    const QEventPoint point(_number, state, inWindow, window.mapToGlobal(inWindow));
    qt_handleTouchEventv2(&window, &TouchScreen(), {point});
}

void SimulatedFinger::SendMouse(Step step, QPointF inWindow) const {
    constexpr QEvent::Type types[] = {
        QEvent::MouseButtonPress, QEvent::MouseMove, QEvent::MouseButtonRelease};
    // Qt expects the button that caused the event, which a move doesn't have, and separately the
    // buttons held after it.
    const Qt::MouseButton changedButton = step == Step::Move ? Qt::NoButton : Qt::LeftButton;
    const Qt::MouseButton pressedButton = _isDown ? Qt::LeftButton : Qt::NoButton;
    const QEvent::Type type = types[int(step)];
    QMouseEvent event(type, inWindow, inWindow, inWindow, changedButton, pressedButton, Qt::NoModifier);
    QCoreApplication::sendEvent(&Window().QuickWindow(), &event);
}

void SimulateWheel(Vector2 screenPoint, Vector2 notches) {
    constexpr float unitsPerNotch = 120;
    const QPointF inWindow = ToWindow(screenPoint);
    // Casting cuts off fractions: half a notch gives 60 units, but 0.005 notches give 0.
    const QPoint angle(int(notches.x * unitsPerNotch), int(notches.y * unitsPerNotch));
    constexpr bool isInverted = false;
    QWheelEvent event(
        inWindow, inWindow, {}, angle, Qt::NoButton, Qt::NoModifier, Qt::NoScrollPhase, isInverted);
    QCoreApplication::sendEvent(&Window().QuickWindow(), &event);
}

void SimulateTyping(std::string_view text) {
    for (const QChar letter : ToQt(text)) {
        // Qt's key codes for Latin letters and digits equal their upper-case character codes, so
        // 'a' gives 65, which is Qt::Key_A.
        const int key = letter == '\n' ? int(Qt::Key_Return) : letter.toUpper().unicode();
        for (const QEvent::Type type : {QEvent::KeyPress, QEvent::KeyRelease}) {
            QKeyEvent event(type, key, Qt::NoModifier, letter);
            QCoreApplication::sendEvent(&Window().QuickWindow(), &event);
        }
    }
}

void SimulateComposition(std::string_view unfinished) {
    // The text is passed as unfinished text without a commit string, so it replaces the previous
    // unfinished text and nothing is entered for good.
    QInputMethodEvent event(ToQt(unfinished), {});
    if (QObject* focused = Window().QuickWindow().activeFocusItem())
        QCoreApplication::sendEvent(focused, &event);
}

}  // namespace Orvanta
