/*
 * Converts maps between the content of a map file and the form that the editor changes, in both
 * directions. Loading places ground, decorations and objects cell by cell, then attaches the rail
 * rides to objects that are already there, and finally reads the setup. Saving rebuilds the
 * separate lists of the file from the map and subtracts a chosen center from the cells. Loading
 * rejects two things of one kind on a cell, but doesn't check the theme, the mode or the styles,
 * for which there is a separate check on the finished map.
 */
#include "level/editor/EditedMapFile.h"

#include <algorithm>

#include "core/Text.h"
#include "data/maps/ThemeData.h"
#include "level/editor/ObjectPlacement.h"
#include "level/format/MapFormat.h"

namespace Orvanta {

namespace {

// ------------------------------------------------------------------------------------------- reading

template <class T>
void AddToCell(EditedMap& map, Vector2Int cell, T value) {
    // Each type T has its own layer, so ground, a decoration and an object can share a cell, but
    // two values of one type can't. Without this check, the later value would replace the earlier
    // one without notice.
    if (map.Find<T>(cell))
        throw MalformedMap(Format("two things stand on the cell ({0}, {1})", cell.x, cell.y));
    map.Set<T>(cell, std::move(value));
}

TileType TileTypeOf(TileBlockType type) {
    switch (type) {
        case TileBlockType::Block:
            return TileType::Block;
        case TileBlockType::RampLeft:
        case TileBlockType::RampRight:
            return TileType::Ramp;
        case TileBlockType::EaveLeft:
        case TileBlockType::EaveRight:
            return TileType::Eave;
        default:
            throw MalformedMap(Format("there is no tile of type {0}", int(type)));
    }
}

// All three lists end up in the one Terrain layer, so a wire on the cell of a tile counts as a
// duplicate and throws. The position of a chunk isn't needed, because each tile has its full cell.
void AddTerrain(EditedMap& map, const UserLevelData& from) {
    for (const ChunkSave& chunk : from.ChunkSaves)
        for (const TileSave& tile : chunk.TileSaves) {
            const TileBlockType blockType = tile.TileType;
            AddToCell(map, tile.Grid,
                Terrain{.TileType = TileTypeOf(blockType), .BlockType = blockType, .StyleID = tile.ID});
        }
    for (const WireSave& wire : from.WireSaves)
        AddToCell(map, wire.Grid, Terrain{.TileType = TileType::Wire, .StyleID = wire.ID});
    for (const ClimbSave& climb : from.ClimbSaves)
        AddToCell(map, climb.Grid,
            Terrain{.TileType = TileType::Climb, .Direction = climb.Direction, .StyleID = climb.ID});
}

template <class Save>
void AddObject(EditedMap& map, const Save& save) {
    AddToCell(map, save.Grid, PlacedObject{.Save = save});
}
// Several bot triggers on one cell become one object.
void AddObject(EditedMap& map, const UserBotTriggerSave& save) {
    const PlacedObject* existing = map.Find<PlacedObject>(save.Grid);
    const bool isTrigger = existing && existing->Type() == InteractionType::BotTrigger;
    // Any other object on the cell makes AddToCell throw, and an empty cell takes the trigger as
    // its Save. With three triggers on a cell, the first is the Save and CombinedBotTriggers holds
    // the second and third.
    if (!isTrigger) return AddToCell(map, save.Grid, PlacedObject{.Save = save});
    PlacedObject combined = *existing;
    combined.CombinedBotTriggers.push_back(save);
    map.Set<PlacedObject>(save.Grid, combined);
}

void PutOnRail(EditedMap& map, const RailConnection& connection) {
    const PlacedObject* object = map.Find<PlacedObject>(connection.Grid);
    // A connection whose cell has no object is dropped, so it's also missing when the map is saved
    // again.
    if (!object) return;
    PlacedObject riding = *object;
    riding.RailRide = {connection.Mode, connection.IsRailStartOnTouch};
    map.Set<PlacedObject>(connection.Grid, riding);
}

template <class Connection>
std::vector<MapSetup::Link> ReadLinks(const std::vector<Connection>& connections) {
    std::vector<MapSetup::Link> links;
    for (const Connection& connection : connections)
        links.push_back({connection.StartGrid, connection.EndGrid});
    return links;
}

MapSetup ReadSetup(const UserLevelData& from) {
    MapSetup setup{.FlagData = from.FlagData,
        .ThemeID = from.ThemeID,
        .ModeType = from.ModeType,
        .CameraMode = from.CameraMode,
        .DeadZoneOn = from.DeadZoneOn,
        .Behind = from.Behind,
        .DocId = from.DocId,
        .PathBlockers = ReadLinks(from.PathBlockerConnections),
        .TeleportAreas = ReadLinks(from.TeleportAreaConnections),
        .Waygates = ReadLinks(from.WaygateConnections)};
    // A map can have several spawn points. In most modes, the race starts at the first one.
    if (!from.SpawnPointSaves.empty()) setup.SpawnPoint = from.SpawnPointSaves.front().Grid;
    // The order in the file is the order of the race, and SortPoints restores it when saving.
    for (const UserCheckPointSave& point : from.CheckPointSaves) setup.CheckPoints.push_back(point.Grid);
    return setup;
}

// ------------------------------------------------------------------------------------------- writing

Grid ToGrid(Vector2Int cell, Vector2Int center) {
    return {cell.x - center.x, cell.y - center.y};
}

// Distributes the tiles to chunks. The chunk (0, 0) begins at the lower left corner of all tiles. The chunks
// are stored column by column.
void SaveTiles(UserLevelData& into, const std::vector<TileSave>& tiles) {
    // Without tiles there is no first tile to start the bounds from, and the file gets no chunks.
    if (tiles.empty()) return;
    Grid lowest = tiles.front().Grid, highest = lowest;
    for (const TileSave& tile : tiles) {
        lowest = {std::min(lowest.X, tile.Grid.X), std::min(lowest.Y, tile.Grid.Y)};
        highest = {std::max(highest.X, tile.Grid.X), std::max(highest.Y, tile.Grid.Y)};
    }
    // Subtracting the lowest cell first keeps the dividends at 0 or above. Otherwise the division
    // would round negative cells towards 0, and tiles on both sides of 0 would land in the same
    // chunk.
    const auto chunkOf = [lowest](Grid cell) {
        return Grid{(cell.X - lowest.X) / UserLevelData::CHUNK_SIZE_X,
            (cell.Y - lowest.Y) / UserLevelData::CHUNK_SIZE_Y};
    };
    const int columns = chunkOf(highest).X + 1, rows = chunkOf(highest).Y + 1;
    // Chunks without tiles are created too, because the index below relies on a full grid.
    for (int column = 0; column < columns; ++column)
        for (int row = 0; row < rows; ++row)
            into.ChunkSaves.push_back({.ChunkGrid = {column, row}, .TileSaves = {}});
    for (const TileSave& tile : tiles) {
        const Grid chunk = chunkOf(tile.Grid);
        // With 3 rows, chunk (2, 1) has the index 2 * 3 + 1 = 7.
        into.ChunkSaves[size_t(chunk.X * rows + chunk.Y)].TileSaves.push_back(tile);
    }
}

void SaveTerrain(UserLevelData& into, const EditedMap& map, Vector2Int center) {
    std::vector<TileSave> tiles;
    for (const auto& [cell, terrain] : map.All<Terrain>()) {
        const Grid grid = ToGrid(cell, center);
        if (terrain.TileType == TileType::Wire)
            into.WireSaves.push_back({terrain.StyleID, grid});
        else if (terrain.TileType == TileType::Climb)
            into.ClimbSaves.push_back({terrain.StyleID, grid, terrain.Direction});
        else
            tiles.push_back({terrain.StyleID, grid, terrain.BlockType});
    }
    SaveTiles(into, tiles);
}

template <class Save>
void SaveObject(std::vector<Save>& into, Save save, Vector2Int cell, Vector2Int center) {
    // The cell under which the map stores the object decides its position, not the Grid in the
    // copied save. A target is still in cells of the map and must be shifted by the same amount,
    // or it would point elsewhere.
    save.Grid = ToGrid(cell, center);
    if constexpr (requires { save.TargetGrid; }) save.TargetGrid = ToGrid(save.TargetGrid, center);
    into.push_back(std::move(save));
}

void SaveObjects(UserLevelData& into, const EditedMap& map, Vector2Int center) {
    // Runs for each list of the file and picks the objects whose Save has the type of that list.
    // The lists follow the order in which the map goes through its cells, so SortPoints has to run
    // afterwards.
    ForEachKind(into, [&]<class Save>(InteractionType, std::vector<Save>& saves) {
        for (const auto& [cell, object] : map.All<PlacedObject>()) {
            const Save* save = std::get_if<Save>(&object.Save);
            if (!save) continue;
            SaveObject(saves, *save, cell, center);
            // If there are several bot triggers on a cell, the editor treats them as one object: the first is
            // its Save, and CombinedBotTriggers has the others. Files contain them separately.
            if constexpr (std::is_same_v<Save, UserBotTriggerSave>)
                for (const UserBotTriggerSave& trigger : object.CombinedBotTriggers)
                    SaveObject(saves, trigger, cell, center);
        }
    });
}

void SaveRides(UserLevelData& into, const EditedMap& map, Vector2Int center) {
    for (const auto& [cell, object] : map.All<PlacedObject>())
        if (const std::optional<PlacedObject::Ride>& ride = object.RailRide)
            into.RailConnections.push_back({ToGrid(cell, center), ride->Mode, ride->IsRailStartOnTouch});
}

template <class Connection>
void SaveLinks(std::vector<Connection>& into, const std::vector<MapSetup::Link>& links, Vector2Int center) {
    for (const auto& [start, end] : links) into.push_back({ToGrid(start, center), ToGrid(end, center)});
}

// Sorts the checkpoints and save points in the order of the race. Moves the spawn point where the race starts
// to the beginning of the list of spawn points.
void SortPoints(UserLevelData& levelData, const MapSetup& setup, Vector2Int center) {
    // The points were already shifted by ToGrid, so adding the center gives back the cell that the
    // setup refers to.
    const auto cellOf = [center](const auto& point) { return Vector2Int(point.Grid) + center; };
    const auto positionInRace = [&](const UserCheckPointSave& checkPoint) {
        // A checkpoint that isn't in the setup's list gets the list's size as its position. With
        // three listed, it gets 3 and comes after positions 0 to 2.
        return std::ranges::find(setup.CheckPoints, cellOf(checkPoint)) - setup.CheckPoints.begin();
    };
    const auto isStart = [&](const UserSpawnPointSave& spawnPoint) {
        return setup.SpawnPoint == cellOf(spawnPoint);
    };
    std::ranges::stable_sort(levelData.CheckPointSaves, {}, positionInRace);
    std::ranges::stable_sort(levelData.SavePointSaves, {}, &UserSavePointSave::Index);
    // ReadSetup takes the first spawn point as the start, so this keeps the start when the map is
    // loaded again. The others keep their order.
    std::ranges::stable_partition(levelData.SpawnPointSaves, isStart);
}

}  // namespace

EditedMap LoadLevelFromData(const UserLevelData& levelData) {
    EditedMap map;
    {
        const EditedMap::UndoStep undoStep(map);  // without one, the map can't be changed
        AddTerrain(map, levelData);
        for (const DecorationSave& save : levelData.DecorationSaves)
            AddToCell(map, save.Grid, PlacedDecoration{save.ID, save.Angle});
        ForEachKind(levelData, [&map](InteractionType, const auto& saves) {
            for (const auto& save : saves) AddObject(map, save);
        });
        // Must come after the objects, since PutOnRail skips cells that have none yet.
        for (const RailConnection& connection : levelData.RailConnections) PutOnRail(map, connection);
        map.SetSetup(ReadSetup(levelData));
        RenumberSavePoints(map);  // the file can contain any numbers
    }
    // The block above ends the undo step before the history is cleared, so that loading doesn't
    // stay in it as a step.
    map.ClearHistory();
    return map;
}

static size_t CountStyles(const UserThemeData& theme, TileType type) {
    switch (type) {
        case TileType::Wire:
            return theme.WireBrush.UserWireStyles.size();
        case TileType::Climb:
            return theme.ClimbBrush.UserClimbStyles.size();
        default:
            return theme.TileBrush.UserBrushStyles.size();
    }
}

// Throws MalformedMap if the map's theme lacks a style that the ground uses.
static void RequireExistingStyles(const EditedMap& map) {
    const UserThemeData& theme = ThemeOf(map);
    for (const auto& [cell, terrain] : map.All<Terrain>()) {
        const int32_t style = terrain.StyleID;
        // Styles are indexes: with 4 styles, 0 to 3 pass and 4 throws.
        if (style < 0 || size_t(style) >= CountStyles(theme, terrain.TileType))
            throw MalformedMap(Format("the ground at ({0}, {1}) has no style {2}", cell.x, cell.y, style));
    }
}

void RequireValidThemeAndMode(const EditedMap& map) {
    const MapSetup& setup = map.Setup();
    // This check has to come first, because RequireExistingStyles loads the theme by this ID.
    if (!DataManager::ThemeData.Find(setup.ThemeID))
        throw MalformedMap(Format("there is no theme {0}", setup.ThemeID));
    // Main is the first valid mode, while All itself is already out of range.
    if (setup.ModeType < ModeType::Main || setup.ModeType >= ModeType::All)
        throw MalformedMap(Format("there is no mode {0}", int(setup.ModeType)));
    RequireExistingStyles(map);
}

// Converts the map to the content of a map file. The cell `tileCenter` becomes (0, 0).
UserLevelData GetUserLevelDataSaved(const EditedMap& map, Vector2Int tileCenter) {
    const MapSetup& setup = map.Setup();
    UserLevelData levelData;
    levelData.FlagData = setup.FlagData;
    levelData.ThemeID = setup.ThemeID;
    levelData.ModeType = setup.ModeType;
    levelData.CameraMode = setup.CameraMode;
    levelData.DeadZoneOn = setup.DeadZoneOn;
    levelData.Behind = setup.Behind;
    levelData.DocId = setup.DocId;
    SaveTerrain(levelData, map, tileCenter);
    for (const auto& [cell, decoration] : map.All<PlacedDecoration>())
        levelData.DecorationSaves.push_back({decoration.ID, ToGrid(cell, tileCenter), decoration.Angle});

    SaveObjects(levelData, map, tileCenter);
    SortPoints(levelData, setup, tileCenter);
    SaveRides(levelData, map, tileCenter);
    SaveLinks(levelData.PathBlockerConnections, setup.PathBlockers, tileCenter);
    SaveLinks(levelData.TeleportAreaConnections, setup.TeleportAreas, tileCenter);
    SaveLinks(levelData.WaygateConnections, setup.Waygates, tileCenter);
    return levelData;
}

Vector2Int GetMapCenter(const EditedMap& map) {
    // Stays empty until the first cell, which tells an empty map apart from one whose content is
    // at (0, 0).
    std::optional<CellArea> area;
    // Large objects only count with the cell by which they are stored, not with all cells that they cover.
    const auto include = [&area](const auto& cells) {
        for (const auto& [cell, value] : cells) area = CellArea::Around(area, CellArea{cell});
    };
    include(map.All<Terrain>());
    include(map.All<PlacedObject>());
    include(map.All<PlacedDecoration>());
    if (!area) return {};
    const Vector2Int low = area->Start, high = area->Last();
    // Each half is rounded towards 0, so the result can be one cell beside the exact middle. To center a map,
    // this is close enough.
    return {low.x / 2 + high.x / 2, low.y / 2 + high.y / 2};
}

}  // namespace Orvanta
