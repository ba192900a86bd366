#include "screens/items/KeyFocus.h"

#include <QtQml/QQmlComponent>
#include <ranges>

#include "app/QmlFiles.h"
#include "controls/InputSystem.h"
#include "core/Peer.h"
#include "screens/Menu.h"
#include "screens/items/PointerRouter.h"
#include "screens/items/ScreenPoints.h"
#include "screens/items/ScrollArea.h"
#include "screens/items/SliderArea.h"

namespace Orvanta {

namespace {

const PerPeer<KeyFocus> focus;

constexpr int KeysFinger = -2;
constexpr double FirstRepeat = 0.4, NextRepeat = 0.1;  // seconds, while a direction is held
constexpr double LongestToSettle = 2;

// One of four, or none.
QPointF DirectionOf(Vector2 pushed) {
    if (pushed.Length() < 0.5f) return {};
    if (std::abs(pushed.x) >= std::abs(pushed.y)) return {pushed.x > 0 ? 1. : -1., 0};
    return {0, pushed.y > 0 ? -1. : 1.};
}

QRectF PlaceOf(const QQuickItem& item) {
    return item.mapRectToItem(&Window().Canvas(), QRectF({}, item.size()));
}

Vector2 MiddleOf(const QQuickItem& item) {
    return ToScreen(item, {item.width() / 2, item.height() / 2});
}

bool IsPressable(const TouchArea& area) {
    return area.isVisible() && area.isEnabled() && area.Hears() & TouchArea::Presses && area.Responds();
}

// Nothing lies on top of it.
bool IsOnTop(const TouchArea& area) {
    const std::vector<QQuickItem*> items = Router().ItemsAt(MiddleOf(area));
    return !items.empty() && (items.front() == &area || area.isAncestorOf(items.front()));
}

void FindReachable(const QQuickItem& in, std::vector<TouchArea*>& found) {
    for (QQuickItem* item : in.childItems()) {
        if (!item->isVisible() || !item->isEnabled()) continue;
        TouchArea* area = qobject_cast<TouchArea*>(item);
        if (area && IsPressable(*area) && IsOnTop(*area)) found.push_back(area);
        FindReachable(*item, found);
    }
}

// How far it is from edge to edge that way; what lies aside counts as farther. Infinite if it lies elsewhere, or beside rather
// than ahead.
double Distance(const QRectF& from, const QRectF& to, QPointF direction) {
    const bool across = direction.x() != 0;
    const QPointF way = to.center() - from.center();
    const QSizeF sizes = (from.size() + to.size()) / 2;
    const double ahead = QPointF::dotProduct(way, direction) - (across ? sizes.width() : sizes.height());
    const double aside = std::abs(across ? way.y() : way.x());
    const double gap = std::max(0., aside - (across ? sizes.height() : sizes.width()));
    const double overlap =
        (across ? std::min(from.width(), to.width()) : std::min(from.height(), to.height())) / 4;
    constexpr double slack = 150;  // points; things that stand in a zigzag are neighbours too
    if (ahead < -overlap || gap > 2 * std::max(ahead, 0.) + slack)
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
    _actions.Back.Started.Add([](const InputContext&) { Post(MenuBackNotice{}); });
}

// ------------------------------------------------------------------------------------- which menu

void KeyFocus::Open(MenuArea& menu) {
    _menus.push_back(&menu);
    _pause = menu.Pause;
    Restart();
    Turn();
}

void KeyFocus::Close(MenuArea& menu) {
    std::erase(_menus, &menu);
    const bool isElsewhere = _focused && menu.parentItem() && !menu.parentItem()->isAncestorOf(_focused);
    if (!isElsewhere) Restart();
    Turn();
}

void KeyFocus::Restart() {
    _focused = nullptr;
    _settles = LongestToSettle;
}

void KeyFocus::Turn() {
    const bool isOpen = !_menus.empty();
    if (_actions.Enabled() == isOpen) return;
    isOpen ? _actions.Enable() : _actions.Disable();
    isOpen ? StartListening() : StopListening();
    if (!isOpen) ShowFrame();
    Post(MenuNotice{isOpen});
}

// ---------------------------------------------------------------------------------- what in the menu

// In all menus that nothing covers.
std::vector<TouchArea*> KeyFocus::Reachable() const {
    std::vector<TouchArea*> found;
    for (const MenuArea* menu : _menus) FindReachable(*menu->parentItem(), found);
    return found;
}

// A menu has just opened, or what had the focus is gone or switched off.
void KeyFocus::KeepFocus() {
    if (!_focused || !IsPressable(*_focused) || (_settles > 0 && !_focused->Preferred)) _focused = First();
}

void KeyFocus::Lead(TouchArea& area) {
    _focused = &area;
    _settles = 0;
}

// What a file prefers, or else the one at the upper left of the newest menu.
TouchArea* KeyFocus::First() const {
    const auto rank = [](const TouchArea* area) {
        const QPointF corner = PlaceOf(*area).topLeft();
        return std::tuple(!area->Preferred, corner.y(), corner.x());
    };
    TouchArea* first = nullptr;
    for (const MenuArea* menu : std::views::reverse(_menus)) {
        std::vector<TouchArea*> areas;
        FindReachable(*menu->parentItem(), areas);
        const auto best = std::ranges::min_element(areas, {}, rank);
        if (best != areas.end() && (!first || ((*best)->Preferred && !first->Preferred))) first = *best;
    }
    return first;
}

TouchArea* KeyFocus::Next(QPointF direction) const {
    const QRectF from = PlaceOf(*_focused);
    TouchArea* next = nullptr;
    double least = std::numeric_limits<double>::infinity();
    for (TouchArea* area : Reachable()) {
        const double distance = Distance(from, PlaceOf(*area), direction);
        if (distance < least) next = area, least = distance;
    }
    return next;
}

void KeyFocus::Step(QPointF direction) {
    if (!_focused || !IsFrameShown() || _focused->Step(direction)) return;
    _settles = 0;
    TouchArea* next = Next(direction);
    if (!next) return;
    _focused = next;
    for (QQuickItem* around = next->parentItem(); around; around = around->parentItem())
        if (ScrollArea* list = qobject_cast<ScrollArea*>(around)) list->Reveal(*next);
}

void KeyFocus::Press(const InputContext& press) {
    KeepFocus();
    if (_pause > 0 && press.Is == InputContext::Phase::Started) return;
    if (!_focused || qobject_cast<SliderArea*>(_focused)) return;  // that would jump to its middle
    if (press.Is == InputContext::Phase::Started)
        Router().Down(KeysFinger, MiddleOf(*_focused));
    else
        Router().Up(KeysFinger, MiddleOf(*_focused));
}

// ------------------------------------------------------------------------------------- frame by frame

void KeyFocus::OnEvent(const FrameBeginsNotice& frame) {
    KeepFocus();
    const QPointF direction = DirectionOf(_actions.Move.Value());
    _settles -= frame.Seconds;
    _pause -= frame.Seconds;
    _repeatIn -= frame.Seconds;
    if (direction != _direction)
        _repeatIn = FirstRepeat;
    else if (_repeatIn > 0 || direction.isNull())
        return;
    else
        _repeatIn = NextRepeat;
    _direction = direction;
    if (!direction.isNull()) Step(direction);
}

void KeyFocus::OnEvent(const FrameEndedNotice& /*frame*/) {
    ShowFrame();
}

void KeyFocus::ShowFrame() {
    const InputDeviceKind hands = PlayerInput().InHand;
    const bool onKeys = hands == InputDeviceKind::Keyboard || hands == InputDeviceKind::Gamepad;
    const bool shown = onKeys && _focused && IsOnTop(*_focused);  // a loading screen may lie over all menus
    if (!_frame) {
        if (!shown) return;
        QQmlComponent file(
            &Window().Engine(), QUrl::fromLocalFile(QString::fromStdString(FindQmlFile("FocusFrame"))));
        _frame = file.createWithInitialProperties({{"parent", QVariant::fromValue(&Window().Canvas())}});
    }
    if (shown) {
        _frame->setProperty("target", PlaceOf(*_focused));
        const QVariant corner = _focused->property("corner");
        _frame->setProperty("corner", corner.isValid() ? corner : _frame->property("usualCorner"));
    }
    _frame->setProperty("shown", shown);
}

}  // namespace Orvanta
