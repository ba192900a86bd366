#pragma once

#include <algorithm>
#include <string>
#include <utility>
#include <vector>

#include "store/Moment.h"

namespace Orvanta::Backend {

// What has happened of late, and to whom. It is forgotten when the backend ends.
class Lately {
public:
    void Add(const std::string& whose, Moment now) { _all.emplace_back(now, whose); }

    // Forgets all before.
    int CountWithin(Moment::duration span, Moment now) {
        for (auto& one : _all)
            one.first = std::min(one.first, now);  // the machine's clock may have been set back
        std::erase_if(_all, [begin = now - span](const auto& one) { return one.first <= begin; });
        return int(_all.size());
    }
    int CountWithin(Moment::duration span, Moment now, const std::string& whose) {
        CountWithin(span, now);
        return int(std::ranges::count(_all, whose, &std::pair<Moment, std::string>::second));
    }

private:
    std::vector<std::pair<Moment, std::string>> _all;
};

}  // namespace Orvanta::Backend
