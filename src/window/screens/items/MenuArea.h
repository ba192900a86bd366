#pragma once

#include <QtQuick/QQuickItem>

namespace Orvanta {

// Lets keys and gamepad reach what is in the item around it, while it is open. One that `back` closes is part of another menu,
// as an open list of choices is: until it closes, keys stay in it.
class MenuArea : public QQuickItem {
    Q_OBJECT
    Q_PROPERTY(bool open MEMBER _open WRITE SetOpen)
    Q_PROPERTY(double pause MEMBER Pause)
    Q_PROPERTY(bool aside MEMBER Aside)
public:
    using QQuickItem::QQuickItem;
    ~MenuArea() override;

    void SetOpen(bool open);

    double Pause = 0;    // seconds after it has opened in which presses aren't meant for it
    bool Aside = false;  // keys don't begin here, but come from the menus beside it

    bool IsPart() const;
    bool Holds(const QQuickItem& item) const { return parentItem() && parentItem()->isAncestorOf(&item); }

Q_SIGNALS:
    void back();

protected:
    void itemChange(ItemChange change, const ItemChangeData& data) override;

private:
    void Tell();

    bool _open = false;
    bool _told = false;
};

}  // namespace Orvanta
