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
    int CountSince(Moment begin) {
        std::erase_if(_all, [begin](const auto& one) { return one.first <= begin; });
        return int(_all.size());
    }
    int CountSince(Moment begin, const std::string& whose) {
        CountSince(begin);
        return int(std::ranges::count(_all, whose, &std::pair<Moment, std::string>::second));
    }

private:
    std::vector<std::pair<Moment, std::string>> _all;
};

}  // namespace Orvanta::Backend
