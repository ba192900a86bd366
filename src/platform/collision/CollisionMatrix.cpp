/*
 * Starts from a matrix in which all layers meet, and clears the pairs that a JSON file lists.
 */
#include "collision/CollisionMatrix.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "core/Json.h"

namespace Orvanta {

void CollisionMatrix::KeepApart(Layer a, Layer b) {
    _met[a.Number()].Bits &= ~LayerMask(b).Bits;
    // Clear the pair in both rows, so that MetBy agrees whichever of the two layers is asked, and
    // the file needs each pair only once.
    _met[b.Number()].Bits &= ~LayerMask(a).Bits;
}

CollisionMatrix CollisionMatrix::Load(const std::string& file) {
    CollisionMatrix matrix;
    const Json layers = ReadJsonFile(file);
    for (const auto& [layer, others] : layers.items()) {
        if (!others.is_array() ||
            !std::all_of(others.begin(), others.end(), [](auto& o) { return o.is_string(); }))
            throw std::runtime_error(
                file + ": " + layer + " needs a list of the layers that it doesn't meet");
        for (const Json& other : others) matrix.KeepApart(Layer(layer), Layer(other.get<std::string>()));
    }
    return matrix;
}

}  // namespace Orvanta
