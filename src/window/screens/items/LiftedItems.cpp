#include "screens/items/LiftedItems.h"

#include "app/QmlFiles.h"
#include "core/GameInstance.h"

namespace Orvanta {

namespace {
const PerGame<LiftedItems> lifts;
}

LiftedItems& Lifts() {
    return *lifts;
}

void LiftedItems::Lift(QQuickItem& item) {
    Lower(item);
    QQmlComponent file(
        &Window().Engine(), QUrl::fromLocalFile(QString::fromStdString(FindQmlFile("LiftedPicture"))));
    QObject* picture = file.createWithInitialProperties(
        {{"parent", QVariant::fromValue(&Window().Canvas())}, {"item", QVariant::fromValue(&item)}});
    _entries.push_back({&item, qobject_cast<QQuickItem*>(picture)});
    Follow(_entries.back());
}

void LiftedItems::Lower(const QQuickItem& item) {
    std::erase_if(_entries, [&item](const Entry& entry) {
        if (entry.item && entry.item != &item) return false;
        delete entry.picture;
        return true;
    });
}

std::vector<QQuickItem*> LiftedItems::TopmostFirst() const {
    std::vector<QQuickItem*> items;
    for (auto entry = _entries.rbegin(); entry != _entries.rend(); ++entry)
        if (entry->item) items.push_back(entry->item);
    return items;
}

void LiftedItems::OnEvent(const FrameEndedEvent& /*frame*/) {
    std::erase_if(_entries, [](const Entry& entry) {
        if (!entry.item) delete entry.picture;
        return !entry.item;
    });
    for (const Entry& entry : _entries) Follow(entry);
}

void LiftedItems::Follow(const Entry& entry) {
    if (!entry.picture) return;
    const QQuickItem& canvas = Window().Canvas();
    const QPointF corner = entry.item->mapToItem(&canvas, {0, 0});
    const QPointF right = entry.item->mapToItem(&canvas, {1, 0});
    entry.picture->setPosition(corner);
    entry.picture->setScale(std::hypot(right.x() - corner.x(), right.y() - corner.y()));
    entry.picture->setVisible(entry.item->isVisible());
}

}  // namespace Orvanta
