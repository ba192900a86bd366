#pragma once

#include "core/Vector.h"
#include "show/Drawn.h"

namespace Orvanta {

enum class TileShape {
    Block,
    RampLeft,   // ground that rises to the left
    RampRight,  // ground that rises to the right
    EaveLeft,   // a ceiling that comes down to the left
    EaveRight,  // a ceiling that comes down to the right
};

// A piece of ground or wall, centred on its object. It is one cell large unless the object is scaled. Its
// style defines its colours and edges. Neighbouring tiles of one style are drawn as one surface, so a theme
// needs no corner tiles.
//
// Tiles that don't move are cheap, because many of them share a mesh. The whole mesh is rebuilt when one of
// its tiles appears, disappears or moves, so use a Visual for objects that move during a match.
class TileVisual final : public Drawn<TileVisual> {
public:
    struct Tile {
        Vector3 Center;
        Vector2 Size;
        TileShape Shape;
    };

    const std::string& Style() const { return _style; }  // "MeadowGround" is the style in MeadowGround.qml
    void SetStyle(std::string style);
    void SetShape(TileShape shape);

    // Adds copies of the tiles of another visual of the same style, at their current positions, so that the
    // other visual can be destroyed. The first call removes this visual's own tile: from then on, it draws
    // only copied tiles, which don't move with its object.
    void Merge(const TileVisual& other);

    std::vector<Tile> Tiles() const;  // in the world
    // A number that changes whenever a tile of the current game instance appears, disappears, moves or
    // changes its look.
    static int Version() { return *_version; }

private:
    void OnCreated() override { WatchPose(); }
    void OnEnabled() override;
    void OnDisabled() override;
    void OnPoseChanged() override;

    static inline PerGameInstance<int> _version;

    std::string _style;
    TileShape _shape = TileShape::Block;
    bool _isMerged = false;  // after Merge, the visual consists of _mergedTiles only
    std::vector<Tile> _mergedTiles;

    TEMPLATE_FIELDS(_style, _shape)
};

}  // namespace Orvanta
