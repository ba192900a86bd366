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

using Precision = PointerRouter::Precision;

const PerGame<PointerRouter*> routers;
// Creates the router of each window. The window's canvas owns it.
const StandingListener<WindowOpenedEvent> createRouter(
    [](const WindowOpenedEvent&) { new PointerRouter(Window().QuickWindow(), Window().Canvas()); });

// How many points a pointer can move before a press becomes a drag. Fingers are less precise than a mouse.
constexpr float MouseTolerance = 10, FingerTolerance = 24;
// Seconds after a click in which a second one is a double click, and isn't meant for an item that has just
// appeared there.
constexpr double DoubleClickTime = 0.25;

Precision PrecisionOf(int finger) {
    return finger >= 0 ? Precision::Finger : Precision::Mouse;
}

// Whether a component handles some events; `Interface` is one of those in Pointer.h.
template <class Interface>
bool IsHandler(const Component* component) {
    return component->Active() && dynamic_cast<const Interface*>(component);
}

template <class Interface>
bool HasHandler(const Element* element) {
    return element && std::ranges::any_of(element->Object().Components(), IsHandler<Interface>);
}

bool TakesTouches(const QQuickItem& item) {
    if (qobject_cast<const TouchArea*>(&item) || item.acceptedMouseButtons() & Qt::LeftButton) return true;
    const Element* element = Element::Of(&item);
    return HasHandler<HandlesPress>(element) || HasHandler<HandlesClick>(element) ||
           HasHandler<HandlesDrag>(element);
}

bool Covers(const QQuickItem& item, QPointF point, Precision precision) {
    const TouchArea* area = qobject_cast<const TouchArea*>(&item);
    const bool isPressable = area && area->Handles(TouchArea::Presses);
    if (precision == Precision::Mouse || !isPressable || item.size().isEmpty()) return item.contains(point);
    const QPointF offset = point - item.boundingRect().center();
    return std::abs(offset.x()) * 2 <= std::max(item.width(), PointerRouter::MinFingerArea) &&
           std::abs(offset.y()) * 2 <= std::max(item.height(), PointerRouter::MinFingerArea);
}

// Returns items in the order in which they are drawn, the topmost one last.
QList<QQuickItem*> InDrawingOrder(QList<QQuickItem*> items) {
    if (!std::ranges::is_sorted(std::as_const(items), {}, &QQuickItem::z))
        std::ranges::stable_sort(items, {}, &QQuickItem::z);
    return items;
}

// Collects the items that take touches at a point, the topmost one first.
class ItemSearch {
public:
    ItemSearch(const QQuickItem& canvas, QPointF inWindow, Precision precision)
        : _canvas(canvas),
          _inWindow(inWindow),
          _precision(precision) {}

    void Search(QQuickItem& item) {
        if (!item.isVisible() || !item.isEnabled()) return;
        if (const Element* element = Element::Of(&item); element && !element->TakesTouches) return;
        // Items outside the canvas are found too, since they may be sliding in.
        if (item.clip() && &item != &_canvas && !IsHit(item)) return;

        // Children with a negative z are drawn behind the item itself.
        const QList<QQuickItem*> children = InDrawingOrder(item.childItems());
        const auto isInFront = [](const QQuickItem* child) { return child->z() >= 0; };
        const auto firstInFront = std::ranges::find_if(children, isInFront);
        for (auto child = children.end(); child != firstInFront;) Search(**--child);
        // Mapping a point into an item is expensive, so IsHit comes last.
        if (TakesTouches(item) && IsHit(item)) Add(item);
        for (auto child = firstInFront; child != children.begin();) Search(**--child);
    }

    std::vector<QQuickItem*> Found;

private:
    bool IsHit(const QQuickItem& item) const {
        return Covers(item, item.mapFromScene(_inWindow), _precision);
    }
    void Add(QQuickItem& item) {
        if (std::ranges::find(Found, &item) == Found.end()) Found.push_back(&item);
    }

    const QQuickItem& _canvas;
    QPointF _inWindow;
    Precision _precision;
};

// Returns the item itself or the closest one around it that handles such events, or null.
template <class Interface>
QQuickItem* FindHandler(QQuickItem* item, TouchArea::PointerEvents events) {
    for (; item; item = item->parentItem()) {
        const TouchArea* area = qobject_cast<TouchArea*>(item);
        if ((area && area->Handles(events)) || HasHandler<Interface>(Element::Of(item))) return item;
    }
    return nullptr;
}

QQuickItem* FindClickable(QQuickItem* item) {
    return FindHandler<HandlesClick>(item, TouchArea::Presses);
}

QQuickItem* FindPressable(QQuickItem* item) {
    QQuickItem* clickable = FindClickable(item);
    return clickable ? clickable : FindHandler<HandlesPress>(item, TouchArea::Presses);
}

