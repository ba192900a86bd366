#pragma once

#include <vector>

#include "core/Random.h"

namespace Orvanta::Backend {

// One of these rows of a table; the heavier it is, the more often. There has to be one.
template <class Row>
const Row* DrawByWeight(const std::vector<const Row*>& rows) {
    int weights = 0;
    for (const Row* row : rows) weights += row->Weight;
    int drawn = Random().Int(0, weights);
    for (const Row* row : rows) {
        drawn -= row->Weight;
        if (drawn < 0) return row;
    }
    return rows.back();
}

}  // namespace Orvanta::Backend
