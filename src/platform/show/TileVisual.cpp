/*
 * Supplies tiles in world space. Changes to them raise one counter that all tiles of a game
 * instance share, so a reader only has to compare Version.
 */
#include "show/TileVisual.h"

#include "objects/GameObject.h"

namespace Orvanta {

REGISTER_COMPONENT(TileVisual)

void TileVisual::SetStyle(std::string style) {
    _style = std::move(style);
    ++*_version;
}

void TileVisual::SetShape(TileShape shape) {
    _shape = shape;
    ++*_version;
}

void TileVisual::Merge(const TileVisual& other) {
    if (_style.empty()) _style = other._style;
    _isMerged = true;
    const std::vector<Tile> tiles = other.Tiles();
    _mergedTiles.insert(_mergedTiles.end(), tiles.begin(), tiles.end());
    ++*_version;
}

std::vector<TileVisual::Tile> TileVisual::Tiles() const {
    if (_isMerged) return _mergedTiles;
    const Vector3 scale = Object().Scale();
    // Mirrored objects have a negative scale, but a size must be positive: -2 by 1 becomes 2 by 1.
    return {{Object().Position(), {std::abs(scale.x), std::abs(scale.y)}, _shape}};
}

void TileVisual::OnEnabled() {
    Drawn::OnEnabled();
    ++*_version;
}
void TileVisual::OnDisabled() {
    Drawn::OnDisabled();
    ++*_version;
}
void TileVisual::OnPoseChanged() {
    // Merged tiles stay where they were copied, and an inactive visual raises the counter in
    // OnEnabled anyway.
    if (!_isMerged && Active()) ++*_version;
}

}  // namespace Orvanta
