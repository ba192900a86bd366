#include "screens/items/KeyFocus.h"

#include <QtQml/QQmlComponent>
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

const PerGame<KeyFocus> focus;

constexpr int KeysFinger = -2;
constexpr double FirstRepeat = 0.4, NextRepeat = 0.1;  // seconds, while a direction is held
constexpr double LongestToSettle = 2;

// Returns one of the four directions, with y down as in Qt, or null.
QPointF DirectionOf(Vector2 pushed) {
    if (pushed.Length() < 0.5f) return {};
    if (std::abs(pushed.x) >= std::abs(pushed.y)) return {pushed.x > 0 ? 1. : -1., 0};
    return {0, pushed.y > 0 ? -1. : 1.};
}

QRectF PlaceOf(const QQuickItem& item) {
    return item.mapRectToItem(&Window().Canvas(), QRectF({}, item.size()));
}

// Returns the centre of the part of the item that lists and the canvas don't clip, if there is any.
std::optional<Vector2> PlaceToPress(const QQuickItem& item) {
    const QQuickItem& canvas = Window().Canvas();
    QRectF seen = PlaceOf(item) & QRectF({}, canvas.size());
    for (const QQuickItem* around = item.parentItem(); around; around = around->parentItem())
        if (around->clip()) seen &= PlaceOf(*around);
    if (seen.isEmpty()) return std::nullopt;
    return ToScreen(canvas, seen.center());
}

bool IsPressable(const TouchArea& area) {
    return area.isVisible() && area.isEnabled() && area.Hears() & TouchArea::Presses && area.Responds();
}

bool HoldsPressable(const QQuickItem& item) {
    return std::ranges::any_of(item.childItems(), [](const QQuickItem* each) {
        const TouchArea* area = qobject_cast<const TouchArea*>(each);
        return each->isVisible() && ((area && IsPressable(*area)) || HoldsPressable(*each));
    });
}

// Whether an area is a scrollable text without buttons. It can have the focus, so that directions scroll it.
bool IsToRead(const TouchArea& area) {
    const ScrollArea* list = qobject_cast<const ScrollArea*>(&area);
    return list && list->isVisible() && list->Responds() && list->CanMove() && !HoldsPressable(*list);
}

bool CanHaveFocus(const TouchArea& area) {
    return IsPressable(area) || IsToRead(area);
}

// Whether no other item covers the area.
bool IsOnTop(const TouchArea& area) {
    const std::optional<Vector2> place = PlaceToPress(area);
    if (!place) return false;
    const std::vector<QQuickItem*> items = Router().ItemsAt(*place);
    return !items.empty() && (items.front() == &area || area.isAncestorOf(items.front()));
}

const ScrollArea* ListAround(const QQuickItem& item) {
    const QQuickItem* around = item.parentItem();
    const ScrollArea* list = qobject_cast<const ScrollArea*>(around);
    return list || !around ? list : ListAround(*around);
}

// Returns the text field that has the keyboard focus, or null.
InputArea* WrittenField() {
    for (QQuickItem* item = Window().Quick().activeFocusItem(); item; item = item->parentItem())
        if (InputArea* field = qobject_cast<InputArea*>(item)) return field->IsWritten() ? field : nullptr;
    return nullptr;
}

void StopWriting() {
    if (QQuickItem* text = Window().Quick().activeFocusItem()) text->setFocus(false);
}

// An item that fades in can have the focus while it is still transparent.
bool IsSeen(const QQuickItem& item) {
    double opacity = 1;
    for (const QQuickItem* around = &item; around; around = around->parentItem())
        opacity *= around->opacity();
    return opacity > 0.2;
}

void FindReachable(const QQuickItem& in, std::vector<TouchArea*>& found) {
    for (QQuickItem* item : in.childItems()) {
        if (!item->isVisible() || !item->isEnabled()) continue;
        TouchArea* area = qobject_cast<TouchArea*>(item);
        if (area && CanHaveFocus(*area) && IsOnTop(*area)) found.push_back(area);
        FindReachable(*item, found);
    }
}

