#include "screens/items/MenuArea.h"

#include <QtCore/QMetaMethod>

#include "screens/items/KeyFocus.h"

namespace Orvanta {

MenuArea::~MenuArea() {
    if (_told) Focus().Close(*this);
}

void MenuArea::SetOpen(bool open) {
    _open = open;
    Tell();
}

bool MenuArea::IsPart() const {
    return isSignalConnected(QMetaMethod::fromSignal(&MenuArea::back));
}

void MenuArea::itemChange(ItemChange change, const ItemChangeData& data) {
    if (change == ItemVisibleHasChanged) Tell();
    QQuickItem::itemChange(change, data);
}

void MenuArea::Tell() {
    const bool open = _open && isVisible();
    if (std::exchange(_told, open) == open) return;
    open ? Focus().Open(*this) : Focus().Close(*this);
}

}  // namespace Orvanta
