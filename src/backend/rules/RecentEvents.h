#pragma once

#include <algorithm>
#include <string>
#include <utility>
#include <vector>

#include "store/Moment.h"

namespace Orvanta::Backend {

// Counts events within a sliding time window, in total and per key, for rate limits. Kept in memory only.
class RecentEvents {
public:
    void Add(const std::string& key, Moment now) { _events.emplace_back(now, key); }

    // Returns the number of events within `span` before now. Deletes all older events.
    int CountWithin(Moment::duration span, Moment now) {
        for (auto& one : _events)
            one.first = std::min(one.first, now);  // the system clock may have been set back
        std::erase_if(_events, [begin = now - span](const auto& one) { return one.first <= begin; });
        return int(_events.size());
    }
    int CountWithin(Moment::duration span, Moment now, const std::string& key) {
        CountWithin(span, now);
        return int(std::ranges::count(_events, key, &std::pair<Moment, std::string>::second));
    }

private:
    std::vector<std::pair<Moment, std::string>> _events;
};

}  // namespace Orvanta::Backend
