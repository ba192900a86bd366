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
    if (map.Find<T>(cell))
        throw MalformedMap(Format("two things stand on the cell ({0}, {1})", cell.x, cell.y));
    map.Set<T>(cell, std::move(value));
}

void AddTerrain(EditedMap& map, const UserLevelData& from) {
    constexpr TileType types[] = {
        TileType::Block, TileType::Ramp, TileType::Ramp, TileType::Eave, TileType::Eave};
    for (const ChunkSave& chunk : from.ChunkSaves)
        for (const TileSave& tile : chunk.TileSaves) {
            const auto type = size_t(tile.TileType);
            if (type >= std::size(types))
                throw MalformedMap(Format("there is no tile of type {0}", int(type)));
            AddToCell(map, tile.Grid, Terrain{types[type], tile.TileType, ClimbDirection::None, tile.ID});
        }
    for (const WireSave& wire : from.WireSaves)
        AddToCell(map, wire.Grid, Terrain{.TileType = TileType::Wire, .ID = wire.ID});
    for (const ClimbSave& climb : from.ClimbSaves)
        AddToCell(map, climb.Grid,
            Terrain{.TileType = TileType::Climb, .Direction = climb.Direction, .ID = climb.ID});
}

template <class Save>
void AddObject(EditedMap& map, const Save& save) {
    const PlacedObject* existing = map.Find<PlacedObject>(save.Grid);
    if constexpr (std::is_same_v<Save, UserBotTriggerSave>)
        if (existing && existing->Type() == InteractionType::BotTrigger) {
            PlacedObject combined = *existing;
            combined.MoreTriggers.push_back(save);
            return map.Set<PlacedObject>(save.Grid, combined);
        }
    AddToCell(map, save.Grid, PlacedObject{save, {}, {}});
}

template <class Connection>
std::vector<MapSetup::Link> ReadLinks(const std::vector<Connection>& connections) {
    std::vector<MapSetup::Link> links;
    for (const Connection& connection : connections)
        links.emplace_back(connection.StartGrid, connection.EndGrid);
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
    if (!from.SpawnPointSaves.empty()) setup.SpawnPoint = from.SpawnPointSaves.front().Grid;
    for (const UserCheckPointSave& point : from.CheckPointSaves) setup.CheckPoints.push_back(point.Grid);
    return setup;
}

// ------------------------------------------------------------------------------------------- writing

Grid ToGrid(Vector2Int cell, Vector2Int center) {
    return {cell.x - center.x, cell.y - center.y};
}

// Distributes the tiles to chunks, which are counted from the lower left corner of all tiles.
void SaveTiles(UserLevelData& into, const std::vector<TileSave>& tiles) {
    if (tiles.empty()) return;
    Grid low = tiles.front().Grid, high = low;
    for (const TileSave& tile : tiles) {
        low = {std::min(low.X, tile.Grid.X), std::min(low.Y, tile.Grid.Y)};
        high = {std::max(high.X, tile.Grid.X), std::max(high.Y, tile.Grid.Y)};
    }
    const int columns = (high.X - low.X) / UserLevelData::CHUNK_SIZE_X + 1;
    const int rows = (high.Y - low.Y) / UserLevelData::CHUNK_SIZE_Y + 1;
    for (int x = 0; x < columns; ++x)
        for (int y = 0; y < rows; ++y) into.ChunkSaves.push_back({.ChunkGrid = {x, y}, .TileSaves = {}});
    for (const TileSave& tile : tiles) {
        const int x = (tile.Grid.X - low.X) / UserLevelData::CHUNK_SIZE_X;
        const int y = (tile.Grid.Y - low.Y) / UserLevelData::CHUNK_SIZE_Y;
        into.ChunkSaves[size_t(x * rows + y)].TileSaves.push_back(tile);
    }
}

void SaveTerrain(UserLevelData& into, const EditedMap& map, Vector2Int center) {
    std::vector<TileSave> tiles;
    for (const auto& [cell, terrain] : map.All<Terrain>()) {
        const Grid grid = ToGrid(cell, center);
        if (terrain.TileType == TileType::Wire)
            into.WireSaves.push_back({terrain.ID, grid});
        else if (terrain.TileType == TileType::Climb)
            into.ClimbSaves.push_back({terrain.ID, grid, terrain.Direction});
        else
            tiles.push_back({terrain.ID, grid, terrain.BlockType});
    }
    SaveTiles(into, tiles);
}

template <class Connection>
void SaveLinks(std::vector<Connection>& into, const std::vector<MapSetup::Link>& links, Vector2Int center) {
    for (const auto& [start, end] : links) into.push_back({ToGrid(start, center), ToGrid(end, center)});
}

// Sorts the checkpoints and save points in the order of the race. The spawn point where the race starts
// becomes the first one.
void SortPoints(UserLevelData& saved, const MapSetup& setup, Vector2Int center) {
    const auto indexOf = [&](Grid grid) {
        const Vector2Int cell = Vector2Int(grid) + center;
        return std::ranges::find(setup.CheckPoints, cell) - setup.CheckPoints.begin();
    };
    std::ranges::stable_sort(
        saved.CheckPointSaves, {}, [&](const UserCheckPointSave& point) { return indexOf(point.Grid); });
    std::ranges::stable_sort(saved.SavePointSaves, {}, &UserSavePointSave::Index);
    std::ranges::stable_partition(saved.SpawnPointSaves,
        [&](const UserSpawnPointSave& point) { return setup.SpawnPoint == Vector2Int(point.Grid) + center; });
}

}  // namespace