// Rates how far one rectangle is from another in a direction, to find the next item. This is the distance
// between their edges, plus a penalty if the other one lies to the side. Infinite if it isn't ahead or lies
// too far to the side. The next row of a list is never too far to the side, since the last row may be short.
double Distance(QRectF from, QRectF to, QPointF direction, bool isOneList) {
    // If one contains the other, as a screen contains its buttons, the outer one counts as a point.
    if (from.contains(to))
        from = {from.center(), QSizeF()};
    else if (to.contains(from))
        to = {to.center(), QSizeF()};
    const bool across = direction.x() != 0;
    const QPointF way = to.center() - from.center();
    const QSizeF sizes = (from.size() + to.size()) / 2;
    const double ahead = QPointF::dotProduct(way, direction) - (across ? sizes.width() : sizes.height());
    const double aside = std::abs(across ? way.y() : way.x());
    const double gap = std::max(0., aside - (across ? sizes.height() : sizes.width()));
    const double overlap =
        (across ? std::min(from.width(), to.width()) : std::min(from.height(), to.height())) / 4;
    constexpr double slack = 150;  // points; items in a zigzag are neighbours too
    const bool isNextRow = isOneList && !across && ahead >= 0;
    if (ahead < -overlap || (gap > 2 * std::max(ahead, 0.) + slack && !isNextRow))
        return std::numeric_limits<double>::infinity();
    return ahead + aside / 10 + 3 * gap;
}

}  // namespace

KeyFocus& Focus() {
    return *focus;
}

KeyFocus::KeyFocus() {
    const auto press = [this](const InputContext& context) { Press(context); };
    _actions.Press.Started.Add(press);
    _actions.Press.Canceled.Add(press);
    _actions.Back.Started.Add([this](const InputContext&) {
        if (_pause <= 0) Post(MenuBackEvent{});
    });
    const auto push = [this](const InputContext& move) { Push(DirectionOf(move.Value)); };
    _actions.Move.Performed.Add(push);
    _actions.Move.Canceled.Add(push);
}

// ------------------------------------------------------------------------------------- which menu

void KeyFocus::Open(MenuArea& menu) {
    _menus.insert(menu.Aside ? _menus.begin() : _menus.end(), &menu);
    if (!menu.Aside) {
        _pause = menu.Pause;
        _surprise = 3 * menu.Pause;
        _hasOpened = true;
        if (_focused) {
            std::erase_if(_left, [this](const auto& area) { return !area || area == _focused; });
            _left.push_back(_focused);
        }
        Restart();
    }
    Turn();
}

void KeyFocus::Close(MenuArea& menu) {
    const bool isOnTop = _menus.back() == &menu;
    const bool isElsewhere = _focused && menu.parentItem() && !menu.Holds(*_focused);
    std::erase(_menus, &menu);
    if (isOnTop) _pause = 0;  // the pause was for this menu
    if (isOnTop || !isElsewhere) {
        _comesBack = true;
        Restart();
    }
    Turn();
}

void KeyFocus::Restart() {
    _focused = nullptr;
    _place = {};
    _settles = LongestToSettle;
}

void KeyFocus::Turn() {
    const bool isOpen = !_menus.empty();
    if (_actions.Enabled() == isOpen) return;
    isOpen ? _actions.Enable() : _actions.Disable();
    isOpen ? StartListening() : StopListening();
    if (!isOpen) ShowFrame();
    Post(MenuEvent{isOpen});
}

// ---------------------------------------------------------------------------------- what in the menu

// Returns the open menus, the topmost one first, or only that one if it is a part of a menu.
std::vector<const MenuArea*> KeyFocus::FromTop() const {
    std::vector<const MenuArea*> menus(_menus.rbegin(), _menus.rend());
    if (!menus.empty() && menus.front()->IsPart()) menus.resize(1);
    return menus;
}

std::vector<TouchArea*> KeyFocus::Reachable() const {
    std::vector<TouchArea*> found;
    for (const MenuArea* menu : FromTop()) FindReachable(*menu->parentItem(), found);
    return found;
}

// Moves the focus if a menu has opened or closed, if the player writes in a text field, or if the focused
// item has disappeared or can't be pressed any more.
void KeyFocus::KeepFocus() {
    if (std::exchange(_comesBack, false)) _awaited = CameFrom();
    if (_settles <= 0) _awaited = nullptr;
    if (_awaited && IsPressable(*_awaited)) Lead(*_awaited);
    const auto holds = [](const TouchArea& area) {
        return [&area](const MenuArea* menu) { return menu->Holds(area); };
    };
    if (InputArea* field = WrittenField(); field && std::ranges::any_of(FromTop(), holds(*field)))
        Lead(*field);
    const bool isLost = !_focused || !CanHaveFocus(*_focused);
    const bool isBeginning = (_settles > 0 && !_awaited) || _place.isNull();
    if (isBeginning && (isLost || !_focused->Preferred))
        _focused = First();
    else if (isLost)
        _focused = Closest();
    if (_focused) _place = PlaceOf(*_focused);
}

void KeyFocus::Lead(TouchArea& area) {
    _focused = &area;
    _awaited = nullptr;
    _settles = 0;
}

