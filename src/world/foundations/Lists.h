#pragma once

#include <algorithm>
#include <ranges>
#include <unordered_set>
#include <vector>

// What the standard's own algorithms and views don't offer yet. For the rest use those:
//
//     auto alive = players | std::views::filter(&Player::IsAlive);
//     const bool ready = std::ranges::all_of(players, &Player::IsReady);

namespace Orvanta {

// A list of what a view shows: ToList(alive | std::views::transform(&Player::Name))
template <std::ranges::input_range Source>
auto ToList(Source&& source) {
    std::vector<std::ranges::range_value_t<Source>> list;
    for (auto&& each : source) list.push_back(std::forward<decltype(each)>(each));
    return list;
}

// Each value once, where it first appears.
template <std::ranges::input_range Source>
auto Distinct(Source&& source) {
    std::unordered_set<std::ranges::range_value_t<Source>> known;
    std::vector<std::ranges::range_value_t<Source>> list;
    for (const auto& each : source)
        if (known.insert(each).second) list.push_back(each);
    return list;
}

}  // namespace Orvanta