EditedMap LoadLevelFromData(const UserLevelData& levelData) {
    EditedMap map;
    {
        const EditedMap::Edit edit(map);
        AddTerrain(map, levelData);
        for (const DecorationSave& save : levelData.DecorationSaves)
            AddToCell(map, save.Grid, PlacedDecoration{save.ID, save.Angle});
        ForEachKind(levelData, [&map](InteractionType, const auto& saves) {
            for (const auto& save : saves) AddObject(map, save);
        });
        for (const RailConnection& rider : levelData.RailConnections) {
            const PlacedObject* object = map.Find<PlacedObject>(rider.Grid);
            if (!object) continue;
            PlacedObject riding = *object;
            riding.Rides = {rider.Mode, rider.IsRailStartOnTouch};
            map.Set<PlacedObject>(rider.Grid, riding);
        }
        map.SetSetup(ReadSetup(levelData));
        NumberSavePoints(map, GetSavePoints(map));
    }
    map.ClearHistory();
    return map;
}

void RequireValidTheme(const EditedMap& map) {
    const MapSetup& setup = map.Setup();
    if (!DataManager::ThemeData.Find(setup.ThemeID))
        throw MalformedMap(Format("there is no theme {0}", setup.ThemeID));
    if (setup.ModeType < ModeType::Main || setup.ModeType >= ModeType::All)
        throw MalformedMap(Format("there is no mode {0}", int(setup.ModeType)));
    const UserThemeData& theme = ThemeOf(map);
    for (const auto& [cell, terrain] : map.All<Terrain>()) {
        const size_t styleCount = terrain.TileType == TileType::Wire ? theme.WireBrush.UserWireStyles.size()
                                  : terrain.TileType == TileType::Climb
                                      ? theme.ClimbBrush.UserClimbStyles.size()
                                      : theme.TileBrush.UserBrushStyles.size();
        if (terrain.ID < 0 || size_t(terrain.ID) >= styleCount)
            throw MalformedMap(
                Format("the ground at ({0}, {1}) has no style {2}", cell.x, cell.y, terrain.ID));
    }
}

UserLevelData GetUserLevelDataSaved(const EditedMap& map, Vector2Int tileCenter) {
    const MapSetup& setup = map.Setup();
    UserLevelData saved;
    saved.FlagData = setup.FlagData;
    saved.ThemeID = setup.ThemeID;
    saved.ModeType = setup.ModeType;
    saved.CameraMode = setup.CameraMode;
    saved.DeadZoneOn = setup.DeadZoneOn;
    saved.Behind = setup.Behind;
    saved.DocId = setup.DocId;
    SaveTerrain(saved, map, tileCenter);
    for (const auto& [cell, decoration] : map.All<PlacedDecoration>())
        saved.DecorationSaves.push_back({decoration.ID, ToGrid(cell, tileCenter), decoration.Angle});

    ForEachKind(saved, [&]<class Save>(InteractionType, std::vector<Save>& saves) {
        for (const auto& [cell, object] : map.All<PlacedObject>()) {
            const Save* save = std::get_if<Save>(&object.Save);
            if (!save) continue;
            saves.push_back(*save);
            saves.back().Grid = ToGrid(cell, tileCenter);
            if constexpr (requires { save->TargetGrid; })
                saves.back().TargetGrid = ToGrid(save->TargetGrid, tileCenter);
            if constexpr (std::is_same_v<Save, UserBotTriggerSave>)
                for (const UserBotTriggerSave& trigger : object.MoreTriggers) {
                    saves.push_back(trigger);
                    saves.back().Grid = ToGrid(cell, tileCenter);
                }
        }
    });
    SortPoints(saved, setup, tileCenter);
    for (const auto& [cell, object] : map.All<PlacedObject>())
        if (object.Rides)
            saved.RailConnections.push_back(
                {ToGrid(cell, tileCenter), object.Rides->Mode, object.Rides->IsRailStartOnTouch});
    SaveLinks(saved.PathBlockerConnections, setup.PathBlockers, tileCenter);
    SaveLinks(saved.TeleportAreaConnections, setup.TeleportAreas, tileCenter);
    SaveLinks(saved.WaygateConnections, setup.Waygates, tileCenter);
    return saved;
}

Vector2Int GetMapCenter(const EditedMap& map) {
    std::optional<CellArea> area;
    const auto include = [&area](const auto& cells) {
        for (const auto& [cell, value] : cells) area = CellArea::Around(area, {cell});
    };
    include(map.All<Terrain>());
    include(map.All<PlacedObject>());
    include(map.All<PlacedDecoration>());
    if (!area) return {};
    const Vector2Int low = area->Start, high = area->Last();
    return {low.x / 2 + high.x / 2, low.y / 2 + high.y / 2};
}

}  // namespace Orvanta
