#pragma once

#include <vector>

#include "app/GameWindow.h"
#include "events/EventBus.h"

namespace Orvanta {

// The items that are drawn above all others and take touches first; see Widget::Lift. The items themselves
// stay in the layouts of their screens. For each of them, a LiftedPicture.qml on top of the canvas shows what
// the item looks like, at the item's current position.
class LiftedItems final : private Listener<FrameEndedEvent> {
public:
    LiftedItems() { StartListening(); }

    void Lift(QQuickItem& item);
    void UndoLift(const QQuickItem& item);
    std::vector<QQuickItem*> TopmostFirst() const;

private:
    struct Entry {
        QPointer<QQuickItem> item, picture;
    };
    void OnEvent(const FrameEndedEvent& frame) override;
    static void UpdatePicture(const Entry& entry);

    std::vector<Entry> _entries;
};

LiftedItems& Lifts();

}  // namespace Orvanta
