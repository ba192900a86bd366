#pragma once

#include <vector>

#include "core/Random.h"

namespace Orvanta::Backend {

// Returns a random row. Its probability is proportional to its Weight. The list must not be empty.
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
