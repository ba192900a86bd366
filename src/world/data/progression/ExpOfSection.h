#pragma once

#include <algorithm>

namespace Orvanta {

// What lies between two levels of a track. A level that isn't there counts 0.
template <class Level>
float ExpOfSection(const Level* level, const Level* next) {
    return float(std::max((next ? next->RequiredExp : 0) - (level ? level->RequiredExp : 0), 0));
}

}  // namespace Orvanta
