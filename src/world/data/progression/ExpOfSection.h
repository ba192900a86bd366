#pragma once

#include <algorithm>

namespace Orvanta {

// Returns the experience between two levels, but at least 0. If a level is null, because the table lacks it,
// its RequiredExp counts as 0.
template <class Level>
float ExpOfSection(const Level* level, const Level* next) {
    return float(std::max((next ? next->RequiredExp : 0) - (level ? level->RequiredExp : 0), 0));
}

}  // namespace Orvanta
