#pragma once

#include <QtQuick/QQuickItem>

namespace Orvanta {

// Makes its parent item a menu. While the menu is open, keyboard and gamepad can move the focus between its
// buttons.
//
// A menu can be a part of another one, as the list of an open dropdown is. The focus can't leave such a part
// until it closes. A menu counts as a part if its QML file handles the signal `closeRequested`, which asks it
// to close only the part.
class MenuArea : public QQuickItem {
    Q_OBJECT
    Q_PROPERTY(bool open MEMBER _open WRITE SetOpen)
    Q_PROPERTY(double pause MEMBER Pause)
    Q_PROPERTY(bool aside MEMBER Aside)
public:
    using QQuickItem::QQuickItem;
    ~MenuArea() override;

    void SetOpen(bool open);

    double Pause = 0;    // seconds in which presses are ignored when the menu has become the topmost one
    bool Aside = false;  // opening it doesn't move the focus; the player does, from a menu beside it

    bool IsPart() const;
    bool Holds(const QQuickItem& item) const { return parentItem() && parentItem()->isAncestorOf(&item); }

Q_SIGNALS:
    void closeRequested();

protected:
    void itemChange(ItemChange change, const ItemChangeData& data) override;

private:
    void UpdateRegistration();

    bool _open = false;
    bool _isRegistered = false;  // among the open menus of KeyFocus
};

}  // namespace Orvanta
