#pragma once

#include <array>
#include <string>

#include "objects/Layer.h"

namespace Orvanta {

// Which layers meet: whose colliders stop movers and tell each other of their contacts. Everything meets
// everything unless a file says otherwise. It lists, for some layers, the only ones that they meet:
//
//     { "CheckPoint": ["Player"] }
class CollisionMatrix {
public:
    CollisionMatrix() { _met.fill(LayerMask::All()); }
    static CollisionMatrix Load(const std::string& file);

    LayerMask MetBy(Layer layer) const { return _met[layer.Number()]; }
    void MeetsOnly(Layer layer, LayerMask others);

private:
    std::array<LayerMask, 32> _met;
};

}  // namespace Orvanta
