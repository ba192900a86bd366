#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "store/Moment.h"

namespace Orvanta::Backend {

// Counts events within a sliding time window, in total and per key, for rate limits. Kept in memory only.
class RecentEvents {
public:
    void Add(const std::string& key, Moment now) { _events.push_back({.Time = now, .Key = key}); }

    // Returns the number of events within the period before now. Deletes all older events.
    int CountWithin(Moment::duration period, Moment now) {
        for (Event& event : _events)
            event.Time = std::min(event.Time, now);  // the system clock may have been set back
        const Moment begin = now - period;
        std::erase_if(_events, [begin](const Event& event) { return event.Time <= begin; });
        return int(_events.size());
    }
    // Returns the number of events with this key within the period before now. Deletes all older events.
    int CountWithin(Moment::duration period, Moment now, const std::string& key) {
        CountWithin(period, now);
        return int(std::ranges::count(_events, key, &Event::Key));
    }

private:
    struct Event {
        Moment Time;
        std::string Key;
    };
    std::vector<Event> _events;
};

}  // namespace Orvanta::Backend
