/*
 * Keeps the lifted items in the order of lifting, each with a picture that follows it whenever a
 * frame ends. Touch routing reads the list from the back, so the item lifted last comes first.
 */
#include "screens/items/LiftedItems.h"

#include "app/QmlFiles.h"
#include "core/GameInstance.h"

namespace Orvanta {

namespace {
PerGameInstance<LiftedItems> liftedItems;
}

LiftedItems& Lifts() {
    return *liftedItems;
}

void LiftedItems::Lift(QQuickItem& item) {
    // Lifting an item again moves it to the end of the list, and it never has two pictures.
    UndoLift(item);
    QObject* picture = CreateQmlObject(Window().Engine(), "LiftedPicture",
        {{"parent", QVariant::fromValue(&Window().Canvas())}, {"item", QVariant::fromValue(&item)}});
    _entries.push_back({.item = &item, .picture = qobject_cast<QQuickItem*>(picture)});
    UpdatePicture(_entries.back());
}

void LiftedItems::UndoLift(const QQuickItem& item) {
    std::erase_if(_entries, [&item](const Entry& entry) {
        const bool isDeleted = !entry.item;
        const bool isRemoved = isDeleted || entry.item == &item;
        if (isRemoved) delete entry.picture;
        return isRemoved;
    });
}

std::vector<QQuickItem*> LiftedItems::TopmostFirst() const {
    std::vector<QQuickItem*> items;
    for (auto entry = _entries.rbegin(); entry != _entries.rend(); ++entry)
        if (entry->item) items.push_back(entry->item);
    return items;
}

void LiftedItems::OnEvent(const FrameEndedEvent& /*frame*/) {
    // This must run before the update below, which uses each item without a null check.
    std::erase_if(_entries, [](const Entry& entry) {
        const bool isDeleted = !entry.item;
        if (isDeleted) delete entry.picture;
        return isDeleted;
    });
    for (const Entry& entry : _entries) UpdatePicture(entry);
}

void LiftedItems::UpdatePicture(const Entry& entry) {
    if (!entry.picture) return;
    const QQuickItem& canvas = Window().Canvas();
    const QPointF corner = entry.item->mapToItem(&canvas, {0, 0});
    // The length of this vector is the item's scale on the canvas, even if the item is rotated: a
    // step of (0, 2) gives 2.
    const QPointF onePointRight = entry.item->mapToItem(&canvas, {1, 0}) - corner;
    entry.picture->setPosition(corner);
    entry.picture->setScale(std::hypot(onePointRight.x(), onePointRight.y()));
    entry.picture->setVisible(entry.item->isVisible());
}

}  // namespace Orvanta
