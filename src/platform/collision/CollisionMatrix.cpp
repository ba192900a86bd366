#include "collision/CollisionMatrix.h"

#include <fstream>
#include <nlohmann/json.hpp>
#include <stdexcept>

namespace Orvanta {

void CollisionMatrix::MeetsOnly(Layer layer, LayerMask others) {
    const LayerMask self(layer);
    for (size_t other = 0; other < _met.size(); ++other)
        if (!(others.Bits >> other & 1)) _met[other].Bits &= ~self.Bits;
    _met[layer.Number()].Bits &= others.Bits;
}

CollisionMatrix CollisionMatrix::Load(const std::string& file) {
    std::ifstream stream(file);
    if (!stream) throw std::runtime_error(file + " can't be opened");
    try {
        CollisionMatrix matrix;
        const auto layers =
            nlohmann::json::parse(stream).get<std::map<std::string, std::vector<std::string>>>();
        for (const auto& [layer, others] : layers) {
            LayerMask met;
            for (const std::string& other : others) met.Bits |= LayerMask(Layer(other)).Bits;
            matrix.MeetsOnly(Layer(layer), met);
        }
        return matrix;
    } catch (const std::exception& error) {
        throw std::runtime_error(
            file + ": expected layers with lists of those they meet, but " + error.what());
    }
}

}  // namespace Orvanta
