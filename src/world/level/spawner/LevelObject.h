#pragma once

#include "core/Vector.h"
#include "objects/Component.h"

// Components that say how many cells a piece of a level covers. LevelSpawner places the piece in the middle
// of these cells.

namespace Orvanta {

class LevelObject : public Component {
public:
    Vector2Int Size() const { return _size; }
    void SetSize(Vector2Int size) { _size = size; }

private:
    Vector2Int _size{1, 1};
    TEMPLATE_FIELDS(_size)
};

class TileBlock final : public LevelObject {};
class WireArea final : public LevelObject {};
class JumpArea final : public LevelObject {};  // a climbable wall

class Decoration final : public Component {
public:
    Vector2Int Size() const { return _size; }

private:
    Vector2Int _size{1, 1};
    TEMPLATE_FIELDS(_size)
};

}  // namespace Orvanta