// Returns the item that had the focus last in a menu that is still open and not covered, or null. Forgets it
// and those after it.
TouchArea* KeyFocus::CameFrom() {
    const auto isUncovered = [](const MenuArea& menu) {
        std::vector<TouchArea*> areas;
        FindReachable(*menu.parentItem(), areas);
        return !areas.empty();
    };
    for (size_t i = _left.size(); i-- > 0;) {
        TouchArea* area = _left[i];
        const auto isThere = [&](const MenuArea* menu) {
            return area && menu->Holds(*area) && isUncovered(*menu);
        };
        if (std::ranges::none_of(_menus, isThere)) continue;
        _left.resize(i);
        _place = PlaceOf(*area);
        return area;
    }
    return nullptr;
}

// Returns the item that is closest to the last focused one, in the topmost menu that has any. An item that
// closes the menu is only chosen if there is no other.
TouchArea* KeyFocus::Closest() const {
    const auto distance = [this](const TouchArea* area) {
        const QPointF way = PlaceOf(*area).center() - _place.center();
        return std::pair(area->LeadsOut, std::hypot(way.x(), way.y()));
    };
    for (const MenuArea* menu : FromTop()) {
        if (menu->Aside) continue;  // it may be the only one while two other menus replace each other
        std::vector<TouchArea*> areas;
        FindReachable(*menu->parentItem(), areas);
        if (!areas.empty()) return *std::ranges::min_element(areas, {}, distance);
    }
    return nullptr;
}

// Returns the item where the focus begins: one that its QML file prefers, or else the upper left one in the
// topmost menu. An item that closes the menu is only chosen if there is no other, since a second press would
// close the menu again.
TouchArea* KeyFocus::First() const {
    const auto rank = [](const TouchArea* area) {
        const QPointF corner = PlaceOf(*area).topLeft();
        return std::tuple(!area->Preferred, area->LeadsOut, corner.y(), corner.x());
    };
    TouchArea* first = nullptr;
    for (const MenuArea* menu : FromTop()) {
        std::vector<TouchArea*> areas;
        FindReachable(*menu->parentItem(), areas);
        const auto best = std::ranges::min_element(areas, {}, rank);
        if (best != areas.end() && (!first || ((*best)->Preferred && !first->Preferred))) first = *best;
    }
    return first;
}

// A QML file can declare another item as `above` for an item. Returns whether `to` has to be skipped on the
// way up from `from`, so that the focus reaches the declared item although `to` may be closer.
static bool LeadsPast(const QQuickItem& from, const QQuickItem& to) {
    for (const QQuickItem* around = &from; around; around = around->parentItem()) {
        const auto* above = qvariant_cast<QQuickItem*>(around->property("above"));
        if (!above || !above->isVisible()) continue;
        const QRectF here = PlaceOf(from), there = PlaceOf(*above);
        const bool isBelow = here.left() < there.right() && there.left() < here.right();
        return isBelow && !above->isAncestorOf(&to) && !around->isAncestorOf(&to);
    }
    return false;
}

// Returns the next item in a direction, or null. Menus that are `aside` are only reached sideways from items
// at the same height. Otherwise the focus would jump from the end of a row to a corner above it.
TouchArea* KeyFocus::Next(QPointF direction) const {
    const QRectF from = PlaceOf(*_focused);
    const ScrollArea* list = ListAround(*_focused);
    TouchArea* next = nullptr;
    double least = std::numeric_limits<double>::infinity();
    for (const MenuArea* menu : FromTop()) {
        const bool onlyLevel = menu->Aside && !menu->Holds(*_focused) && direction.x() != 0;
        std::vector<TouchArea*> areas;
        FindReachable(*menu->parentItem(), areas);
        for (TouchArea* area : areas) {
            const QRectF to = PlaceOf(*area);
            if (onlyLevel && (to.bottom() < from.top() || from.bottom() < to.top())) continue;
            if (direction.y() < 0 && LeadsPast(*_focused, *area)) continue;
            const double distance = Distance(from, to, direction, list && ListAround(*area) == list);
            if (distance < least) next = area, least = distance;
        }
    }
    return next;
}

// Moves the focus immediately, since a press that follows before the next frame is meant for the new item.
void KeyFocus::Push(QPointF direction) {
    if (direction == _direction) return;
    _direction = direction;
    _repeatIn = FirstRepeat;
    if (direction.isNull() || _hasOpened) return;
    KeepFocus();
    Step(direction, false);
}

