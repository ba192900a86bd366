#include "screens/items/PointerRouter.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "app/GameWindow.h"
#include "app/WindowEvents.h"
#include "controls/InputSystem.h"
#include "core/Clock.h"
#include "core/GameInstance.h"
#include "events/UncaughtError.h"
#include "screens/items/Element.h"
#include "screens/items/LiftedItems.h"

namespace Orvanta {

namespace {

const PerGame<PointerRouter*> routers;
// Creates the router of each window. The window's canvas owns it.
const StandingListener<WindowOpenedEvent> route(
    [](const WindowOpenedEvent&) { new PointerRouter(Window().Quick(), Window().Canvas()); });

constexpr int MouseFinger = -1;
// How many points a pointer can move before a press becomes a drag. Fingers are less precise than a mouse.
constexpr float MouseWobble = 10, FingerWobble = 24;
// Seconds after a click in which a second one is a double click, and isn't meant for an item that has just
// appeared there.
constexpr double DoubleClick = 0.25;

template <class Interface>
bool HasHearer(const Element* element) {
    if (!element) return false;
    for (const Component* component : element->Object().Components())
        if (component->Active() && dynamic_cast<const Interface*>(component)) return true;
    return false;
}

bool TakesTouches(const QQuickItem& item) {
    if (qobject_cast<const TouchArea*>(&item) || item.acceptedMouseButtons() & Qt::LeftButton) return true;
    const Element* element = Element::Of(&item);
    return HasHearer<HearsPress>(element) || HasHearer<HearsClick>(element) || HasHearer<HearsDrag>(element);
}

bool Covers(const QQuickItem& item, QPointF at, bool byFinger) {
    const TouchArea* area = byFinger ? qobject_cast<const TouchArea*>(&item) : nullptr;
    if (!area || !(area->Hears() & TouchArea::Presses) || item.size().isEmpty()) return item.contains(at);
    const QPointF away = at - item.boundingRect().center();
    return std::abs(away.x()) * 2 <= std::max(item.width(), PointerRouter::FingerRoom) &&
           std::abs(away.y()) * 2 <= std::max(item.height(), PointerRouter::FingerRoom);
}

// Returns items in the order in which they are drawn, the topmost one last.
QList<QQuickItem*> AsDrawn(QList<QQuickItem*> items) {
    if (!std::ranges::is_sorted(std::as_const(items), {}, &QQuickItem::z))
        std::ranges::stable_sort(items, {}, &QQuickItem::z);
    return items;
}

void CollectItems(QQuickItem& item, const QQuickItem& canvas, QPointF inWindow, bool byFinger,
    std::vector<QQuickItem*>& found) {
    if (!item.isVisible() || !item.isEnabled()) return;
    if (const Element* element = Element::Of(&item); element && !element->TakesTouches) return;
    // Called as late as possible, since mapping a point into an item is expensive.
    const auto isInside = [&] { return Covers(item, item.mapFromScene(inWindow), byFinger); };
    // Items outside the canvas are found too, since they may be sliding in.
    if (item.clip() && &item != &canvas && !isInside()) return;

    const QList<QQuickItem*> children = AsDrawn(item.childItems());
    bool counted = false;
    const auto count = [&] {
        if (!std::exchange(counted, true) && TakesTouches(item) && isInside()) found.push_back(&item);
    };
    for (auto child = children.rbegin(); child != children.rend(); ++child) {
        if ((*child)->z() < 0) count();  // drawn before the item itself
        CollectItems(**child, canvas, inWindow, byFinger, found);
    }
    count();
}

// Returns the item itself or the closest one around it that handles such events, or null.
template <class Interface>
QQuickItem* FindHearer(QQuickItem* item, int hearing) {
    for (; item; item = item->parentItem()) {
        const TouchArea* area = qobject_cast<TouchArea*>(item);
        if ((area && area->Hears() & hearing) || HasHearer<Interface>(Element::Of(item))) return item;
    }
    return nullptr;
}

template <class Interface>
void Tell(QQuickItem* item, void (TouchArea::*areaStep)(const Pointer&),
    void (Interface::*step)(const Pointer&), const Pointer& pointer) {
    if (!item) return;
    // Collects all components first, since the first one that is called may deactivate the others.
    std::vector<Ref<Component>> hearers;
    if (HasHearer<Interface>(Element::Of(item)))
        for (Component* component : Element::Of(item)->Object().Components())
            if (component->Active() && dynamic_cast<Interface*>(component)) hearers.emplace_back(component);
    if (TouchArea* area = qobject_cast<TouchArea*>(item)) (area->*areaStep)(pointer);
    for (const Ref<Component>& hearer : hearers) {
        if (!hearer) continue;
        try {
            (dynamic_cast<Interface&>(*hearer).*step)(pointer);
        } catch (...) {
            LogUncaught(hearer->ClassName(), hearer->Object().Name());
        }
    }
}

QQuickItem* Clicked(QQuickItem* item) {
    return FindHearer<HearsClick>(item, TouchArea::Presses);
}

QQuickItem* Pressed(QQuickItem* item) {
    QQuickItem* clicked = Clicked(item);
    return clicked ? clicked : FindHearer<HearsPress>(item, TouchArea::Presses);
}

// Whether the centre of an item lies on another item, as that of a small button on a card does.
bool LiesOn(const QQuickItem& item, const QQuickItem& other) {
    return other.contains(other.mapFromItem(&item, item.boundingRect().center()));
}

// Returns how far an item would follow a pointer's movement, in points.
float Followed(const QQuickItem& item, Vector2 moved) {
    const TouchArea* area = qobject_cast<const TouchArea*>(&item);
    return (area && area->Hears() & TouchArea::Drags ? area->Follows(moved) : moved).Length();
}

}  // namespace

PointerRouter& Router() {
    return **routers;
}

PointerRouter::PointerRouter(QQuickWindow& window, QQuickItem& canvas)
    : QObject(&canvas),
      _window(window),
      _canvas(canvas) {
    window.installEventFilter(this);
    *routers = this;
    StartListening();
}

PointerRouter::~PointerRouter() {
    *routers = nullptr;
}

std::vector<QQuickItem*> PointerRouter::ItemsAt(Vector2 screenPoint, bool byFinger) const {
    const QPointF inWindow = _canvas.mapToScene({screenPoint.x, _canvas.height() - screenPoint.y});
    std::vector<QQuickItem*> found;
    for (QQuickItem* item : Lifts().TopmostFirst()) CollectItems(*item, _canvas, inWindow, byFinger, found);
    std::vector<QQuickItem*> others;
    CollectItems(_canvas, _canvas, inWindow, byFinger, others);
    for (QQuickItem* item : others)
        if (std::find(found.begin(), found.end(), item) == found.end()) found.push_back(item);
    return found;
}

QQuickItem* PointerRouter::Meant(Vector2 at, bool byFinger) const {
    const std::vector<QQuickItem*> items = ItemsAt(at);
    QQuickItem* top = items.empty() ? nullptr : items.front();
    if (!byFinger) return top;
    QQuickItem* hit = Pressed(top);
    const std::vector<QQuickItem*> around = ItemsAt(at, true);
    QQuickItem* small = around.empty() ? nullptr : Pressed(around.front());
    if (small && small != hit && (!hit || LiesOn(*small, *hit))) return small;
    if (hit) return top;
    constexpr int rings = 3, directions = 8;
    for (int ring = 1; ring <= rings; ++ring)
        for (int direction = 0; direction < directions; ++direction) {
            const float angle = float(direction) * 2 * std::numbers::pi_v<float> / directions;
            const Vector2 way{std::cos(angle), std::sin(angle)};
            const std::vector<QQuickItem*> near = ItemsAt(at + way * (FingerWobble * float(ring) / rings));
            // An item that also lies at `at` is covered there, such as the dimmed area behind a popup.
            const bool isCovered = !near.empty() && std::ranges::find(items, near.front()) != items.end();
            QQuickItem* pressed = near.empty() || isCovered ? nullptr : Pressed(near.front());
            if (pressed) return pressed;
        }
    return top;
}

Vector2 PointerRouter::ToScreen(QPointF inWindow) const {
    const QPointF point = _canvas.mapFromScene(inWindow);
    return {float(point.x()), float(_canvas.height() - point.y())};
}

void PointerRouter::Point(Pointer& pointer, Vector2 at) const {
    pointer.Delta = at - pointer.Position;
    pointer.Position = at;
    const std::vector<QQuickItem*> items = ItemsAt(at);
    const Element* over = items.empty() ? nullptr : Element::Around(items.front());
    pointer.Over = over ? &over->Object() : nullptr;
}

bool PointerRouter::eventFilter(QObject* /*window*/, QEvent* event) {
    const GameInstance::Scope scope(_instance);
    switch (event->type()) {
        case QEvent::MouseButtonPress:
        case QEvent::MouseButtonRelease:
        case QEvent::MouseMove:
            return Mouse(static_cast<QMouseEvent&>(*event));
        case QEvent::TouchBegin:
        case QEvent::TouchUpdate:
        case QEvent::TouchEnd:
        case QEvent::TouchCancel:
            event->accept();  // else Qt sends mouse events for this touch
            return Touch(static_cast<QTouchEvent&>(*event));
        case QEvent::Wheel:
            return Wheel(static_cast<QWheelEvent&>(*event));
        default:
            return false;
    }
}

bool PointerRouter::Mouse(const QMouseEvent& event) {
    _mouse = ToScreen(event.scenePosition());
    _mouseMoved = true;
    if (event.type() == QEvent::MouseMove) return Move(MouseFinger, _mouse);
    PlayerInput().DeviceInUse = InputDeviceKind::Mouse;
    if (event.button() != Qt::LeftButton) return false;
    return event.type() == QEvent::MouseButtonPress ? Down(MouseFinger, _mouse) : Up(MouseFinger, _mouse);
}

bool PointerRouter::Touch(const QTouchEvent& event) {
    PlayerInput().DeviceInUse = InputDeviceKind::Pointer;
    bool isOurs = true;
    for (const QEventPoint& point : event.points()) {
        const Vector2 at = ToScreen(point.scenePosition());
        const bool cancelled = event.type() == QEvent::TouchCancel;
        if (cancelled || point.state() == QEventPoint::Released)
            isOurs &= Up(point.id(), at, cancelled);
        else if (point.state() == QEventPoint::Pressed)
            isOurs &= Down(point.id(), at);
        else if (point.state() == QEventPoint::Updated)
            isOurs &= Move(point.id(), at);
    }
    return isOurs;
}

bool PointerRouter::Wheel(const QWheelEvent& event) {
    constexpr double unitsInNotch = 120;
    const std::vector<QQuickItem*> items = ItemsAt(ToScreen(event.scenePosition()));
    for (QQuickItem* item = items.empty() ? nullptr : items.front(); item; item = item->parentItem())
        if (TouchArea* area = qobject_cast<TouchArea*>(item); area && area->Hears() & TouchArea::Wheel) {
            area->Turn(QPointF(event.angleDelta()) / unitsInNotch);
            return true;
        }
    return false;
}

bool PointerRouter::Down(int finger, Vector2 at) {
    QQuickItem* top = Meant(at, finger >= 0);
    Press press;
    press.pointer.Finger = finger;
    press.pointer.Position = press.pointer.PressedAt = at;
    Point(press.pointer, at);
    press.pressed = FindHearer<HearsPress>(top, TouchArea::Presses);
    press.clicked = Clicked(top);
    for (QQuickItem* item = top; (item = FindHearer<HearsDrag>(item, TouchArea::Drags));
         item = item->parentItem())
        press.draggable.emplace_back(item);
    press.qtHasIt = top && !qobject_cast<TouchArea*>(top) && top->acceptedMouseButtons() & Qt::LeftButton;
    const bool isDoubleClick = IsDoubleClick(press);
    if (isDoubleClick) press.pressed = press.clicked = nullptr;
    const Press& kept = _presses[finger] = press;
    if (kept.qtHasIt) return false;

    // A press outside of a text field ends writing there.
    QQuickItem* focused = _window.activeFocusItem();
    if (focused && focused != _window.contentItem() && !isDoubleClick) focused->setFocus(false);
    Tell(press.pressed, &TouchArea::Press, &HearsPress::OnPointerDown, press.pointer);
    return true;
}

// Whether a press is the second one of a double click and hits another item than the first one. It was meant
// for the item that the first click has removed, such as a popup.
bool PointerRouter::IsDoubleClick(const Press& press) const {
    return press.pointer.Finger >= MouseFinger && press.clicked != _lastClick.on &&
           IsJustClicked(press.pointer.PressedAt);
}

bool PointerRouter::IsJustClicked(Vector2 at) const {
    return Time().UnscaledNow() < _lastClick.time + DoubleClick &&
           (at - _lastClick.at).Length() < FingerWobble;
}

void PointerRouter::ForgetClicks(const QQuickItem& in) {
    if (_lastClick.on && in.isAncestorOf(_lastClick.on)) _lastClick.on = nullptr;
}

bool PointerRouter::Move(int finger, Vector2 at) {
    const auto found = _presses.find(finger);
    if (found == _presses.end()) return false;
    Press& press = found->second;
    if (press.qtHasIt) return false;
    Point(press.pointer, at);
    if (press.dragging || BeginDrag(press))
        Tell(press.dragged, &TouchArea::Drag, &HearsDrag::OnDrag, Pointer(press.pointer));
    return true;
}

// The innermost item that follows the movement far enough gets the drag: a row of a list may move sideways
// while the list scrolls vertically.
bool PointerRouter::BeginDrag(Press& press) {
    const Vector2 moved = press.pointer.Position - press.pointer.PressedAt;
    const auto begins = [&](const Item& item) {
        const bool wouldLosePress = press.pressed && press.pressed != item;
        const float wobble = press.pointer.Finger >= 0 && wouldLosePress ? FingerWobble : MouseWobble;
        return item && Followed(*item, moved) >= wobble;
    };
    const auto dragged = std::ranges::find_if(press.draggable, begins);
    if (dragged == press.draggable.end()) return false;
    press.dragging = true;
    press.dragged = *dragged;
    Tell(press.dragged, &TouchArea::BeginDrag, &HearsDrag::OnBeginDrag, Pointer(press.pointer));
    if (press.pressed != press.dragged) {
        Tell(press.pressed, &TouchArea::Release, &HearsPress::OnPointerUp, Pointer(press.pointer));
        press.pressed = press.clicked = nullptr;
    }
    return true;
}

bool PointerRouter::Up(int finger, Vector2 at, bool cancelled) {
    const auto found = _presses.extract(finger);
    if (!found) return false;
    Press press = found.mapped();
    if (press.qtHasIt) return false;
    Point(press.pointer, at);
    const bool byFinger = finger >= 0;
    const bool hasRolled = byFinger && (at - press.pointer.PressedAt).Length() < FingerWobble;
    QQuickItem* top = Meant(hasRolled ? press.pointer.PressedAt : at, byFinger);
    const bool isClick = !cancelled && press.clicked && Clicked(top) == press.clicked;
    Tell(press.pressed, &TouchArea::Release, &HearsPress::OnPointerUp, press.pointer);
    if (isClick && finger >= MouseFinger)
        _lastClick = {press.clicked, press.pointer.PressedAt, Time().UnscaledNow(), true};
    if (isClick) Tell(press.clicked, &TouchArea::Click, &HearsClick::OnPointerClick, press.pointer);
    if (press.dragging) Tell(press.dragged, &TouchArea::EndDrag, &HearsDrag::OnEndDrag, press.pointer);
    return true;
}

void PointerRouter::OnEvent(const FrameBeginsEvent& frame) {
    // Counts from the time of this frame on, to which the clock hasn't advanced yet. No earlier picture shows
    // the effect of the click.
    if (std::exchange(_lastClick.isNew, false)) _lastClick.time = Time().UnscaledNow() + frame.Seconds;
    if (std::exchange(_mouseMoved, false)) Hover();
}

void PointerRouter::Hover() {
    const std::vector<QQuickItem*> items = ItemsAt(_mouse);
    TouchArea* area = nullptr;
    for (QQuickItem* item = items.empty() ? nullptr : items.front(); item && !area; item = item->parentItem())
        if (TouchArea* each = qobject_cast<TouchArea*>(item); each && each->Hears() & TouchArea::Presses)
            area = each;
    if (_hovered == area) return;
    if (_hovered) _hovered->SetHovered(false);
    if (area) area->SetHovered(true);
    _hovered = area;
}

std::vector<GameObject*> ItemsAt(Vector2 screenPoint) {
    std::vector<GameObject*> objects;
    for (const QQuickItem* item : Router().ItemsAt(screenPoint)) {
        const Element* element = Element::Around(item);
        if (element && std::find(objects.begin(), objects.end(), &element->Object()) == objects.end())
            objects.push_back(&element->Object());
    }
    return objects;
}

void ForgetClicks(const GameObject& in) {
    if (const Element* element = Element::Of(in)) Router().ForgetClicks(*element->Item());
}

bool IsOverWidget(Vector2 screenPoint) {
    const bool byFinger = PlayerInput().DeviceInUse == InputDeviceKind::Pointer;
    return HasWindow() && (Router().Meant(screenPoint, byFinger) || Router().IsJustClicked(screenPoint));
}

}  // namespace Orvanta
