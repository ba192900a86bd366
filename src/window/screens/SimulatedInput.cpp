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

std::set<int> fingersInUse;

QPointF ToWindow(Vector2 screenPoint) {
    const QQuickItem& canvas = Window().Canvas();
    return canvas.mapToScene({screenPoint.x, canvas.height() - screenPoint.y});
}

const QPointingDevice& TouchScreen() {
    // Never destroyed, since Qt's list of devices is destroyed first at the end of the process.
    static const QPointingDevice& screen = *QTest::createTouchDevice();
    return screen;
}

}  // namespace

SimulatedFinger::SimulatedFinger() : _number(1) {
    while (!fingersInUse.insert(_number).second) ++_number;
}
SimulatedFinger::~SimulatedFinger() {
    if (_down && HasWindow()) Release();
    if (_number) fingersInUse.erase(_number);
}
SimulatedFinger SimulatedFinger::Mouse() {
    return SimulatedFinger(0);
}

SimulatedFinger& SimulatedFinger::Press(Vector2 screenPoint) {
    _at = screenPoint;
    _down = true;
    Send(Step::Down);
    return *this;
}
SimulatedFinger& SimulatedFinger::Press(const Widget& widget) {
    return Press(widget.Middle());
}
SimulatedFinger& SimulatedFinger::MoveTo(Vector2 screenPoint) {
    _at = screenPoint;
    Send(Step::Move);
    return *this;
}
SimulatedFinger& SimulatedFinger::MoveBy(Vector2 points) {
    return MoveTo(_at + points);
}
SimulatedFinger& SimulatedFinger::Release() {
    _down = false;
    Send(Step::Up);
    return *this;
}

void SimulatedFinger::Send(Step step) {
    QQuickWindow& window = Window().Quick();
    const QPointF at = ToWindow(_at);
    if (_number) {
        constexpr QEventPoint::State states[] = {
            QEventPoint::Pressed, QEventPoint::Updated, QEventPoint::Released};
        // Sent through Qt's touch handling, which keeps track of fingers, and sends mouse events to items
        // that don't handle touches.
        qt_handleTouchEventv2(
            &window, &TouchScreen(), {QEventPoint(_number, states[int(step)], at, window.mapToGlobal(at))});
    } else {
        constexpr QEvent::Type types[] = {
            QEvent::MouseButtonPress, QEvent::MouseMove, QEvent::MouseButtonRelease};
        const Qt::MouseButton changed = step == Step::Move ? Qt::NoButton : Qt::LeftButton;
        QMouseEvent event(
            types[int(step)], at, at, at, changed, _down ? Qt::LeftButton : Qt::NoButton, Qt::NoModifier);
        QCoreApplication::sendEvent(&window, &event);
    }
}

void SimulateWheel(Vector2 screenPoint, Vector2 notches) {
    constexpr float unitsInNotch = 120;
    const QPointF at = ToWindow(screenPoint);
    const QPoint angle(int(notches.x * unitsInNotch), int(notches.y * unitsInNotch));
    QWheelEvent event(at, at, {}, angle, Qt::NoButton, Qt::NoModifier, Qt::NoScrollPhase, false);
    QCoreApplication::sendEvent(&Window().Quick(), &event);
}

void SimulateTyping(std::string_view text) {
    for (const QChar letter : ToQt(text)) {
        const int key = letter == '\n' ? int(Qt::Key_Return) : letter.toUpper().unicode();
        for (const QEvent::Type type : {QEvent::KeyPress, QEvent::KeyRelease}) {
            QKeyEvent event(type, key, Qt::NoModifier, letter);
            QCoreApplication::sendEvent(&Window().Quick(), &event);
        }
    }
}

void SimulateComposition(std::string_view unfinished) {
    QInputMethodEvent event(ToQt(unfinished), {});
    if (QObject* focused = Window().Quick().activeFocusItem()) QCoreApplication::sendEvent(focused, &event);
}

}  // namespace Orvanta
