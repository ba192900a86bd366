#include "stage/show/Tiles.h"

#include <QtQuick3D/QQuick3DGeometry>

#include "show/TileVisual.h"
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
    if (_version != TileVisual::Version()) Update();
    for (auto& [name, tiles] : _styles)
        for (auto& [place, region] : tiles.regions)
            region.body->setProperty("visible", camera.Sees(region.bounds));
}

void Tiles::Update() {
    _version = TileVisual::Version();
    std::map<std::string, TileMesher::Shapes> byStyle;
    for (const auto& [name, tiles] : _styles) byStyle[name];  // a style may have lost its last tile
    for (const TileVisual* visual : TileVisual::All())
        for (const TileVisual::Tile& tile : visual->Tiles())
            for (int x = 0; x < std::lround(tile.Size.x); ++x)
                for (int y = 0; y < std::lround(tile.Size.y); ++y) {
                    const Vector3 corner = tile.Center - Vector3(tile.Size * 0.5f);
                    byStyle[visual->Style()]
                           [{int(std::lround(corner.x)) + x, int(std::lround(corner.y)) + y}] = tile.Shape;
                }
    for (auto& [name, shapes] : byStyle) {
        const auto [known, isNew] = _styles.try_emplace(name);
        if (isNew) known->second.style = _world.MakeModel(name);
        Rebuild(known->second, std::move(shapes));
    }
}

// Rebuilds only the regions in which tiles have changed, so that it is fast enough for drawing ground in the
// level editor.
void Tiles::Rebuild(OfStyle& tiles, TileMesher::Shapes shapes) {
    const TileStyle* style = qobject_cast<const TileStyle*>(tiles.style.get());
    if (!style) return;
    std::unordered_map<Vector2Int, Mesh> meshes;
    const auto compare = [&meshes](const TileMesher::Shapes& some, const TileMesher::Shapes& others) {
        for (const auto& [cell, shape] : some) {
            const auto other = others.find(cell);
            if (other != others.end() && other->second == shape) continue;
            for (const int x : {cell.x - 1, cell.x + 1})
                for (const int y : {cell.y - TileMesher::Reach, cell.y + 1}) meshes[RegionOf({x, y})];
        }
    };
    compare(tiles.shapes, shapes);
    compare(shapes, tiles.shapes);
    tiles.shapes = std::move(shapes);

    const TileMesher mesher(tiles.shapes, *style);
    for (const auto& [cell, shape] : tiles.shapes)
        if (const auto changed = meshes.find(RegionOf(cell)); changed != meshes.end())
            mesher.Add(changed->second, cell);
    for (auto& [place, mesh] : meshes) {
        tiles.regions.erase(place);
        if (mesh.VertexCount() > 0) tiles.regions.emplace(place, MakeRegion(place, mesh));
    }
}

Tiles::Region Tiles::MakeRegion(Vector2Int place, Mesh& mesh) {
    mesh.DropBacks();
    const Vector3 low{float(place.x * RegionSize) - 1, float(place.y * RegionSize) - 1, -2};
    const Vector3 high = low + Vector3{RegionSize + 2, RegionSize + 2, 4};
    Region made{Bounds::Between(low, high), std::make_unique<QQuick3DGeometry>(), nullptr};
    mesh.Fill(*made.mesh);
    made.body = _world.AddBody("ToyBody", *made.mesh);
    made.body->setObjectName("Tiles");
    return made;
}

}  // namespace Orvanta
