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
    struct OfStyle {
        std::unique_ptr<QObject> style;
        TileMesher::Shapes shapes;
        std::unordered_map<Vector2Int, Region> regions;
    };

    void Update();
    void Rebuild(OfStyle& tiles, TileMesher::Shapes shapes);
    Region MakeRegion(Vector2Int place, Mesh& mesh);

    StageWorld& _world;
    int _version = 0;
    std::map<std::string, OfStyle> _styles;
};

}  // namespace Orvanta
