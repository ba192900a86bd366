#include "screens/items/KeyFocus.h"

#include <algorithm>

#include "app/QmlFiles.h"
#include "app/ScreenPoints.h"
#include "controls/InputSystem.h"
#include "core/GameInstance.h"
#include "screens/Menu.h"
#include "screens/items/InputArea.h"
#include "screens/items/PointerRouter.h"
#include "screens/items/ScrollArea.h"
#include "screens/items/SliderArea.h"

namespace Orvanta {

namespace {

PerGameInstance<KeyFocus> focus;

constexpr double Infinity = std::numeric_limits<double>::infinity();

// In seconds.
constexpr double FirstRepeatDelay = 0.4, NextRepeatDelay = 0.1;  // while a direction is held
constexpr double MaxSettleTime = 2;

// Returns the closest of the four directions, with y down as in Qt, or (0, 0) if the stick is hardly pushed.
QPointF DirectionOf(Vector2 stick) {
    constexpr float minPush = 0.5f;
    if (stick.Length() < minPush) return {};
    const bool isHorizontal = std::abs(stick.x) >= std::abs(stick.y);
    if (isHorizontal) return {stick.x > 0 ? 1. : -1., 0};
    return {0, stick.y > 0 ? -1. : 1.};
}

QRectF RectOnCanvas(const QQuickItem& item) {
    return item.mapRectToItem(&Window().Canvas(), QRectF({}, item.size()));
}

// Returns the centre of the part of the item that can be seen. The canvas and the lists around the item can
// clip the rest. Returns nothing if they clip the whole item.
std::optional<Vector2> VisibleCenter(const QQuickItem& item) {
    const QQuickItem& canvas = Window().Canvas();
    QRectF visible = RectOnCanvas(item) & QRectF({}, canvas.size());
    for (const QQuickItem* ancestor = item.parentItem(); ancestor; ancestor = ancestor->parentItem())
        if (ancestor->clip()) visible &= RectOnCanvas(*ancestor);
    if (visible.isEmpty()) return std::nullopt;
    return ToScreen(canvas, visible.center());
}

bool IsPressable(const TouchArea& area) {
    return area.isVisible() && area.isEnabled() && area.Handles(TouchArea::Presses) && area.Responds();
}

bool HasPressableItems(const QQuickItem& item) {
    return std::ranges::any_of(item.childItems(), [](const QQuickItem* child) {
        const TouchArea* area = qobject_cast<const TouchArea*>(child);
        return child->isVisible() && ((area && IsPressable(*area)) || HasPressableItems(*child));
    });
}

// Returns true if the area is a text that can be scrolled, and not a list with buttons. Such a text can have
// the focus, and directions then scroll it.
bool IsScrollableText(const TouchArea& area) {
    const ScrollArea* list = qobject_cast<const ScrollArea*>(&area);
    return list && list->isVisible() && list->Responds() && list->CanMove() && !HasPressableItems(*list);
}

bool CanHaveFocus(const TouchArea& area) {
    return IsPressable(area) || IsScrollableText(area);
}

// Returns true if no other item covers the centre of the area.
bool IsOnTop(const TouchArea& area) {
    const std::optional<Vector2> center = VisibleCenter(area);
    if (!center) return false;
    const std::vector<QQuickItem*> items = Router().ItemsAt(*center);
    return !items.empty() && (items.front() == &area || area.isAncestorOf(items.front()));
}

// Returns the innermost list that contains the item, or null.
const ScrollArea* ListAround(const QQuickItem& item) {
    for (const QQuickItem* ancestor = item.parentItem(); ancestor; ancestor = ancestor->parentItem())
        if (const ScrollArea* list = qobject_cast<const ScrollArea*>(ancestor)) return list;
    return nullptr;
}

// Returns the text field that the player is writing in, or null.
InputArea* EditedField() {
    for (QQuickItem* item = Window().QuickWindow().activeFocusItem(); item; item = item->parentItem()) {
        InputArea* field = qobject_cast<InputArea*>(item);
        if (!field) continue;
        return field->IsEdited() ? field : nullptr;
    }
    return nullptr;
}

void StopEditing() {
    if (QQuickItem* text = Window().QuickWindow().activeFocusItem()) text->setFocus(false);
}

// Returns whether the item is opaque enough for the focus frame. An item that has only begun to fade in can
// already have the focus, but no frame is shown around it yet.
bool IsOpaqueEnough(const QQuickItem& item) {
    double opacity = 1;
    for (const QQuickItem* current = &item; current; current = current->parentItem())
        opacity *= current->opacity();
    return opacity > 0.2;
}

void CollectReachable(const QQuickItem& parent, std::vector<TouchArea*>& found) {
    for (QQuickItem* item : parent.childItems()) {
        if (!item->isVisible() || !item->isEnabled()) continue;
        TouchArea* area = qobject_cast<TouchArea*>(item);
        if (area && CanHaveFocus(*area) && IsOnTop(*area)) found.push_back(area);
        CollectReachable(*item, found);
    }
}

std::vector<TouchArea*> ReachableIn(const MenuArea& menu) {
    std::vector<TouchArea*> found;
    CollectReachable(*menu.parentItem(), found);
    return found;
}

QRectF WithSwappedAxes(const QRectF& rect) {
    return {rect.y(), rect.x(), rect.height(), rect.width()};
}

// How far an item is from another one, along a direction and across it. In points.
struct Separation {
    double gapAhead;             // between the edges; negative if the item isn't completely ahead
    double gapAcross;            // between the edges; 0 if the item isn't completely to the side
    double centerOffsetAcross;   // between the centres
    double lengthOfShorterItem;  // measured along the direction
};

Separation SeparationOf(QRectF from, QRectF to, QPointF direction) {
    // If one rectangle contains the other, the outer one is replaced by its centre. Otherwise, the two would
    // overlap so much that neither counts as ahead of the other.
    constexpr QSizeF noSize(0, 0);
    if (from.contains(to))
        from = {from.center(), noSize};
    else if (to.contains(from))
        to = {to.center(), noSize};

    // From here on, x is the axis along the direction, and y is the axis across it.
    const bool isVertical = direction.x() == 0;
    if (isVertical) {
        from = WithSwappedAxes(from);
        to = WithSwappedAxes(to);
    }
    const double sign = isVertical ? direction.y() : direction.x();
    const QPointF offset = to.center() - from.center();
    const double offsetAhead = sign * offset.x();
    const double centerOffsetAcross = std::abs(offset.y());
    return {.gapAhead = offsetAhead - (from.width() + to.width()) / 2,
        .gapAcross = std::max(0., centerOffsetAcross - (from.height() + to.height()) / 2),
        .centerOffsetAcross = centerOffsetAcross,
        .lengthOfShorterItem = std::min(from.width(), to.width())};
}

// Returns how far an item at `to` is from an item at `from` in a direction, to find the item that gets the
// focus next. The result is the gap between their edges, plus a penalty if `to` lies to the side. It is
// infinite if `to` isn't ahead or lies too far to the side.
double Distance(const QRectF& from, const QRectF& to, QPointF direction, bool areInOneList) {
    const auto [gapAhead, gapAcross, centerOffsetAcross, lengthOfShorterItem] =
        SeparationOf(from, to, direction);

    // An item also counts as ahead if it overlaps the other one by up to a quarter of the shorter item.
    constexpr double roundingTolerance = 1;  // points
    const double maxOverlap = std::max(lengthOfShorterItem / 4, roundingTolerance);
    const bool isAhead = gapAhead >= -maxOverlap;
    if (!isAhead) return Infinity;

    // The next item may lie to the side, as in a zigzag. The further ahead it is, the further to the side it
    // may be.
    constexpr double maxGapAcrossWhenClose = 150;  // points
    const double maxGapAcross = maxGapAcrossWhenClose + 2 * std::max(gapAhead, 0.);
    // In a list, Up and Down can lead to another row, however far to the side its items are. The next row may
    // be short and have no item straight ahead.
    const bool isVertical = direction.x() == 0;
    const bool isInOtherRowOfList = areInOneList && isVertical && gapAhead >= 0;
    if (gapAcross > maxGapAcross && !isInOtherRowOfList) return Infinity;

    // The gap to the side counts most. Among items without such a gap, the small second term prefers the one
    // whose centre is least to the side.
    const double penalty = 3 * gapAcross + centerOffsetAcross / 10;
    return gapAhead + penalty;
}

}  // namespace

KeyFocus& Focus() {
    return *focus;
}

KeyFocus::KeyFocus() {
    _actions.Press.Started.Add([this](const InputContext&) { OnPress(); });
    _actions.Press.Canceled.Add([this](const InputContext&) { OnRelease(); });
    _actions.Back.Started.Add([this](const InputContext&) {
        if (ArePressesIgnored()) return ProlongPressPause();
        Post(MenuBackEvent{});
    });
    const auto onMove = [this](const InputContext& move) { OnDirectionChanged(DirectionOf(move.Value)); };
    _actions.Move.Performed.Add(onMove);
    _actions.Move.Canceled.Add(onMove);
}

// ------------------------------------------------------------------------------------- open menus

void KeyFocus::Open(MenuArea& menu) {
    if (menu.Aside)
        _menus.insert(_menus.begin(), &menu);  // below all others; the focus stays where it is
    else
        OpenOnTop(menu);
    UpdateActions();
}

void KeyFocus::OpenOnTop(MenuArea& menu) {
    _menus.push_back(&menu);
    _hasMenuOpened = true;
    BeginPressPause();
    if (_focused) RememberFocus();
    ResetFocus();
}

// Called when another menu has become the topmost one. Begins its pause, if it has one.
void KeyFocus::BeginPressPause() {
    constexpr double maxPauses = 3;  // presses can prolong the pause to this multiple of its length
    const double pause = _menus.empty() ? 0 : _menus.back()->Pause;
    _pressPauseSeconds = pause;
    _maxPressPauseSeconds = maxPauses * pause;
}

// Makes the focused item the newest one in _previouslyFocused.
void KeyFocus::RememberFocus() {
    std::erase_if(_previouslyFocused, [this](const auto& area) { return !area || area == _focused; });
    _previouslyFocused.push_back(_focused);
}

void KeyFocus::Close(MenuArea& menu) {
    const bool isTopmost = _menus.back() == &menu;
    // If the menu is being destroyed, the focused item or the menu's parent item may already be gone. Then
    // the focus counts as having been in this menu.
    const bool wasFocusInMenu = !_focused || !menu.parentItem() || menu.Holds(*_focused);
    std::erase(_menus, &menu);
    if (isTopmost) BeginPressPause();
    // When the topmost menu closes, the focus returns to where it was before that menu opened, even if the
    // player has moved it to a menu beside it. When a lower menu closes, the focus only moves if it was in
    // that menu.
    if (isTopmost || wasFocusInMenu) {
        ResetFocus();
        _mustRestoreFocus = true;  // the next UpdateFocus does that
    }
    UpdateActions();
}

void KeyFocus::ResetFocus() {
    _focused = nullptr;
    _lastFocusedRect = {};
    _settleTime = MaxSettleTime;
}

// Enables the actions for menus when the first menu opens, and disables them when the last one closes.
void KeyFocus::UpdateActions() {
    const bool isOpen = !_menus.empty();
    if (_actions.Enabled() == isOpen) return;
    if (isOpen) {
        _actions.Enable();
        StartListening();  // to the events of each frame
    } else {
        _actions.Disable();
        StopListening();
        UpdateFocusFrame();  // hides it
    }
    Post(MenuEvent{.IsOpen = isOpen});
}

// Returns the open menus, the topmost one first. If the topmost one is only a part of another menu, such as
// an open dropdown list, returns only that one, since the focus can't leave it.
std::vector<const MenuArea*> KeyFocus::MenusFromTop() const {
    std::vector<const MenuArea*> menus(_menus.rbegin(), _menus.rend());
    if (!menus.empty() && menus.front()->IsPart()) menus.resize(1);
    return menus;
}

// If the topmost menu is only a part of another one, such as a dropdown list, closes that part. Otherwise,
// ends writing if the player is writing in a text field. Returns false if the caller should then close the
// topmost menu itself.
bool KeyFocus::ClosePartOrStopEditing() {
    if (_menus.empty()) return false;
    MenuArea& topmostMenu = *_menus.back();
    if (topmostMenu.IsPart()) {
        Q_EMIT topmostMenu.closeRequested();  // the QML file of this part then closes it
        return true;
    }
    const InputArea* field = qobject_cast<InputArea*>(_focused);
    if (!field || !field->IsEdited()) return false;
    const bool hasText = !field->Text().isEmpty();
    StopEditing();
    return hasText;  // if the field is empty, the menu closes too
}

bool CloseOpenPartOfMenu() {
    return Focus().ClosePartOrStopEditing();
}

// ------------------------------------------------------------------------------- the focused item

std::vector<TouchArea*> KeyFocus::Reachable() const {
    std::vector<TouchArea*> found;
    for (const MenuArea* menu : MenusFromTop()) CollectReachable(*menu->parentItem(), found);
    return found;
}

// Moves the focus if a menu has opened or closed, if the player writes in a text field, or if the focused
// item has disappeared or can't be pressed any more.
void KeyFocus::UpdateFocus() {
    RestorePreviousFocus();
    FocusEditedField();
    _focused = ChooseFocus();
    if (_focused) _lastFocusedRect = RectOnCanvas(*_focused);
}

// Returns the item that should have the focus now. Usually, this is the one that already has it.
TouchArea* KeyFocus::ChooseFocus() const {
    const bool canStay = _focused && CanHaveFocus(*_focused);
    if (canStay && _focused->Preferred) return _focused;

    // While a menu appears, its preferred item may become pressable later than its other items. So the
    // initial focus is chosen again in each frame until _settleTime is over.
    const bool isSettling = _settleTime > 0;
    const bool isReturning = !_focusToRestore.isNull();       // see RestorePreviousFocus
    const bool hasLastPosition = !_lastFocusedRect.isNull();  // ResetFocus clears it
    if ((isSettling && !isReturning) || !hasLastPosition) return InitialFocus();
    if (canStay) return _focused;
    return ClosestToLastFocus();
}

// After a menu has closed, returns the focus to the item that had it before the menu opened. Waits for up to
// MaxSettleTime until that item can be pressed. Meanwhile, the closest item to it can have the focus.
void KeyFocus::RestorePreviousFocus() {
    if (_mustRestoreFocus) {
        _mustRestoreFocus = false;
        _focusToRestore = PopPreviousFocus();
        if (_focusToRestore) _lastFocusedRect = RectOnCanvas(*_focusToRestore);
    }
    if (_settleTime <= 0) _focusToRestore = nullptr;
    if (_focusToRestore && IsPressable(*_focusToRestore)) MoveTo(*_focusToRestore);
}

// Moves the focus to the text field in which the player is writing, if it is in an open menu.
void KeyFocus::FocusEditedField() {
    InputArea* field = EditedField();
    if (!field) return;
    const auto holdsField = [field](const MenuArea* menu) { return menu->Holds(*field); };
    if (std::ranges::any_of(MenusFromTop(), holdsField)) MoveTo(*field);
}

void KeyFocus::MoveTo(TouchArea& area) {
    _focused = &area;
    _lastFocusedRect = RectOnCanvas(area);
    _focusToRestore = nullptr;
    _settleTime = 0;
}

// Returns the newest item in _previouslyFocused whose menu is still open and has reachable items, or null.
// The item itself may not be reachable yet. Removes it and all newer ones from _previouslyFocused.
TouchArea* KeyFocus::PopPreviousFocus() {
    for (size_t i = _previouslyFocused.size(); i-- > 0;) {
        TouchArea* area = _previouslyFocused[i];
        const auto isUsableMenuOfArea = [area](const MenuArea* menu) {
            return area && menu->Holds(*area) && !ReachableIn(*menu).empty();
        };
        if (std::ranges::none_of(_menus, isUsableMenuOfArea)) continue;
        _previouslyFocused.resize(i);
        return area;
    }
    return nullptr;
}

// Returns the item that is closest to where the focus was last. Only the topmost menu with reachable items
// counts. An item that leads out of the menu is only chosen if there is no other.
TouchArea* KeyFocus::ClosestToLastFocus() const {
    const auto rank = [this](const TouchArea* area) {
        const QPointF offset = RectOnCanvas(*area).center() - _lastFocusedRect.center();
        return std::pair(area->LeadsOut, std::hypot(offset.x(), offset.y()));
    };
    for (const MenuArea* menu : MenusFromTop()) {
        // While one menu replaces another, a menu with `Aside`, such as the bar at the top of the lobby, may
        // be the only open one for a moment. The focus waits for the new menu instead of moving to that bar.
        if (menu->Aside) continue;
        const std::vector<TouchArea*> areas = ReachableIn(*menu);
        if (!areas.empty()) return *std::ranges::min_element(areas, {}, rank);
    }
    return nullptr;
}

// Returns the item where the focus begins: a preferred item or, if there is none, the upper left one in the
// topmost menu. An item that leads out of the menu is only chosen if there is no other. Otherwise, a player
// who opens the menu with a double press would leave it with the second press.
TouchArea* KeyFocus::InitialFocus() const {
    const auto rank = [](const TouchArea* area) {
        const QPointF corner = RectOnCanvas(*area).topLeft();
        return std::tuple(!area->Preferred, area->LeadsOut, corner.y(), corner.x());
    };
    TouchArea* bestInTopmostMenu = nullptr;
    for (const MenuArea* menu : MenusFromTop()) {
        const std::vector<TouchArea*> areas = ReachableIn(*menu);
        if (areas.empty()) continue;
        TouchArea* best = *std::ranges::min_element(areas, {}, rank);
        if (best->Preferred) return best;
        if (!bestInTopmostMenu) bestInTopmostMenu = best;
    }
    return bestInTopmostMenu;
}

// Returns the preferred item of the open menus, or null if there is none that can be pressed.
TouchArea* KeyFocus::FindPreferredItem() const {
    TouchArea* item = InitialFocus();  // a preferred item, if there is one
    return item && item->Preferred ? item : nullptr;
}

// Returns whether Up may lead from `from` to `to`. A panel can name the panel above it with the QML property
// `above`. From an item of the lower panel, Up then only leads to items of these two panels, even if another
// item is closer. This doesn't apply if the upper panel is hidden or isn't straight above the item.
static bool MayLeadUp(const QQuickItem& from, const QQuickItem& to) {
    for (const QQuickItem* item = &from; item; item = item->parentItem()) {
        const auto* upperPanel = qvariant_cast<QQuickItem*>(item->property("above"));
        if (!upperPanel || !upperPanel->isVisible()) continue;
        const QQuickItem* lowerPanel = item;
        const QRectF fromRect = RectOnCanvas(from), upperRect = RectOnCanvas(*upperPanel);
        const bool isStraightAbove =
            fromRect.left() < upperRect.right() && upperRect.left() < fromRect.right();
        if (!isStraightAbove) return true;
        return upperPanel->isAncestorOf(&to) || lowerPanel->isAncestorOf(&to);
    }
    return true;
}

// Returns the item to which a direction leads from the focused one, or null. If another menu is marked as
// `Aside`, Left and Right skip its items that are completely above or below the focused one. Otherwise, the
// focus would jump from the end of a row to a menu in a corner above the row.
TouchArea* KeyFocus::NextInDirection(QPointF direction) const {
    const QRectF from = RectOnCanvas(*_focused);
    const ScrollArea* list = ListAround(*_focused);
    const bool isUp = direction.y() < 0, isHorizontal = direction.x() != 0;
    TouchArea* next = nullptr;
    double nextDistance = Infinity;
    for (const MenuArea* menu : MenusFromTop()) {
        const bool mustBeBeside = isHorizontal && menu->Aside && !menu->Holds(*_focused);
        for (TouchArea* area : ReachableIn(*menu)) {
            const QRectF to = RectOnCanvas(*area);
            const bool isAboveOrBelow = to.bottom() < from.top() || from.bottom() < to.top();
            if (mustBeBeside && isAboveOrBelow) continue;
            if (isUp && !MayLeadUp(*_focused, *area)) continue;
            const bool areInOneList = list && ListAround(*area) == list;
            const double distance = Distance(from, to, direction, areInOneList);
            if (distance >= nextDistance) continue;
            next = area;
            nextDistance = distance;
        }
    }
    return next;
}

// --------------------------------------------------------------------------------- keys and gamepad

// Moves the focus immediately, since a press that follows before the next frame is meant for the new item.
void KeyFocus::OnDirectionChanged(QPointF direction) {
    if (direction == _heldDirection) return;
    _heldDirection = direction;
    // While presses are ignored, the player may still be steering the runner.
    const bool isIgnored = _hasMenuOpened || ArePressesIgnored();
    _secondsToRepeat = isIgnored ? Infinity : FirstRepeatDelay;
    if (direction.isNull() || isIgnored) return;
    UpdateFocus();
    ApplyDirection(direction, DirectionInput::Pressed);
}

void KeyFocus::ApplyDirection(QPointF direction, DirectionInput input) {
    if (!_focused || !IsFocusFrameShown()) return;
    // A slider uses the direction to move its knob, and a long text to scroll, until they are at their end.
    const bool hasUsedDirection = _focused->Step(direction);
    if (hasUsedDirection) return;
    // If a held direction has moved a slider or a text to its end, the focus stays there.
    const bool isSliderOrText = qobject_cast<SliderArea*>(_focused) || IsScrollableText(*_focused);
    if (input == DirectionInput::Repeated && isSliderOrText) return;
    if (EditedField()) StopEditing();
    _settleTime = 0;  // a preferred item that appears later doesn't take the focus from the player's choice
    TouchArea* next = NextInDirection(direction);
    if (!next) return;
    _focused = next;
    for (QQuickItem* ancestor = next->parentItem(); ancestor; ancestor = ancestor->parentItem())
        if (ScrollArea* list = qobject_cast<ScrollArea*>(ancestor)) list->Reveal(*next);
}

void KeyFocus::OnPress() {
    UpdateFocus();
    if (ArePressesIgnored()) return ProlongPressPause();
    if (!_focused) return;
    if (qobject_cast<SliderArea*>(_focused)) return;  // a press in its middle would change its value
    if (InputArea* field = qobject_cast<InputArea*>(_focused)) return PressTextField(*field);
    PressCenterOfFocus();
}

// Releases the pressed item, even if the focus has moved away from it. It is only clicked if it still has the
// focus.
void KeyFocus::OnRelease() {
    UpdateFocus();
    const std::optional<Vector2> center = _focused ? VisibleCenter(*_focused) : std::nullopt;
    const bool isCancelled = !center;
    Router().OnPointerUp(Pointer::KeyboardOrGamepad, center.value_or(Vector2()), isCancelled);
}

void KeyFocus::PressCenterOfFocus() {
    if (const std::optional<Vector2> center = VisibleCenter(*_focused))
        Router().OnPointerDown(Pointer::KeyboardOrGamepad, *center);
}

// Called for each press that is ignored because a menu has just appeared. The player may have meant the press
// for the race, and may soon press again. So the pause begins anew, but presses aren't ignored for longer
// than _maxPressPauseSeconds.
void KeyFocus::ProlongPressPause() {
    const MenuArea& topmostMenu = *_menus.back();
    _pressPauseSeconds = std::min(topmostMenu.Pause, _maxPressPauseSeconds);
}

// Begins writing. If the player is already writing, usually ends it and presses the menu's preferred item,
// such as a button that sends the form.
void KeyFocus::PressTextField(InputArea& field) {
    if (!field.IsEdited()) {
        Q_EMIT field.focusRequested();
        return;
    }
    // Writing goes on while the text is empty or the menu has no preferred item that can be pressed.
    if (field.Text().isEmpty()) return;
    TouchArea* preferredItem = FindPreferredItem();
    if (!preferredItem) return;

    StopEditing();
    const bool isSettingInList = ListAround(field);  // other settings may follow, so nothing is sent yet
    if (isSettingInList) return;
    _focused = preferredItem;
    const bool isInList = ListAround(*preferredItem);  // such as a result of a search, which is only focused
    if (!isInList) PressCenterOfFocus();
}

// ------------------------------------------------------------------------------------- each frame

void KeyFocus::OnEvent(const FrameBeginsEvent& frame) {
    UpdateFocus();
    AdvanceTimers(frame.Seconds);
    if (_hasMenuOpened) {
        _hasMenuOpened = false;
        // A direction that the player already held when the menu opened must not move the focus. So it
        // counts as already handled, and is never repeated.
        _heldDirection = DirectionOf(_actions.Move.Value());
        _secondsToRepeat = Infinity;
    }
    if (_secondsToRepeat > 0 || _heldDirection.isNull()) return;
    _secondsToRepeat = NextRepeatDelay;
    ApplyDirection(_heldDirection, DirectionInput::Repeated);
}

void KeyFocus::AdvanceTimers(double seconds) {
    _settleTime -= seconds;
    _secondsToRepeat -= seconds;
    // The pause only counts the time in which the player sees the menu. During a long frame, the menu isn't
    // visible yet.
    constexpr double maxVisibleSeconds = 0.05;
    const double visibleSeconds = std::min(seconds, maxVisibleSeconds);
    _pressPauseSeconds -= visibleSeconds;
    _maxPressPauseSeconds -= visibleSeconds;
}

void KeyFocus::OnEvent(const FrameEndedEvent& /*frame*/) {
    UpdateFocusFrame();
}

void KeyFocus::UpdateFocusFrame() {
    const InputDeviceKind device = PlayerInput().DeviceInUse;
    const bool usesKeys = device == InputDeviceKind::Keyboard || device == InputDeviceKind::Gamepad;
    // The focus frame is hidden while something covers the focused item, such as a loading screen.
    const bool isShown = usesKeys && _focused && IsOnTop(*_focused);
    if (isShown && !_focusFrame && !_isFocusFrameBroken) {
        _focusFrame = CreateQmlObject(
            Window().Engine(), "FocusFrame", {{"parent", QVariant::fromValue(&Window().Canvas())}});
        _isFocusFrameBroken = !_focusFrame;
    }
    if (!_focusFrame) return;
    if (isShown) PlaceFocusFrame();
    _focusFrame->setProperty("shown", isShown);
}

void KeyFocus::PlaceFocusFrame() {
    if (_framedArea != _focused) QMetaObject::invokeMethod(_focusFrame, "glideFromHere");
    _framedArea = _focused;
    _focusFrame->setProperty("target", RectOnCanvas(*_focused));
    const bool isFrameVisible = IsOpaqueEnough(*_focused) && !ArePressesIgnored();
    _focusFrame->setProperty("opacity", isFrameVisible ? 1 : 0);
    const QVariant corner = _focused->property("corner");
    _focusFrame->setProperty("corner", corner.isValid() ? corner : _focusFrame->property("defaultCorner"));
}

}  // namespace Orvanta