// Calls a function of an item and the corresponding one of its components.
template <class Interface>
void Dispatch(QQuickItem* item, void (TouchArea::*ofArea)(const Pointer&),
    void (Interface::*ofComponent)(const Pointer&), const Pointer& pointer) {
    if (!item) return;
    // Collects all components first, since the first one that is called may deactivate the others.
    std::vector<Ref<Component>> components;
    if (const Element* element = Element::Of(item))
        for (Component* component : element->Object().Components())
            if (IsHandler<Interface>(component)) components.emplace_back(component);
    if (TouchArea* area = qobject_cast<TouchArea*>(item)) (area->*ofArea)(pointer);
    for (const Ref<Component>& component : components) {
        if (!component) continue;
        try {
            (dynamic_cast<Interface&>(*component).*ofComponent)(pointer);
        } catch (...) {
            LogUncaught(component->ClassName(), component->Object().Name());
        }
    }
}

// Whether the centre of an item lies on another item, as that of a small button on a card does.
bool IsCenteredOn(const QQuickItem& item, const QQuickItem& other) {
    return other.contains(other.mapFromItem(&item, item.boundingRect().center()));
}

// Returns how far an item would follow a pointer's movement, in points.
float FollowedDistance(const QQuickItem& item, Vector2 movement) {
    const TouchArea* area = qobject_cast<const TouchArea*>(&item);
    const bool isDraggable = area && area->Handles(TouchArea::Drags);
    return (isDraggable ? area->FollowedPart(movement) : movement).Length();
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

// --------------------------------------------------------------------------------- items at a point

std::vector<QQuickItem*> PointerRouter::ItemsAt(Vector2 screenPoint, Precision precision) const {
    const QPointF inWindow = _canvas.mapToScene({screenPoint.x, _canvas.height() - screenPoint.y});
    ItemSearch search(_canvas, inWindow, precision);
    for (QQuickItem* item : Lifts().TopmostFirst()) search.Search(*item);
    search.Search(_canvas);
    return search.Found;
}

QQuickItem* PointerRouter::FindTarget(Vector2 screenPoint, Precision precision) const {
    const std::vector<QQuickItem*> items = ItemsAt(screenPoint);
    QQuickItem* top = items.empty() ? nullptr : items.front();
    if (precision == Precision::Mouse) return top;

    // A small item next to the finger comes first if it lies on the item that the finger hits.
    QQuickItem* hit = FindPressable(top);
    const std::vector<QQuickItem*> enlargedItems = ItemsAt(screenPoint, Precision::Finger);
    QQuickItem* smallItem = enlargedItems.empty() ? nullptr : FindPressable(enlargedItems.front());
    if (smallItem && smallItem != hit && (!hit || IsCenteredOn(*smallItem, *hit))) return smallItem;
    if (hit) return top;

    QQuickItem* nearby = FindPressableAround(screenPoint, items);
    return nearby ? nearby : top;
}

// Searches in rings around a point, up to the distance by which a finger may miss an item.
QQuickItem* PointerRouter::FindPressableAround(
    Vector2 screenPoint, const std::vector<QQuickItem*>& itemsAtPoint) const {
    constexpr int rings = 3, directions = 8;
    for (int ring = 1; ring <= rings; ++ring)
        for (int direction = 0; direction < directions; ++direction) {
            const float radius = FingerTolerance * float(ring) / rings;
            const float angle = float(direction) * 2 * std::numbers::pi_v<float> / directions;
            const Vector2 offset = Vector2{std::cos(angle), std::sin(angle)} * radius;
            const std::vector<QQuickItem*> items = ItemsAt(screenPoint + offset);
            if (items.empty()) continue;
            // An item that also lies at the point itself is covered there, such as the dimmed area behind a
            // popup.
            if (std::ranges::find(itemsAtPoint, items.front()) != itemsAtPoint.end()) continue;
            if (QQuickItem* pressable = FindPressable(items.front())) return pressable;
        }
    return nullptr;
}

Vector2 PointerRouter::ToScreen(QPointF inWindow) const {
    const QPointF point = _canvas.mapFromScene(inWindow);
    return {float(point.x()), float(_canvas.height() - point.y())};
}

void PointerRouter::MovePointer(Pointer& pointer, Vector2 screenPoint) const {
    pointer.Delta = screenPoint - pointer.Position;
    pointer.Position = screenPoint;
    const std::vector<QQuickItem*> items = ItemsAt(screenPoint);
    const Element* element = items.empty() ? nullptr : Element::Around(items.front());
    pointer.Over = element ? &element->Object() : nullptr;
}

// --------------------------------------------------------------------------- events of the window

bool PointerRouter::eventFilter(QObject* /*window*/, QEvent* event) {
    const GameInstance::Scope scope(_instance);
    switch (event->type()) {
        case QEvent::MouseButtonPress:
        case QEvent::MouseButtonRelease:
        case QEvent::MouseMove:
            return OnMouse(static_cast<QMouseEvent&>(*event));
        case QEvent::TouchBegin:
        case QEvent::TouchUpdate:
        case QEvent::TouchEnd:
        case QEvent::TouchCancel:
            event->accept();  // else Qt sends mouse events for this touch
            return OnTouch(static_cast<QTouchEvent&>(*event));
        case QEvent::Wheel:
            return OnWheel(static_cast<QWheelEvent&>(*event));
        default:
            return false;
    }
}

bool PointerRouter::OnMouse(const QMouseEvent& event) {
    _mousePosition = ToScreen(event.scenePosition());
    _hasMouseMoved = true;
    if (event.type() == QEvent::MouseMove) return Move(Pointer::Mouse, _mousePosition);
    PlayerInput().DeviceInUse = InputDeviceKind::Mouse;
    if (event.button() != Qt::LeftButton) return false;
    const bool isDown = event.type() == QEvent::MouseButtonPress;
    return isDown ? Down(Pointer::Mouse, _mousePosition) : Up(Pointer::Mouse, _mousePosition);
}

bool PointerRouter::OnTouch(const QTouchEvent& event) {
    PlayerInput().DeviceInUse = InputDeviceKind::Pointer;
    const bool isCancelled = event.type() == QEvent::TouchCancel;
    bool isHandled = true;
    for (const QEventPoint& finger : event.points()) {
        const Vector2 screenPoint = ToScreen(finger.scenePosition());
        if (isCancelled || finger.state() == QEventPoint::Released)
            isHandled &= Up(finger.id(), screenPoint, isCancelled);
        else if (finger.state() == QEventPoint::Pressed)
            isHandled &= Down(finger.id(), screenPoint);
        else if (finger.state() == QEventPoint::Updated)
            isHandled &= Move(finger.id(), screenPoint);
    }
    return isHandled;
}

bool PointerRouter::OnWheel(const QWheelEvent& event) {
    constexpr double unitsPerNotch = 120;
    const std::vector<QQuickItem*> items = ItemsAt(ToScreen(event.scenePosition()));
    for (QQuickItem* item = items.empty() ? nullptr : items.front(); item; item = item->parentItem())
        if (TouchArea* area = qobject_cast<TouchArea*>(item); area && area->Handles(TouchArea::Wheel)) {
            area->TurnWheel(QPointF(event.angleDelta()) / unitsPerNotch);
            return true;
        }
    return false;
}

// ------------------------------------------------------------------------- presses, clicks and drags

bool PointerRouter::Down(int finger, Vector2 screenPoint) {
    QQuickItem* target = FindTarget(screenPoint, PrecisionOf(finger));
    const bool isQtItem = target && !qobject_cast<TouchArea*>(target);
    Press press;
    press.pointer.Finger = finger;
    press.pointer.Position = press.pointer.PressedAt = screenPoint;
    MovePointer(press.pointer, screenPoint);
    press.pressed = FindHandler<HandlesPress>(target, TouchArea::Presses);
    press.clickable = FindClickable(target);
    for (QQuickItem* item = target; (item = FindHandler<HandlesDrag>(item, TouchArea::Drags));
         item = item->parentItem())
        press.draggable.emplace_back(item);
    press.isHandledByQt = isQtItem && target->acceptedMouseButtons() & Qt::LeftButton;
    const bool isDoubleClick = IsDoubleClick(press);
    if (isDoubleClick) press.pressed = press.clickable = nullptr;
    _presses[finger] = press;
    if (press.isHandledByQt) return false;

    // A press outside of a text field ends writing there.
    QQuickItem* focused = _window.activeFocusItem();
    if (focused && focused != _window.contentItem() && !isDoubleClick) focused->setFocus(false);
    Dispatch(press.pressed, &TouchArea::Press, &HandlesPress::OnPointerDown, press.pointer);
    return true;
}

// Whether a press is the second one of a double click and hits another item than the first one. It was meant
// for the item that the first click has removed, such as a popup.
bool PointerRouter::IsDoubleClick(const Press& press) const {
    return press.pointer.Finger != Pointer::Keys && press.clickable != _lastClick.item &&
           IsJustClicked(press.pointer.PressedAt);
}

bool PointerRouter::IsJustClicked(Vector2 screenPoint) const {
    return Time().UnscaledNow() < _lastClick.time + DoubleClickTime &&
           (screenPoint - _lastClick.point).Length() < FingerTolerance;
}

void PointerRouter::ForgetClicks(const QQuickItem& parent) {
    if (_lastClick.item && parent.isAncestorOf(_lastClick.item)) _lastClick.item = nullptr;
}

bool PointerRouter::Move(int finger, Vector2 screenPoint) {
    const auto found = _presses.find(finger);
    if (found == _presses.end()) return false;
    Press& press = found->second;
    if (press.isHandledByQt) return false;
    MovePointer(press.pointer, screenPoint);
    if (press.isDragging || BeginDrag(press))
        Dispatch(press.dragged, &TouchArea::Drag, &HandlesDrag::OnDrag, Pointer(press.pointer));
    return true;
}

// The innermost item that follows the movement far enough gets the drag: a row of a list may move sideways
// while the list scrolls vertically.
bool PointerRouter::BeginDrag(Press& press) {
    const Vector2 movement = press.pointer.Position - press.pointer.PressedAt;
    const auto follows = [&](const Item& item) {
        const bool wouldEndPress = press.pressed && press.pressed != item;
        const float tolerance = press.pointer.IsFinger() && wouldEndPress ? FingerTolerance : MouseTolerance;
        return item && FollowedDistance(*item, movement) >= tolerance;
    };
    const auto dragged = std::ranges::find_if(press.draggable, follows);
    if (dragged == press.draggable.end()) return false;
    press.isDragging = true;
    press.dragged = *dragged;
    Dispatch(press.dragged, &TouchArea::BeginDrag, &HandlesDrag::OnBeginDrag, Pointer(press.pointer));
    if (press.pressed != press.dragged) {
        Dispatch(press.pressed, &TouchArea::Release, &HandlesPress::OnPointerUp, Pointer(press.pointer));
        press.pressed = press.clickable = nullptr;
    }
    return true;
}

bool PointerRouter::Up(int finger, Vector2 screenPoint, bool isCancelled) {
    const auto found = _presses.extract(finger);
    if (!found) return false;
    Press press = found.mapped();
    if (press.isHandledByQt) return false;
    MovePointer(press.pointer, screenPoint);

    const Vector2 pressedAt = press.pointer.PressedAt;
    const bool hasWobbled = press.pointer.IsFinger() && (screenPoint - pressedAt).Length() < FingerTolerance;
    QQuickItem* target = FindTarget(hasWobbled ? pressedAt : screenPoint, PrecisionOf(finger));
    const bool isClick = !isCancelled && press.clickable && FindClickable(target) == press.clickable;

    Dispatch(press.pressed, &TouchArea::Release, &HandlesPress::OnPointerUp, press.pointer);
    if (isClick && finger != Pointer::Keys)
        _lastClick = {press.clickable, pressedAt, Time().UnscaledNow(), true};
    if (isClick) Dispatch(press.clickable, &TouchArea::Click, &HandlesClick::OnPointerClick, press.pointer);
    if (press.isDragging)
        Dispatch(press.dragged, &TouchArea::EndDrag, &HandlesDrag::OnEndDrag, press.pointer);
    return true;
}

void PointerRouter::OnEvent(const FrameBeginsEvent& frame) {
    if (_lastClick.isNew) {
        // Counts from the time of this frame on, to which the clock hasn't advanced yet. No earlier picture
        // shows the effect of the click.
        _lastClick.time = Time().UnscaledNow() + frame.Seconds;
        _lastClick.isNew = false;
    }
    if (_hasMouseMoved) {
        _hasMouseMoved = false;
        UpdateHover();
    }
}

void PointerRouter::UpdateHover() {
    const std::vector<QQuickItem*> items = ItemsAt(_mousePosition);
    TouchArea* hovered = nullptr;
    for (QQuickItem* item = items.empty() ? nullptr : items.front(); item && !hovered;
         item = item->parentItem())
        if (TouchArea* area = qobject_cast<TouchArea*>(item); area && area->Handles(TouchArea::Presses))
            hovered = area;
    if (_hovered == hovered) return;
    if (_hovered) _hovered->SetHovered(false);
    if (hovered) hovered->SetHovered(true);
    _hovered = hovered;
}

// ------------------------------------------------------------------------------------ for game code

std::vector<GameObject*> ItemsAt(Vector2 screenPoint) {
    std::vector<GameObject*> objects;
    for (const QQuickItem* item : Router().ItemsAt(screenPoint)) {
        const Element* element = Element::Around(item);
        if (element && std::ranges::find(objects, &element->Object()) == objects.end())
            objects.push_back(&element->Object());
    }
    return objects;
}

void ForgetClicks(const GameObject& parent) {
    if (const Element* element = Element::Of(parent)) Router().ForgetClicks(*element->Item());
}

bool IsOverWidget(Vector2 screenPoint) {
    if (!HasWindow()) return false;
    const bool usesFinger = PlayerInput().DeviceInUse == InputDeviceKind::Pointer;
    const Precision precision = usesFinger ? Precision::Finger : Precision::Mouse;
    return Router().FindTarget(screenPoint, precision) || Router().IsJustClicked(screenPoint);
}

}  // namespace Orvanta