void KeyFocus::Step(QPointF direction, bool isRepeated) {
    if (!_focused || !IsFrameShown() || _focused->Step(direction)) return;
    // A direction that was held to move a slider or a text to its end doesn't leave it there.
    if (isRepeated && (qobject_cast<SliderArea*>(_focused) || IsToRead(*_focused))) return;
    if (WrittenField()) StopWriting();
    _settles = 0;
    TouchArea* next = Next(direction);
    if (!next) return;
    _focused = next;
    for (QQuickItem* around = next->parentItem(); around; around = around->parentItem())
        if (ScrollArea* list = qobject_cast<ScrollArea*>(around)) list->Reveal(*next);
}

void KeyFocus::Press(const InputContext& press) {
    KeepFocus();
    const bool isDown = press.CurrentPhase == InputContext::Phase::Started;
    if (_pause > 0 && isDown) {
        constexpr double rest = 0.5;  // seconds; a quicker press is still meant for the race
        _pause = std::max(_pause, std::min(rest, _surprise));
        return;
    }
    if (!_focused || qobject_cast<SliderArea*>(_focused)) return;  // a press would set it to its middle
    if (InputArea* field = qobject_cast<InputArea*>(_focused); field && (!isDown || Write(*field))) return;
    const std::optional<Vector2> place = PlaceToPress(*_focused);
    if (!place && isDown) return;
    if (isDown)
        Router().Down(KeysFinger, *place);
    else
        Router().Up(KeysFinger, place.value_or(Vector2()));
}

// Handles a press while a text field is focused. The first press begins writing. The next one ends it and
// moves the focus to the item that the menu prefers; returns false if that item is to be pressed at once. It
// isn't if it is in a list, such as the results of a search. Writing goes on while the text is empty or the
// preferred item can't be pressed.
bool KeyFocus::Write(InputArea& field) {
    if (!field.IsWritten()) {
        field.focusWanted();
        return true;
    }
    TouchArea* next = field.Text().isEmpty() ? nullptr : First();
    if (!next || !next->Preferred) return true;
    StopWriting();
    if (ListAround(field)) return true;  // other settings may follow in the list
    _focused = next;
    return ListAround(*next);
}

bool KeyFocus::ClosePart() {
    if (_menus.empty()) return false;
    if (_menus.back()->IsPart()) {
        _menus.back()->back();
        return true;
    }
    const InputArea* field = qobject_cast<InputArea*>(_focused);
    if (!field || !field->IsWritten()) return false;
    const bool hasWritten = !field->Text().isEmpty();
    StopWriting();
    return hasWritten;  // from an empty field, going back also leaves the menu
}

bool CloseMenuPart() {
    return Focus().ClosePart();
}

// ------------------------------------------------------------------------------------- frame by frame

void KeyFocus::OnEvent(const FrameBeginsEvent& frame) {
    KeepFocus();
    constexpr double longestLook = 0.05;  // seconds; the menu isn't visible yet during a long frame
    _settles -= frame.Seconds;
    _pause -= std::min(frame.Seconds, longestLook);
    _surprise -= std::min(frame.Seconds, longestLook);
    _repeatIn -= frame.Seconds;
    if (std::exchange(_hasOpened, false)) {
        // A direction that was held before the menu opened is ignored until it changes.
        _direction = DirectionOf(_actions.Move.Value());
        _repeatIn = std::numeric_limits<double>::infinity();
    }
    if (_repeatIn > 0 || _direction.isNull()) return;
    _repeatIn = NextRepeat;
    Step(_direction, true);
}

void KeyFocus::OnEvent(const FrameEndedEvent& /*frame*/) {
    ShowFrame();
}

void KeyFocus::ShowFrame() {
    const InputDeviceKind hands = PlayerInput().DeviceInUse;
    const bool onKeys = hands == InputDeviceKind::Keyboard || hands == InputDeviceKind::Gamepad;
    const bool shown = onKeys && _focused && IsOnTop(*_focused);  // a loading screen may cover all menus
    if (!_frame) {
        if (!shown) return;
        QQmlComponent file(
            &Window().Engine(), QUrl::fromLocalFile(QString::fromStdString(FindQmlFile("FocusFrame"))));
        _frame = file.createWithInitialProperties({{"parent", QVariant::fromValue(&Window().Canvas())}});
    }
    if (shown) {
        if (std::exchange(_framed, _focused) != _focused) QMetaObject::invokeMethod(_frame, "leave");
        _frame->setProperty("target", PlaceOf(*_focused));
        _frame->setProperty("opacity", IsSeen(*_focused) ? 1 : 0);
        const QVariant corner = _focused->property("corner");
        _frame->setProperty("corner", corner.isValid() ? corner : _frame->property("usualCorner"));
    }
    _frame->setProperty("shown", shown);
}

}  // namespace Orvanta
