/*
 * Carries out a widget's calls on its QQuickItem, which is looked up through the element each
 * time, so that a destroyed item is noticed. Positions are converted between Qt's coordinates,
 * with y down from the upper left corner, and the widget's, with y up from an anchor or pivot.
 * Properties and animations that QML files define are reached by name through Qt's meta-object
 * system.
 */
#include "screens/Widget.h"

#include <QtGui/QColor>
#include <QtQml/QQmlProperty>

#include "app/ScreenPoints.h"
#include "app/ToQt.h"
#include "screens/items/Element.h"
#include "screens/items/InputArea.h"
#include "screens/items/LiftedItems.h"
#include "screens/items/TouchArea.h"

namespace Orvanta {

namespace {

// Returns the pivot in the item's own coordinates. Pivot holds fractions of the size with y up, so
// {0.5, 1} in an item of 200 x 100 gives (100, 0), the middle of the upper edge.
QPointF PivotOf(const Element& element) {
    const QQuickItem& item = *element.Item();
    return {item.width() * element.Pivot.x, item.height() * (1 - element.Pivot.y)};
}

// Returns the position of the element's anchor, in the coordinates of the parent item.
QPointF AnchorOf(const Element& element) {
    const QQuickItem* parent = element.Item()->parentItem();
    return parent ? QPointF(parent->width() * element.Anchor.x, parent->height() * (1 - element.Anchor.y))
                  : QPointF();
}

// Children come first, because the size of a layout can depend on the sizes of the items in it.
void UpdateLayouts(QQuickItem& item) {
    for (QQuickItem* child : item.childItems()) UpdateLayouts(*child);
    item.ensurePolished();
}

// Searches all levels below the item, but not the item itself. The first object with this name
// counts: if it isn't an animation, the result is null.
QObject* FindAnimation(const QQuickItem* item, std::string_view name) {
    if (!item) return nullptr;
    QObject* animation = item->findChild<QObject*>(ToQt(name));
    return animation && animation->inherits("QQuickAbstractAnimation") ? animation : nullptr;
}

}  // namespace

Widget::Widget(const GameObject& object) : _element(Element::Of(object)) {}

QQuickItem* Widget::Item() const {
    const Element* element = _element.Get();
    return element ? element->Item() : nullptr;
}

GameObject& Widget::Object() const {
    return _element->Object();
}
bool Widget::ActiveSelf() const {
    return *this && Object().ActiveSelf();
}
bool Widget::Active() const {
    return *this && Object().Active();
}
void Widget::SetActive(bool active) const {
    if (*this) Object().SetActive(active);
}

// For example, a parent of 400 x 300 with its anchor in the middle has it at (200, 150). An item
// of 100 x 50 at (170, 105) with its pivot in the middle has that at (220, 130). The offset (20,
// -20) becomes (20, 20) with y up.
Vector2 Widget::Position() const {
    const QQuickItem* item = Item();
    if (!item) return {};
    const QPointF offset = item->position() + PivotOf(*_element) - AnchorOf(*_element);
    return {float(offset.x()), float(-offset.y())};
}
// Solves the formula in Position for the item's upper left corner, so both must change together.
void Widget::SetPosition(Vector2 position) const {
    if (QQuickItem* item = Item())
        item->setPosition(AnchorOf(*_element) + QPointF(position.x, -position.y) - PivotOf(*_element));
}
// Changes what Position and SetPosition measure from, so call it before setting a position that
// relies on the new values.
void Widget::SetAnchor(Vector2 anchor, Vector2 pivot) const {
    if (!*this) return;
    _element->Anchor = anchor;
    _element->Pivot = pivot;
}

Vector2 Widget::Size() const {
    const QQuickItem* item = Item();
    return item ? Vector2{float(item->width()), float(item->height())} : Vector2{};
}
void Widget::SetSize(Vector2 size) const {
    // setSize keeps the upper left corner in place. With a pivot in the middle, widening an item
    // from 100 to 140 therefore moves its pivot 20 to the right.
    if (QQuickItem* item = Item()) item->setSize({size.x, size.y});
}
Vector2 Widget::PreferredSize() const {
    const QQuickItem* item = Item();
    return item ? Vector2{float(item->implicitWidth()), float(item->implicitHeight())} : Vector2{};
}

float Widget::Scale() const {
    return *this ? float(Item()->scale()) : 1;
}
void Widget::SetScale(float scale) const {
    if (QQuickItem* item = Item()) item->setScale(scale);
}
void Widget::SetRotation(float degrees) const {
    // Qt turns items clockwise for positive angles, hence the minus.
    if (QQuickItem* item = Item()) item->setRotation(-degrees);
}

Vector2 Widget::ScreenPoint() const {
    return *this ? ToScreen(*Item(), PivotOf(*_element)) : Vector2{};
}
void Widget::SetScreenPoint(Vector2 point) const {
    QQuickItem* item = Item();
    if (!item || !item->parentItem()) return;
    // An item's position is in its parent's coordinates, so the point is converted to those. The
    // anchor plays no part here.
    item->setPosition(ToItem(*item->parentItem(), point) - PivotOf(*_element));
}
Vector2 Widget::Middle() const {
    return *this ? ToScreen(*Item(), {Item()->width() / 2, Item()->height() / 2}) : Vector2{};
}
Vector2 Widget::ToLocal(Vector2 screenPoint) const {
    if (!*this) return {};
    const QPointF local = ToItem(*Item(), screenPoint) - PivotOf(*_element);
    return {float(local.x()), float(-local.y())};
}
// Tests only the item's own area. Whether it is hidden or lies behind another item makes no
// difference.
bool Widget::Covers(Vector2 screenPoint) const {
    return *this && Item()->contains(ToItem(*Item(), screenPoint));
}

void Widget::SetColor(Color color) const {
    // Set by name, because texts and pictures have no common class with a colour.
    if (QQuickItem* item = Item())
        item->setProperty("color", QColor::fromRgbF(color.r, color.g, color.b, color.a));
}

float Widget::Opacity() const {
    return *this ? float(Item()->opacity()) : 0;
}
void Widget::SetOpacity(float opacity) const {
    if (QQuickItem* item = Item()) item->setOpacity(opacity);
}

bool Widget::Interactable() const {
    if (!*this) return false;
    const QVariant setting = Item()->property("interactable");  // only TouchAreas have this property
    return setting.isValid() ? setting.toBool() : _element->Interactable;
}
void Widget::SetInteractable(bool interactable) const {
    if (!*this) return;
    // Setting an undeclared property would add a dynamic one to the item. Interactable would then
    // read that one instead of the element's flag, so the property must be known to exist first.
    if (Item()->metaObject()->indexOfProperty("interactable") >= 0)
        Item()->setProperty("interactable", interactable);
    else
        _element->Interactable = interactable;
}
void Widget::SetTakesTouches(bool takes) const {
    if (*this) _element->TakesTouches = takes;
}

// Updates all layouts twice, since the first pass can change the size of a layout inside another one.
void Widget::Rebuild() const {
    QQuickItem* item = Item();
    if (!item) return;
    UpdateLayouts(*item);
    UpdateLayouts(*item);
}

void Widget::Lift() const {
    if (*this) Lifts().Lift(*Item());
}
void Widget::UndoLift() const {
    if (*this) Lifts().UndoLift(*Item());
}

std::string Widget::Setting(std::string_view name) const {
    // The copy provides the terminating zero that property() needs and a string_view may lack. A
    // property that doesn't exist gives an empty text.
    return *this ? Item()->property(std::string(name).c_str()).toString().toStdString() : std::string();
}
void Widget::SetSetting(std::string_view name, double value) const {
    if (*this) Item()->setProperty(std::string(name).c_str(), value);
}
void Widget::SetSetting(std::string_view name, std::string_view value) const {
    if (*this) Item()->setProperty(std::string(name).c_str(), ToQt(value));
}

bool Widget::Play(std::string_view animationName) const {
    QObject* animation = FindAnimation(Item(), animationName);
    // "restart" also works while the animation is running, and then begins again from the start.
    return animation && QMetaObject::invokeMethod(animation, "restart");
}
void Widget::Stop(std::string_view animationName) const {
    if (QObject* animation = FindAnimation(Item(), animationName))
        QMetaObject::invokeMethod(animation, "stop");
}
bool Widget::Plays(std::string_view animationName) const {
    const QObject* animation = FindAnimation(Item(), animationName);
    return animation && animation->property("running").toBool();
}
void Widget::When(std::string_view name, std::function<void()> function) const {
    // The function is stored in the element and not in this handle, so it stays registered after
    // the widget is gone. A null widget drops it.
    if (*this) _element->Calls[std::string(name)].Add(std::move(function));
}

}  // namespace Orvanta
