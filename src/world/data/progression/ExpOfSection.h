#pragma once

#include <algorithm>

namespace Orvanta {

// Returns the experience that a player needs to get from one level to the next, but at least 0. If a level is
// null, because the table lacks it, its RequiredExp counts as 0.
template <class Level>
float ExpOfSection(const Level* level, const Level* nextLevel) {
    const int start = level ? level->RequiredExp : 0;
    const int end = nextLevel ? nextLevel->RequiredExp : 0;
    return float(std::max(end - start, 0));
}

}  // namespace Orvanta
