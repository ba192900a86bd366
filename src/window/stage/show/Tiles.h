#pragma once

#include <map>
#include <unordered_map>

#include "stage/StageWorld.h"
#include "stage/tiles/TileMesher.h"
#include "view/Camera.h"

namespace Orvanta {

// Draws the level's tiles. All tiles of one style in a region of 16 x 16 cells are one mesh.
class Tiles {
public:
    explicit Tiles(StageWorld& world);
    ~Tiles();

    void Show(const Camera& camera);

private:
    struct Region {
        Bounds bounds;
        std::unique_ptr<QQuick3DGeometry> mesh;
        std::unique_ptr<QObject> body;
    };
    struct StyledTiles {                 // all tiles of one style
        std::unique_ptr<QObject> style;  // a TileStyle; null if its file is missing or invalid
        TileMesher::Shapes shapes;
        // The key is the region's position, counted in regions: the region (1, 0) starts 16 cells to the
        // right of (0, 0).
        std::unordered_map<Vector2Int, Region> regions;
    };

    void Update();
    void Rebuild(StyledTiles& tiles, TileMesher::Shapes shapes);
    Region CreateRegion(Vector2Int position, Mesh& mesh);

    StageWorld& _world;
    int _version = 0;  // TileVisual::Version at the last update
    std::map<std::string, StyledTiles> _tilesByStyle;
};

}  // namespace Orvanta
