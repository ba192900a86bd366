#include "screens/items/PointerRouter.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <limits>
#include <numbers>
#include <ranges>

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

PerGameInstance<PointerRouter*> routers;
// Creates the router of each window. The window's canvas owns it.
const PermanentListener<WindowOpenedEvent> createRouter(
    [](const WindowOpenedEvent&) { new PointerRouter(Window().QuickWindow(), Window().Canvas()); });

// In points.
constexpr float MinDragDistance = 10;  // the shortest movement that can be a drag
constexpr float FingerTolerance = 24;  // how far a finger can miss an item or slip during a press
// The longest time between the two clicks of a double click, in seconds. If another item has appeared under
// the pointer meanwhile, the second click isn't meant for it.
constexpr double DoubleClickTime = 0.25;

Precision PrecisionOf(const Pointer& pointer) {
    return pointer.IsFinger() ? Precision::Finger : Precision::Mouse;
}

// Returns true if the component is active and handles the events of `Interface`, which is one of the classes
// in Pointer.h.
template <class Interface>
bool IsActiveHandler(const Component* component) {
    return component->Active() && dynamic_cast<const Interface*>(component);
}

template <class Interface>
bool HasActiveHandler(const Element* element) {
    return element && std::ranges::any_of(element->Object().Components(), IsActiveHandler<Interface>);
}

bool TakesTouches(const QQuickItem& item) {
    if (qobject_cast<const TouchArea*>(&item) || item.acceptedMouseButtons() & Qt::LeftButton) return true;
    const Element* element = Element::Of(&item);
    return HasActiveHandler<HandlesPress>(element) || HasActiveHandler<HandlesClick>(element) ||
           HasActiveHandler<HandlesDrag>(element);
}

