#pragma once

#include <QtQuick/QQuickItem>

namespace Orvanta {

// Lets keys and gamepad reach what is in the item around it, while it is open.
class MenuArea : public QQuickItem {
    Q_OBJECT
    Q_PROPERTY(bool open MEMBER _open WRITE SetOpen)
    Q_PROPERTY(double pause MEMBER Pause)
public:
    using QQuickItem::QQuickItem;
    ~MenuArea() override;

    void SetOpen(bool open);

    double Pause = 0;  // seconds after it has opened in which presses aren't meant for it

protected:
    void itemChange(ItemChange change, const ItemChangeData& data) override;

private:
    void Tell();

    bool _open = false;
    bool _told = false;
};

}  // namespace Orvanta
