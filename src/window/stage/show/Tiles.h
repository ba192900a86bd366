#pragma once

#include <map>
#include <vector>

#include "stage/StageWorld.h"
#include "view/Camera.h"

namespace Orvanta {

class TileStyle;

// The level's tiles, as one mesh for each style and region of 16 x 16 cells.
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

    void Build();
    const TileStyle* Style(const std::string& name);

    StageWorld& _world;
    int _version = 0;
    std::vector<Region> _regions;
    std::map<std::string, std::unique_ptr<QObject>> _styles;
};

}  // namespace Orvanta
