#include "level/editor/GroupPlacement.h"

#include "data/constants/GameConfigData.h"
#include "level/editor/BlockPlacement.h"
#include "level/editor/DecorationPlacement.h"
#include "level/editor/ObjectPlacement.h"

namespace Orvanta {

namespace {

template <class T>
Cells<T> In(const EditedMap& map, const CellArea& area) {
    Cells<T> found;
    for (const auto& [cell, value] : map.All<T>())
        if (area.Has(cell)) found.emplace(cell, value);
    return found;
}

struct Group {
    Cells<Terrain> Ground;
    Cells<PlacedObject> Objects;
    Cells<PlacedDecoration> Decorations;
    std::vector<Vector2Int> CheckPoints;

    Group(const EditedMap& map, const CellArea& area)
        : Ground(In<Terrain>(map, area)),
          Objects(In<PlacedObject>(map, area)),
          Decorations(In<PlacedDecoration>(map, area)) {
        std::erase_if(Objects, [](const auto& one) {
            const InteractionType type = one.second.Type();
            return type == InteractionType::SpawnPoint || type == InteractionType::GoalArea;
        });
        for (const Vector2Int cell : map.Setup().CheckPoints)
            if (Objects.contains(cell)) CheckPoints.push_back(cell);
    }
    bool IsEmpty() const { return Ground.empty() && Objects.empty() && Decorations.empty(); }

    void TakeFrom(EditedMap& map) const {
        for (const auto& [cell, terrain] : Ground) map.Set<Terrain>(cell, {});
        for (const auto& [cell, object] : Objects) map.Set<PlacedObject>(cell, {});
        for (const auto& [cell, decoration] : Decorations) map.Set<PlacedDecoration>(cell, {});
    }
};

PlacedObject Moved(PlacedObject object, Vector2Int way) {
    object.SetGrid(object.Grid() + way);
    if (auto* rail = std::get_if<UserInteractionRailSave>(&object.Save))
        rail->TargetGrid = {rail->TargetGrid.X + way.x, rail->TargetGrid.Y + way.y};
    return object;
}

// Ends that stay behind keep their link to those that go.
void MoveLinks(std::vector<MapSetup::Link>& links, const Group& group, Vector2Int way, bool isCopy) {
    const auto moved = [&](Vector2Int cell) { return group.Objects.contains(cell) ? cell + way : cell; };
    if (!isCopy) {
        for (auto& [start, end] : links) start = moved(start), end = moved(end);
        return;
    }
    for (size_t i = 0, count = links.size(); i < count; ++i)
        if (const auto [start, end] = links[i]; group.Objects.contains(start) && group.Objects.contains(end))
            links.emplace_back(start + way, end + way);
}

MapSetup MovedSetup(MapSetup setup, const Group& group, Vector2Int way, bool isCopy) {
    for (std::vector<MapSetup::Link>* links : {&setup.PathBlockers, &setup.TeleportAreas, &setup.Waygates})
        MoveLinks(*links, group, way, isCopy);
    for (const Vector2Int cell : group.CheckPoints)
        if (isCopy)
            setup.CheckPoints.push_back(cell + way);
        else
            std::ranges::replace(setup.CheckPoints, cell, cell + way);
    return setup;
}

EditResult CheckRoom(
    const EditedMap& map, const Group& group, const CellArea& area, const CellArea& target, bool isCopy) {
    if (!GetMapArea().HasAll(target)) return EditResult::OutsideMap;
    for (const auto& [cell, object] : map.All<PlacedObject>()) {
        const InteractionType type = object.Type();
        const bool stays = type == InteractionType::SpawnPoint || type == InteractionType::GoalArea;
        if (stays && group.Objects.contains(cell - (target.Start - area.Start))) return EditResult::Taken;
    }
    if (!isCopy) return EditResult::Done;
    const auto& config = *DataManager::GameConfig;
    if (GetTotalBlockCount(map) + int(group.Ground.size()) > config.LevelEditorBlockLimit)
        return EditResult::TooManyBlocks;
    if (GetInteractionCount(map) + int(group.Objects.size()) > config.LevelEditorInteractionLimit)
        return EditResult::TooManyInteractions;
    const auto npcs = std::ranges::count_if(
        group.Objects, [](const auto& one) { return one.second.Type() == InteractionType::Npc; });
    if (GetNpcCount(map) + int(npcs) > config.LevelEditorNpcLimit) return EditResult::TooManyNpcs;
    if (int(map.All<PlacedDecoration>().size() + group.Decorations.size()) >
        config.LevelEditorDecorationLimit)
        return EditResult::TooManyDecorations;
    return EditResult::Done;
}

}  // namespace

bool HasGroup(const EditedMap& map, const CellArea& area) {
    return !Group(map, area).IsEmpty();
}

EditResult MoveGroup(EditedMap& map, const CellArea& area, Vector2Int way, bool isCopy) {
    const Group group(map, area);
    const CellArea target{area.Start + way, area.Size};
    if (way == Vector2Int() || group.IsEmpty()) return EditResult::Done;
    const EditResult result = CheckRoom(map, group, area, target, isCopy);
    if (result != EditResult::Done) return result;

    const EditedMap::Edit edit(map);
    if (!isCopy) group.TakeFrom(map);
    for (const auto& [cell, object] : group.Objects) ClearInteractionInfoOnCell(map, cell + way, true);
    map.SetSetup(MovedSetup(map.Setup(), group, way, isCopy));
    for (const auto& [cell, terrain] : group.Ground) map.Set<Terrain>(cell + way, terrain);
    const int known = int(map.All<PlacedObject>().size());
    for (const auto& [cell, object] : group.Objects) {
        PlacedObject moved = Moved(object, way);
        if (auto* point = std::get_if<UserSavePointSave>(&moved.Save); point && isCopy)
            point->Index += known;  // runners come to the copies later
        map.Set<PlacedObject>(cell + way, moved);
    }
    NumberSavePoints(map);
    for (const auto& [cell, decoration] : group.Decorations) {
        ClearDecorationBySize(map, GetAreaOf(map, cell + way, decoration));
        map.Set<PlacedDecoration>(cell + way, decoration);
    }
    RepaintTargetCells(map, area.Grown(1));
    RepaintTargetCells(map, target.Grown(1));
    return EditResult::Done;
}

}  // namespace Orvanta
