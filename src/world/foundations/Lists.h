#pragma once

#include <algorithm>
#include <ranges>
#include <unordered_set>
#include <vector>

// Range algorithms that the standard library lacks in C++20. For everything else, use the standard ones:
//
//     auto alive = players | std::views::filter(&Player::IsAlive);
//     const bool ready = std::ranges::all_of(players, &Player::IsReady);

namespace Orvanta {

// Copies the elements of a range into a vector: ToList(alive | std::views::transform(&Player::Name))
template <std::ranges::input_range Source>
auto ToList(Source&& source) {
    std::vector<std::ranges::range_value_t<Source>> list;
    for (auto&& element : source) list.push_back(std::forward<decltype(element)>(element));
    return list;
}

// Returns each value once, in the order of its first appearance.
template <std::ranges::input_range Source>
auto Distinct(Source&& source) {
    std::unordered_set<std::ranges::range_value_t<Source>> seenValues;
    std::vector<std::ranges::range_value_t<Source>> list;
    for (const auto& value : source) {
        const bool isNew = seenValues.insert(value).second;
        if (isNew) list.push_back(value);
    }
    return list;
}

}  // namespace Orvanta
