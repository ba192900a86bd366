/*
 * Registers a menu with KeyFocus while it is both set open and visible, and withdraws it once
 * either ends or the menu is destroyed.
 */
#include "screens/items/MenuArea.h"

#include <QtCore/QMetaMethod>

#include "screens/items/KeyFocus.h"

namespace Orvanta {

MenuArea::~MenuArea() {
    if (_isRegistered) Focus().Close(*this);
}

void MenuArea::SetOpen(bool open) {
    _open = open;
    UpdateRegistration();
}

bool MenuArea::IsPart() const {
    return isSignalConnected(QMetaMethod::fromSignal(&MenuArea::closeRequested));
}

void MenuArea::itemChange(ItemChange change, const ItemChangeData& data) {
    if (change == ItemVisibleHasChanged) UpdateRegistration();
    QQuickItem::itemChange(change, data);
}

void MenuArea::UpdateRegistration() {
    const bool isOpen = _open && isVisible();
    // KeyFocus is only told about changes, so opening a hidden menu has no effect until it is
    // shown.
    if (_isRegistered == isOpen) return;
    _isRegistered = isOpen;
    if (isOpen)
        Focus().Open(*this);
    else
        Focus().Close(*this);
}

}  // namespace Orvanta
