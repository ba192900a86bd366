#pragma once

#include <vector>

#include "app/GameWindow.h"
#include "events/EventBus.h"

namespace Orvanta {

// Items that are drawn above all others, and asked first for touches. They stay where they are in their screen and
// its layout; only their picture moves up, and follows them.
class LiftedItems final : private Listener<FrameEndedEvent> {
public:
    LiftedItems() { StartListening(); }

    void Lift(QQuickItem& item);
    void Lower(const QQuickItem& item);
    std::vector<QQuickItem*> TopmostFirst() const;

private:
    struct Entry {
        QPointer<QQuickItem> item, picture;
    };
    void OnEvent(const FrameEndedEvent& frame) override;
    static void Follow(const Entry& entry);

    std::vector<Entry> _entries;
};

LiftedItems& Lifts();

}  // namespace Orvanta
