/*
 * Turns the saved cells of a map into game objects below one "Level" object, and returns the
 * object that marks the start. Tiles, wires and climbing walls all go through Place, which creates
 * the visible tile; the caller then adds the collider. Wires and walls differ from plain ground by
 * their tag.
 */
#include "race/MapGround.h"

#include "collision/Collider.h"
#include "level/format/UserLevelData.h"
#include "objects/GameObject.h"
#include "show/TileVisual.h"
#include "show/Visual.h"

namespace Orvanta {

namespace {

GameObject& Place(GameObject& level, Grid cell, const char* tag, TileShape shape = TileShape::Block) {
    GameObject& tile = GameObject::Create("Tile", &level);
    // Half a cell leads to the centre: cell (3, 2) gives (3.5, 2.5).
    tile.SetPosition({float(cell.X) + 0.5f, float(cell.Y) + 0.5f});
    tile.SetLayer("Ground");
    tile.SetTag(tag);
    TileVisual& visual = tile.Add<TileVisual>();
    visual.SetStyle("MeadowGround");
    visual.SetShape(shape);
    return tile;
}

void PlaceTile(GameObject& level, const TileSave& tile) {
    // Maps call a slope after the side that it starts from, the stage after the side to which it rises.
    const auto slope = [&](TileShape shape, Vector3 size) {
        // The signs of the size follow the shape: x is negative for the Left shapes, y for the
        // eaves.
        Place(level, tile.Grid, "", shape).Add<RampCollider>().SetSize(size);
    };
    switch (tile.TileType) {
        case TileBlockType::RampLeft:
            return slope(TileShape::RampRight, {1, 1});
        case TileBlockType::RampRight:
            return slope(TileShape::RampLeft, {-1, 1});
        case TileBlockType::EaveLeft:
            return slope(TileShape::EaveRight, {1, -1});
        case TileBlockType::EaveRight:
            return slope(TileShape::EaveLeft, {-1, -1});
        // Every other tile type becomes a full block.
        default:
            Place(level, tile.Grid, "").Add<BoxCollider>();
    }
}

}  // namespace

GameObject& BuildMapGround(const UserLevelData& map) {
    GameObject& level = GameObject::Create("Level");
    for (const ChunkSave& chunk : map.ChunkSaves)
        for (const TileSave& tile : chunk.TileSaves) PlaceTile(level, tile);
    for (const WireSave& wire : map.WireSaves) Place(level, wire.Grid, "WireArea").Add<BoxCollider>();
    for (const ClimbSave& wall : map.ClimbSaves) Place(level, wall.Grid, "WallArea").Add<BoxCollider>();

    Visual& background = GameObject::Create("Background", &level).Add<Visual>();
    background.SetAsset("Meadow");
    background.SetBounds({{}, {1000, 1000, 1}});

    // Only the first spawn point counts. Throws std::out_of_range if the map has none.
    const UserSpawnPointSave& first = map.SpawnPointSaves.at(0);
    GameObject& start = GameObject::Create("Start", &level);
    // Unlike a tile, the start is centred only in x: cell (3, 2) gives (3.5, 2).
    start.SetPosition({float(first.Grid.X) + 0.5f, float(first.Grid.Y)});
    start.SetRotation(Quaternion::Look({first.Direction == SpawnPointDirection::Left ? -1.f : 1.f, 0}));
    return start;
}

}  // namespace Orvanta
