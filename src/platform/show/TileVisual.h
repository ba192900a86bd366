#pragma once

#include "core/Vector.h"
#include "show/Drawn.h"

namespace Orvanta {

enum class TileShape {
    Block,
    RampLeft,   // the ground rises to the left
    RampRight,  // ... to the right
    EaveLeft,   // the ceiling comes down to the left
    EaveRight,
};

// A piece of ground or wall, one cell large unless its object is scaled, centred on its object. A style gives it
// its colours and its edges. Neighbours of one style grow together, whatever order they came in, so a theme needs
// no corner pieces.
//
// Tiles cost next to nothing as long as they stand still: all of them are drawn as a few meshes, which are made
// anew when one comes, goes or moves. What moves in play wants a Visual.
class TileVisual final : public Drawn<TileVisual> {
public:
    struct Tile {
        Vector3 Center;
        Vector2 Size;
        TileShape Shape;
    };

    const std::string& Style() const { return _style; }  // "MeadowGround" is described by MeadowGround.qml
    void SetStyle(std::string style);
    void SetShape(TileShape shape);

    // Takes over the tiles of another one of its style, where they are now. That one can then go.
    void Merge(const TileVisual& other);

    std::vector<Tile> Tiles() const;  // in the world
    // Another one whenever any tile of the peer has come, gone or moved.
    static int Version() { return *_version; }

private:
    void OnCreated() override { WatchPose(); }
    void OnEnabled() override;
    void OnDisabled() override;
    void OnPoseChanged() override;

    static inline PerGame<int> _version;

    std::string _style;
    TileShape _shape = TileShape::Block;
    bool _single = true;  // until it takes over others: then it is only those
    std::vector<Tile> _merged;

    TEMPLATE_FIELDS(_style, _shape)
};

}  // namespace Orvanta
