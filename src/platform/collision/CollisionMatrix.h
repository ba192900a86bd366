#pragma once

#include <array>
#include <string>

#include "objects/Layer.h"

namespace Orvanta {

// Which layers meet: whose colliders stop movers and tell each other of their contacts. Everything meets
// everything but what a file lists, each pair once:
//
//     { "CheckPoint": ["Ground", "CheckPoint"] }
class CollisionMatrix {
public:
    CollisionMatrix() { _met.fill(LayerMask::All()); }
    static CollisionMatrix Load(const std::string& file);

    LayerMask MetBy(Layer layer) const { return _met[layer.Number()]; }
    void KeepApart(Layer a, Layer b);

private:
    std::array<LayerMask, 32> _met;
};

}  // namespace Orvanta
