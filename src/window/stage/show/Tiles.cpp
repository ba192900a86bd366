#include "stage/show/Tiles.h"

#include <QtQuick3D/QQuick3DGeometry>

#include "show/TileVisual.h"
#include "stage/tiles/TileMesher.h"
#include "stage/tiles/TileStyle.h"

namespace Orvanta {

namespace {

constexpr int RegionSize = TileMesher::RegionSize;

Vector2Int RegionOf(Vector2Int cell) {
    const auto down = [](int at) { return at >= 0 ? at / RegionSize : (at + 1) / RegionSize - 1; };
    return {down(cell.x), down(cell.y)};
}

}  // namespace

Tiles::Tiles(StageWorld& world) : _world(world) {}
Tiles::~Tiles() = default;

void Tiles::Show(const Camera& camera) {
    if (_version != TileVisual::Version()) Build();
    for (const Region& region : _regions) region.body->setProperty("visible", camera.Sees(region.bounds));
}

void Tiles::Build() {
    _version = TileVisual::Version();
    _regions.clear();

    std::map<std::string, TileMesher::Shapes> byStyle;
    for (const TileVisual* visual : TileVisual::All())
        for (const TileVisual::Tile& tile : visual->Tiles())
            for (int x = 0; x < std::lround(tile.Size.x); ++x)
                for (int y = 0; y < std::lround(tile.Size.y); ++y) {
                    const Vector3 corner = tile.Center - Vector3(tile.Size * 0.5f);
                    byStyle[visual->Style()]
                           [{int(std::lround(corner.x)) + x, int(std::lround(corner.y)) + y}] = tile.Shape;
                }

    for (const auto& [name, shapes] : byStyle) {
        const TileStyle* style = Style(name);
        if (!style) continue;
        const TileMesher mesher(shapes, *style);
        std::unordered_map<Vector2Int, Mesh> meshes;
        for (const auto& [cell, shape] : shapes) mesher.Add(meshes[RegionOf(cell)], cell);
        for (auto& [region, mesh] : meshes) {
            mesh.DropBacks();
            const Vector3 low{float(region.x * RegionSize) - 1, float(region.y * RegionSize) - 1, -2};
            const Vector3 high = low + Vector3{RegionSize + 2, RegionSize + 2, 4};
            Region& made = _regions.emplace_back(
                Region{Bounds::Between(low, high), std::make_unique<QQuick3DGeometry>(), nullptr});
            mesh.Fill(*made.mesh);
            made.body = _world.AddBody("ToyBody", *made.mesh);
            made.body->setObjectName("Tiles");
        }
    }
}

const TileStyle* Tiles::Style(const std::string& name) {
    const auto [known, isNew] = _styles.try_emplace(name);
    if (isNew) known->second = _world.MakeModel(name);
    return qobject_cast<const TileStyle*>(known->second.get());
}

}  // namespace Orvanta
