#include "stage/show/Tiles.h"

#include "show/TileVisual.h"
#include "stage/mesh/MeshGeometry.h"
#include "stage/tiles/TileStyle.h"

namespace Orvanta {

namespace {

constexpr int RegionSize = TileMesher::RegionSize;

Vector2Int RegionOf(Vector2Int cell) {
    const auto divideRoundingDown = [](int number) {
        return number >= 0 ? number / RegionSize : (number + 1) / RegionSize - 1;
    };
    return {divideRoundingDown(cell.x), divideRoundingDown(cell.y)};
}

// Sets the shape of each cell that the tile covers.
void AddCells(const TileVisual::Tile& tile, TileMesher::Shapes& shapes) {
    const Vector3 corner = tile.Center - Vector3(tile.Size * 0.5f);
    const int left = int(std::lround(corner.x)), bottom = int(std::lround(corner.y));
    for (int x = 0; x < std::lround(tile.Size.x); ++x)
        for (int y = 0; y < std::lround(tile.Size.y); ++y) shapes[{left + x, bottom + y}] = tile.Shape;
}

// Finds the cells of `shapes` that are missing or different in `otherShapes`. For each region whose look
// depends on such a cell, adds an empty mesh, which Rebuild then fills.
void AddMeshesOfChangedRegions(const TileMesher::Shapes& shapes, const TileMesher::Shapes& otherShapes,
    std::unordered_map<Vector2Int, Mesh>& meshes) {
    for (const auto& [cell, shape] : shapes) {
        const auto other = otherShapes.find(cell);
        const bool isSame = other != otherShapes.end() && other->second == shape;
        if (isSame) continue;
        // A tile affects the look of its own cell, of the cells next to it and of those up to Reach below it.
        // This area is smaller than a region. So it lies in at most four regions, and each of them contains
        // at least one corner of the area.
        const int left = cell.x - 1, right = cell.x + 1, bottom = cell.y - TileMesher::Reach,
                  top = cell.y + 1;
        const Vector2Int cornersOfAffectedArea[] = {
            {left, bottom}, {right, bottom}, {left, top}, {right, top}};
        for (const Vector2Int corner : cornersOfAffectedArea) meshes.try_emplace(RegionOf(corner));
    }
}

}  // namespace

Tiles::Tiles(StageWorld& world) : _world(world) {}
Tiles::~Tiles() = default;

void Tiles::Show(const Camera& camera) {
    if (_version != TileVisual::Version()) Update();
    for (auto& [styleName, tiles] : _tilesByStyle)
        for (auto& [position, region] : tiles.regions)
            region.body->setProperty("visible", camera.Sees(region.bounds));
}

void Tiles::Update() {
    _version = TileVisual::Version();
    std::map<std::string, TileMesher::Shapes> shapesByStyle;
    // A style that has no tiles any more must be updated too, so that its last tiles disappear.
    for (const auto& [styleName, tiles] : _tilesByStyle) shapesByStyle.try_emplace(styleName);
    for (const TileVisual* visual : TileVisual::All())
        for (const TileVisual::Tile& tile : visual->Tiles()) AddCells(tile, shapesByStyle[visual->Style()]);
    for (auto& [styleName, shapes] : shapesByStyle) {
        const auto [entry, isNewStyle] = _tilesByStyle.try_emplace(styleName);
        StyledTiles& tiles = entry->second;
        if (isNewStyle) tiles.style = _world.MakeTileStyle(styleName);
        Rebuild(tiles, std::move(shapes));
    }
}

// Only rebuilds regions whose look depends on a changed tile. So drawing ground in the level editor doesn't
// slow down the game.
void Tiles::Rebuild(StyledTiles& tiles, TileMesher::Shapes shapes) {
    const TileStyle* style = qobject_cast<const TileStyle*>(tiles.style.get());
    if (!style) return;
    std::unordered_map<Vector2Int, Mesh> newMeshes;
    AddMeshesOfChangedRegions(tiles.shapes, shapes, newMeshes);  // finds removed and changed tiles
    AddMeshesOfChangedRegions(shapes, tiles.shapes, newMeshes);  // finds new and changed tiles
    tiles.shapes = std::move(shapes);

    const TileMesher mesher(tiles.shapes, *style);
    for (const auto& [cell, shape] : tiles.shapes) {
        const auto mesh = newMeshes.find(RegionOf(cell));
        if (mesh != newMeshes.end()) mesher.Add(mesh->second, cell);
    }
    for (auto& [position, mesh] : newMeshes) {
        tiles.regions.erase(position);
        if (mesh.VertexCount() > 0) tiles.regions.emplace(position, CreateRegion(position, mesh));
    }
}

Tiles::Region Tiles::CreateRegion(Vector2Int position, Mesh& mesh) {
    mesh.RemoveBackFaces();
    // The cover of the tiles sticks out beyond their cells, so the bounds of the region need a margin.
    constexpr float margin = 1, halfDepth = 2;  // in cells
    const Vector3 low{
        float(position.x * RegionSize) - margin, float(position.y * RegionSize) - margin, -halfDepth};
    const Vector3 size{RegionSize + 2 * margin, RegionSize + 2 * margin, 2 * halfDepth};
    Region region{.bounds = Bounds::Between(low, low + size),
        .mesh = std::make_unique<MeshGeometry>(),
        .body = nullptr};
    mesh.CopyTo(*region.mesh);
    region.body = _world.AddMesh("ToyBody", *region.mesh);
    region.body->setObjectName("Tiles");  // for tests
    return region;
}

}  // namespace Orvanta