// Returns true if the item covers the point, which is in the item's coordinates.
bool Covers(const QQuickItem& item, QPointF point, Precision precision) {
    const TouchArea* area = qobject_cast<const TouchArea*>(&item);
    const bool isPressable = area && area->Handles(TouchArea::Presses);
    const bool isEnlarged = precision == Precision::Finger && isPressable && !item.size().isEmpty();
    if (!isEnlarged) return item.contains(point);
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
        const Element* element = Element::Of(&item);
        if (element && !element->TakesTouches) return;
        // If an item clips its children, they can only be hit inside the item. The canvas is an exception: a
        // screen that is still sliding in from outside can already be pressed.
        if (item.clip() && &item != &_canvas && !IsHit(item)) return;

        // Children with a negative z are drawn behind the item itself.
        const QList<QQuickItem*> children = InDrawingOrder(item.childItems());
        const auto isInFront = [](const QQuickItem* child) { return child->z() >= 0; };
        const auto firstInFront = std::ranges::find_if(children, isInFront);
        const auto childrenInFront = std::ranges::subrange(firstInFront, children.end());
        const auto childrenBehind = std::ranges::subrange(children.begin(), firstInFront);
        for (QQuickItem* child : childrenInFront | std::views::reverse) Search(*child);
        // IsHit is checked last, since mapping a point into an item is expensive.
        if (TakesTouches(item) && IsHit(item)) Add(item);
        for (QQuickItem* child : childrenBehind | std::views::reverse) Search(*child);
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

// Returns the item itself or the closest one around it that handles the events of `Interface`, which is one
// of the classes in Pointer.h. Returns null if there is none. An item handles the events if it is a TouchArea
// for them, or if it has an active component that derives from `Interface`.
template <class Interface>
QQuickItem* FindHandler(QQuickItem* item) {
    constexpr bool isForDrags = std::same_as<Interface, HandlesDrag>;
    constexpr TouchArea::PointerEvents events = isForDrags ? TouchArea::Drags : TouchArea::Presses;
    for (; item; item = item->parentItem()) {
        const TouchArea* area = qobject_cast<TouchArea*>(item);
        if ((area && area->Handles(events)) || HasActiveHandler<Interface>(Element::Of(item))) return item;
    }
    return nullptr;
}

// Returns the item itself or the closest one around it that is a TouchArea for these events, or null.
TouchArea* FindAreaThatHandles(TouchArea::PointerEvents events, QQuickItem* item) {
    for (; item; item = item->parentItem()) {
        TouchArea* area = qobject_cast<TouchArea*>(item);
        if (area && area->Handles(events)) return area;
    }
    return nullptr;
}

QQuickItem* FindClickable(QQuickItem* item) {
    return FindHandler<HandlesClick>(item);
}

QQuickItem* FindPressable(QQuickItem* item) {
    QQuickItem* clickable = FindClickable(item);
    return clickable ? clickable : FindHandler<HandlesPress>(item);
}

// Returns all items that can be dragged by a press on `target`, the innermost one first.
std::vector<QPointer<QQuickItem>> FindDraggableItems(QQuickItem* target) {
    std::vector<QPointer<QQuickItem>> draggableItems;
    QQuickItem* item = FindHandler<HandlesDrag>(target);
    while (item) {
        draggableItems.emplace_back(item);
        item = FindHandler<HandlesDrag>(item->parentItem());
    }
    return draggableItems;
}

// Passes a pointer event to an item and to the components of its object. Calls `areaHandler` of the item if
// it is a TouchArea, and `componentHandler` of all active components that derive from `Interface`.
template <class Interface>
void Dispatch(QQuickItem* item, void (TouchArea::*areaHandler)(const Pointer&),
    void (Interface::*componentHandler)(const Pointer&), const Pointer& pointer) {
    if (!item) return;
    // The active components are collected first. So each of them gets the event, even if the handler of
    // another one deactivates it.
    std::vector<Ref<Component>> components;
    if (const Element* element = Element::Of(item))
        for (Component* component : element->Object().Components())
            if (IsActiveHandler<Interface>(component)) components.emplace_back(component);
    if (TouchArea* area = qobject_cast<TouchArea*>(item)) std::invoke(areaHandler, area, pointer);
    for (const Ref<Component>& ref : components) {
        Component* component = ref.Get();
        if (!component) continue;  // destroyed by an earlier handler
        try {
            std::invoke(componentHandler, dynamic_cast<Interface&>(*component), pointer);
        } catch (...) {
            // This also works if the handler has destroyed its own component, since the component's memory is
            // kept until the end of the frame.
            LogUncaught(component->ClassName(), component->Object().Name());
        }
    }
}

// Returns true if the centre of `item` lies on `other`. This is true for a small button on a large one.
bool IsCenteredOn(const QQuickItem& item, const QQuickItem& other) {
    return other.contains(other.mapFromItem(&item, item.boundingRect().center()));
}

// Returns how many points an item would move if a pointer dragged it. For example, a vertical list only
// follows the vertical part of the movement.
float DragDistanceOf(const QQuickItem& item, Vector2 movement) {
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
    QQuickItem* topmostItem = items.empty() ? nullptr : items.front();
    if (precision == Precision::Mouse) return topmostItem;

    // A finger can narrowly miss a small item, and even hit a large one around it instead.
    const QQuickItem* hitItem = FindPressable(topmostItem);
    if (QQuickItem* smallItem = FindSmallItemNear(screenPoint, hitItem)) return smallItem;
    if (hitItem) return topmostItem;  // this is hitItem or a part of it
    // It can also narrowly miss the edge of a large item.
    QQuickItem* largeItem = FindItemWithEdgeNear(screenPoint, items);
    return largeItem ? largeItem : topmostItem;
}

// Returns a small pressable item that the finger has just missed, or null. `hitItem` is the pressable item
// that the finger hits exactly, or null. If the finger hits one, the small item is only returned if it lies
// on that item, like a small button on a large one.
QQuickItem* PointerRouter::FindSmallItemNear(Vector2 screenPoint, const QQuickItem* hitItem) const {
    // Precision::Finger enlarges the areas of small items.
    const std::vector<QQuickItem*> items = ItemsAt(screenPoint, Precision::Finger);
    QQuickItem* smallItem = items.empty() ? nullptr : FindPressable(items.front());
    if (!smallItem || smallItem == hitItem) return nullptr;
    const bool isBesideHitItem = hitItem && !IsCenteredOn(*smallItem, *hitItem);
    return isBesideHitItem ? nullptr : smallItem;
}

// Returns a pressable item next to the point, or null. Called if the finger hits no pressable item at the
// point itself. Searches in rings around it, up to the distance by which a finger may miss an item.
QQuickItem* PointerRouter::FindItemWithEdgeNear(
    Vector2 screenPoint, const std::vector<QQuickItem*>& itemsAtPoint) const {
    constexpr int rings = 3, directions = 8;
    for (int ring = 1; ring <= rings; ++ring)
        for (int direction = 0; direction < directions; ++direction) {
            const float radius = FingerTolerance * float(ring) / rings;
            const float angle = float(direction) * 2 * std::numbers::pi_v<float> / directions;
            const Vector2 offset = Vector2{std::cos(angle), std::sin(angle)} * radius;
            const std::vector<QQuickItem*> items = ItemsAt(screenPoint + offset);
            if (items.empty()) continue;
            // Skips an item that also lies under the finger itself. Since the finger doesn't hit it there,
            // something covers it, as a popup covers the dimmed area behind it.
            const bool isUnderFinger = std::ranges::find(itemsAtPoint, items.front()) != itemsAtPoint.end();
            if (isUnderFinger) continue;
            if (QQuickItem* pressable = FindPressable(items.front())) return pressable;
        }
    return nullptr;
}

Vector2 PointerRouter::ToScreen(QPointF inWindow) const {
    const QPointF point = _canvas.mapFromScene(inWindow);
    return {float(point.x()), float(_canvas.height() - point.y())};
}

// Returns the object of the topmost item at the point, or of the closest named item around it, or null.
GameObject* PointerRouter::ObjectAt(Vector2 screenPoint) const {
    const std::vector<QQuickItem*> items = ItemsAt(screenPoint);
    const Element* element = items.empty() ? nullptr : Element::ClosestTo(items.front());
    return element ? &element->Object() : nullptr;
}

void PointerRouter::UpdatePosition(Pointer& pointer, Vector2 screenPoint) const {
    pointer.Delta = screenPoint - pointer.Position;
    pointer.Position = screenPoint;
    pointer.Over = ObjectAt(screenPoint);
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
    if (event.type() == QEvent::MouseMove) return OnPointerMoved(Pointer::Mouse, _mousePosition);
    PlayerInput().DeviceInUse = InputDeviceKind::Mouse;
    if (event.button() != Qt::LeftButton) return false;
    const bool isDown = event.type() == QEvent::MouseButtonPress;
    return isDown ? OnPointerDown(Pointer::Mouse, _mousePosition)
                  : OnPointerUp(Pointer::Mouse, _mousePosition);
}

bool PointerRouter::OnTouch(const QTouchEvent& event) {
    PlayerInput().DeviceInUse = InputDeviceKind::Pointer;
    const bool isCancelled = event.type() == QEvent::TouchCancel;
    // If one finger is on an item of Qt, such as a text field, Qt gets the event with all fingers. The game's
    // own items ignore events from Qt, so they don't handle a finger twice.
    bool mustQtHandleEvent = false;
    for (const QEventPoint& finger : event.points())
        if (!OnFinger(finger, isCancelled)) mustQtHandleEvent = true;
    return !mustQtHandleEvent;
}

bool PointerRouter::OnFinger(const QEventPoint& finger, bool isCancelled) {
    const Vector2 screenPoint = ToScreen(finger.scenePosition());
    if (isCancelled) return OnPointerUp(finger.id(), screenPoint, isCancelled);
    switch (finger.state()) {
        case QEventPoint::Pressed:
            return OnPointerDown(finger.id(), screenPoint);
        case QEventPoint::Updated:
            return OnPointerMoved(finger.id(), screenPoint);
        case QEventPoint::Released:
            return OnPointerUp(finger.id(), screenPoint);
        default:
            return true;  // the finger hasn't moved
    }
}

bool PointerRouter::OnWheel(const QWheelEvent& event) {
    constexpr double unitsPerNotch = 120;
    const std::vector<QQuickItem*> items = ItemsAt(ToScreen(event.scenePosition()));
    TouchArea* area = items.empty() ? nullptr : FindAreaThatHandles(TouchArea::Wheel, items.front());
    if (!area) return false;
    area->TurnWheel(QPointF(event.angleDelta()) / unitsPerNotch);
    return true;
}

// ------------------------------------------------------------------------- presses, clicks and drags

bool PointerRouter::OnPointerDown(int pointerId, Vector2 screenPoint) {
    Press press = CreatePress(pointerId, screenPoint);
    const bool isIgnored = IsMeantForRemovedItem(press);
    if (isIgnored) press.pressedItem = press.clickableItem = nullptr;
    _presses[pointerId] = press;
    if (press.isHandledByQt) return false;
    if (!isIgnored) StopWriting();  // a press outside of a text field ends writing there
    Dispatch(press.pressedItem, &TouchArea::Press, &HandlesPress::OnPointerDown, press.pointer);
    return true;
}

// Finds the items that get the events of a pointer that was pressed at this point.
PointerRouter::Press PointerRouter::CreatePress(int pointerId, Vector2 screenPoint) const {
    Press press;
    press.pointer = {.Id = pointerId,
        .Position = screenPoint,
        .Delta = {},
        .PressedAt = screenPoint,
        .Over = ObjectAt(screenPoint)};
    QQuickItem* target = FindTarget(screenPoint, PrecisionOf(press.pointer));
    press.pressedItem = FindHandler<HandlesPress>(target);
    press.clickableItem = FindClickable(target);
    press.draggableItems = FindDraggableItems(target);
    const bool isTouchArea = qobject_cast<TouchArea*>(target);
    // Items that accept presses but aren't TouchAreas, such as the input of a text field, get their events
    // from Qt.
    press.isHandledByQt = target && !isTouchArea && target->acceptedMouseButtons() & Qt::LeftButton;
    return press;
}

void PointerRouter::StopWriting() {
    QQuickItem* focusedItem = _window.activeFocusItem();
    const bool isWriting = focusedItem && focusedItem != _window.contentItem();
    if (isWriting) focusedItem->setFocus(false);
}

// Returns true if the press is the second one of a double click, but the first click has replaced the item
// there, for example by closing a popup. The press isn't meant for the new item.
bool PointerRouter::IsMeantForRemovedItem(const Press& press) const {
    const bool hitsOtherItem = press.clickableItem != _lastClick.item;
    return press.pointer.Id != Pointer::KeyboardOrGamepad && hitsOtherItem &&
           IsJustClicked(press.pointer.PressedAt);
}

bool PointerRouter::IsJustClicked(Vector2 screenPoint) const {
    const bool isRecent = Time().UnscaledNow() < _lastClick.doubleClickEnd;
    const bool isClose = (screenPoint - _lastClick.point).Length() < FingerTolerance;
    return isRecent && isClose;
}

void PointerRouter::ForgetClicks(const QQuickItem& parent) {
    if (_lastClick.item && parent.isAncestorOf(_lastClick.item)) _lastClick.item = nullptr;
}

bool PointerRouter::OnPointerMoved(int pointerId, Vector2 screenPoint) {
    const auto entry = _presses.find(pointerId);
    if (entry == _presses.end()) return false;
    Press& press = entry->second;
    if (press.isHandledByQt) return false;
    UpdatePosition(press.pointer, screenPoint);
    if (!press.isDragging) BeginDragIfMovedEnough(press);
    if (press.isDragging) Dispatch(press.draggedItem, &TouchArea::Drag, &HandlesDrag::OnDrag, press.pointer);
    return true;
}

// Begins a drag if the pointer has moved far enough since it was pressed. The drag goes to the innermost item
// that can follow the movement. For example, a vertical movement skips a row that only moves sideways, and
// scrolls the list around it.
void PointerRouter::BeginDragIfMovedEnough(Press& press) {
    const Vector2 movement = press.pointer.Position - press.pointer.PressedAt;
    const auto followsFarEnough = [&](const Item& item) {
        if (!item) return false;  // deleted since the press
        // A finger must move further if the drag would end the press of another item, such as a button in a
        // list. So a tap that moves a little still clicks the button.
        const bool wouldEndPress = press.pressedItem && press.pressedItem != item;
        const float minDistance =
            press.pointer.IsFinger() && wouldEndPress ? FingerTolerance : MinDragDistance;
        return DragDistanceOf(*item, movement) >= minDistance;
    };
    const auto found = std::ranges::find_if(press.draggableItems, followsFarEnough);
    if (found == press.draggableItems.end()) return;
    press.isDragging = true;
    press.draggedItem = *found;
    Dispatch(press.draggedItem, &TouchArea::BeginDrag, &HandlesDrag::OnBeginDrag, press.pointer);
    if (press.pressedItem == press.draggedItem) return;  // the item stays pressed
    Dispatch(press.pressedItem, &TouchArea::Release, &HandlesPress::OnPointerUp, press.pointer);
    press.pressedItem = press.clickableItem = nullptr;
}

bool PointerRouter::OnPointerUp(int pointerId, Vector2 screenPoint, bool isCancelled) {
    const auto entry = _presses.extract(pointerId);
    if (!entry) return false;
    Press press = entry.mapped();
    if (press.isHandledByQt) return false;
    UpdatePosition(press.pointer, screenPoint);
    // This must be checked before the release, whose handlers may change what lies under the pointer.
    const bool isClick = !isCancelled && IsClick(press);
    Dispatch(press.pressedItem, &TouchArea::Release, &HandlesPress::OnPointerUp, press.pointer);
    if (isClick) {
        const bool canStartDoubleClick = pointerId != Pointer::KeyboardOrGamepad;
        if (canStartDoubleClick)
            _lastClick = {.item = press.clickableItem,
                .point = press.pointer.PressedAt,
                .doubleClickEnd = std::numeric_limits<double>::infinity()};
        Dispatch(press.clickableItem, &TouchArea::Click, &HandlesClick::OnPointerClick, press.pointer);
    }
    if (press.isDragging)
        Dispatch(press.draggedItem, &TouchArea::EndDrag, &HandlesDrag::OnEndDrag, press.pointer);
    return true;
}

// Returns true if the pointer is released over the clickable item on which it was pressed.
bool PointerRouter::IsClick(const Press& press) const {
    if (!press.clickableItem) return false;
    const Pointer& pointer = press.pointer;
    // A finger that has slipped slightly off the pressed item still clicks it.
    const bool hasHardlyMoved = (pointer.Position - pointer.PressedAt).Length() < FingerTolerance;
    const Vector2 clickedPoint = pointer.IsFinger() && hasHardlyMoved ? pointer.PressedAt : pointer.Position;
    return FindClickable(FindTarget(clickedPoint, PrecisionOf(pointer))) == press.clickableItem;
}

void PointerRouter::OnEvent(const FrameBeginsEvent& frame) {
    const bool isFirstFrameAfterClick = std::isinf(_lastClick.doubleClickEnd);
    if (isFirstFrameAfterClick) {
        // The player couldn't see the effect of the click before this frame, so DoubleClickTime begins now.
        const double now = Time().UnscaledNow() + frame.Seconds;  // the clock advances after this event
        _lastClick.doubleClickEnd = now + DoubleClickTime;
    }
    if (_hasMouseMoved) {
        _hasMouseMoved = false;
        UpdateHover();
    }
}

void PointerRouter::UpdateHover() {
    const std::vector<QQuickItem*> items = ItemsAt(_mousePosition);
    TouchArea* hovered = items.empty() ? nullptr : FindAreaThatHandles(TouchArea::Presses, items.front());
    if (_hovered == hovered) return;
    if (_hovered) _hovered->SetHovered(false);
    if (hovered) hovered->SetHovered(true);
    _hovered = hovered;
}

// ------------------------------------------------------------------------------------ for game code

std::vector<GameObject*> ItemsAt(Vector2 screenPoint) {
    std::vector<GameObject*> objects;
    for (const QQuickItem* item : Router().ItemsAt(screenPoint)) {
        const Element* element = Element::ClosestTo(item);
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
    const Precision precision = PlayerInput().IsTouchScreenInUse() ? Precision::Finger : Precision::Mouse;
    return Router().FindTarget(screenPoint, precision) || Router().IsJustClicked(screenPoint);
}

}  // namespace Orvanta
