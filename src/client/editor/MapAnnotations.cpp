#include "editor/MapAnnotations.h"

#include <algorithm>

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "editor/EditorMarks.h"
#include "level/editor/EditorRules.h"
#include "level/editor/Paths.h"
#include "level/editor/Rails.h"
#include "match/ranking/CheckPoint.h"

namespace Orvanta {

namespace {

constexpr Color LinkColor{0.7f, 0.4f, 1, 1}, TriggerColor{1, 0.6f, 0.2f, 1}, RaceColor{1, 0.85f, 0.25f, 0.8f},
    SavePointColor{0.4f, 0.75f, 1, 0.8f}, DirectionColor{0.3f, 0.95f, 0.6f, 1};

// Returns the value at the index, or the first one if the index is invalid, as it can be in the maps of other
// players.
template <class T, size_t Count, class Choice>
const T& ValueOrFirst(const T (&values)[Count], Choice index) {
    return values[size_t(index) < Count ? size_t(index) : 0];
}

std::string LabelOf(const PlacedObject& object, const MapSetup& setup) {
    if (const auto* start = std::get_if<UserSpawnPointSave>(&object.Save)) {
        const bool facesLeft = start->Direction == SpawnPointDirection::Left;
        return Format(facesLeft ? "◀ {0}" : "{0} ▶", LocalizationManager::Get("editor_start"));
    }
    if (object.Type() == InteractionType::CheckPoint) {
        const auto place = std::ranges::find(setup.CheckPoints, object.Grid());
        return Format("{0}", place - setup.CheckPoints.begin() + 1);
    }
    if (const auto* point = std::get_if<UserSavePointSave>(&object.Save))
        return Format("SP {0}", point->Index);
    std::string label;
    const auto add = [&label](const UserBotTriggerSave& trigger) {
        constexpr const char* symbols[] = {"◀", "▶", "▲"};
        label += ValueOrFirst(symbols, trigger.BotTriggerType);
    };
    if (const auto* trigger = std::get_if<UserBotTriggerSave>(&object.Save)) add(*trigger);
    for (const UserBotTriggerSave& trigger : object.MoreTriggers) add(trigger);
    return label;
}

Color ColorOf(const PlacedObject& object) {
    constexpr Color byDifficulty[] = {
        EditorMarks::Plain, {1, 0.95f, 0.3f, 1}, {1, 0.6f, 0.25f, 1}, {1, 0.3f, 0.3f, 1}};
    const auto* trigger = std::get_if<UserBotTriggerSave>(&object.Save);
    return trigger ? ValueOrFirst(byDifficulty, trigger->BotDifficultyType) : EditorMarks::Plain;
}

std::vector<Vector2Int> SavePointsOf(const EditedMap& map) {
    std::map<int, Vector2Int> order;
    for (const auto& [cell, object] : map.All<PlacedObject>())
        if (const auto* point = std::get_if<UserSavePointSave>(&object.Save))
            order.emplace(point->Index, cell);
    std::vector<Vector2Int> cells;
    for (const auto& [index, cell] : order) cells.push_back(cell);
    return cells;
}

void ShowTriggers(const EditedMap& map, EditorMarks& marks) {
    for (const auto& [cell, object] : map.All<PlacedObject>()) {
        const auto* area = std::get_if<UserTriggerAreaSave>(&object.Save);
        if (!area) continue;
        marks.DrawFrame(GetAreaOf(object), TriggerColor, EditorMarks::ThinLine);
        for (const auto& [at, other] : map.All<PlacedObject>())
            if (const auto* fan = std::get_if<UserWindmillSave>(&other.Save);
                fan && fan->IsTriggerAction && fan->TriggerID == area->TriggerID)
                marks.DrawLine({GetAreaOf(object).Middle(), GetAreaOf(other).Middle()}, TriggerColor);
    }
}

// Marks the cells on which the runners start.
void ShowStart(const UserSpawnPointSave& start, EditorMarks& marks) {
    const int facing = start.Direction == SpawnPointDirection::Left ? -1 : 1;
    std::set<Vector2Int, CellOrder> places;
    for (const std::optional<Grid>& place : start.SubPoints) {
        const Vector2Int offset = place.value_or(Grid());
        places.insert(Vector2Int(start.Grid) + Vector2Int{facing * offset.x, offset.y});
    }
    for (const Vector2Int place : places) marks.DrawFrame({place}, SavePointColor, 0.05f);
}

void DrawArrow(Vector2 middle, Vector2 direction, EditorMarks& marks) {
    constexpr float half = 0.9f, width = 0.2f;
    const Vector2 side{-direction.y, direction.x}, tip = middle + direction * half;
    marks.DrawLine({middle - direction * half, tip}, DirectionColor, width);
    for (const float turn : {-0.5f, 0.5f})
        marks.DrawLine({tip + (side * turn - direction * 0.5f), tip}, DirectionColor, width);
}

Vector2 Direction(float angle) {
    return (Quaternion::About({0, 0, 1}, angle) * Vector3{1, 0}).xy();
}

void ShowPath(const PlacedObject& platform, EditorMarks& marks) {
    std::vector<Vector2Int> path = GetPath(platform);
    if (path.size() < 2) return;
    if (std::get<UserMovingPlatformSave>(platform.Save).Mode == MovingPlatformMode::Loop)
        path.push_back(path.front());
    // The platform first moves from its own cell to the path.
    if (path.front() != platform.Grid()) path.insert(path.begin(), platform.Grid());
    // Each part is a separate line, because a single one would have rounded corners.
    for (size_t i = 1; i < path.size(); ++i)
        marks.DrawLine({CellArea{path[i - 1]}.Middle(), CellArea{path[i]}.Middle()}, DirectionColor,
            EditorMarks::ThickLine);
}

// Shows the direction in which an object starts to ride its rail. A preview can contain the object without
// the rail.
void ShowRideDirection(const EditedMap& map, const PlacedObject& rider, EditorMarks& marks) {
    const std::optional<Vector2Int> cell = FindRailByCenter(map, rider.Grid());
    if (!cell) return;
    const auto& rail = std::get<UserInteractionRailSave>(map.Find<PlacedObject>(*cell)->Save);
    const Vector2 direction =
        (CellArea{rail.TargetGrid}.Middle() - CellArea{rail.Grid}.Middle()).Normalized();
    const bool isReversed = rider.Rides->Mode == RailObjectMode::Reversed;
    DrawArrow(CellArea{rider.Grid()}.Middle(), isReversed ? -direction : direction, marks);
}

}  // namespace

void ShowReach(const PlacedObject& object, EditorMarks& marks) {
    const Vector2 middle = GetAreaOf(object).Middle();
    std::vector<Vector2> edge;
    if (const auto* fan = std::get_if<UserWindmillSave>(&object.Save)) {
        const Vector2 direction = Direction(fan->Angle + 180), side{-direction.y, direction.x};
        const Vector2 begin = middle + direction * 0.5f, end = begin + direction * float(fan->Width);
        edge = {begin - side, end - side, end + side, begin + side, begin - side};
    }
    if (const auto* point = std::get_if<UserCheckPointSave>(&object.Save))
        for (int angle = 0; angle <= 360; angle += 10)
            edge.push_back(
                middle + Direction(float(angle)) * CheckPoint::Reach(float(point->CheckPointSize)));
    for (size_t i = 1; i < edge.size(); ++i) marks.DrawLine({edge[i - 1], edge[i]}, TriggerColor);
    if (const auto* plank = std::get_if<UserOneWayPlatformSave>(&object.Save))
        DrawArrow(middle, Direction(plank->Angle + 90), marks);
}

void ShowAnnotations(const EditedMap& map, EditorMarks& marks) {
    constexpr float runnerHeight = 2.2f;  // height of the runners that are displayed at the start, in cells
    const MapSetup& setup = map.Setup();
    for (const auto& [cell, object] : map.All<PlacedObject>()) {
        const auto* start = std::get_if<UserSpawnPointSave>(&object.Save);
        const Vector2 place = GetAreaOf(object).Middle() + Vector2{0, start ? runnerHeight : 0};
        if (const std::string label = LabelOf(object, setup); !label.empty())
            marks.DrawText(place, label, ColorOf(object));
        if (start) ShowStart(*start, marks);
        if (object.Rides)
            ShowRideDirection(map, object, marks);
        else if (object.Type() == InteractionType::MovingPlatform)
            ShowPath(object, marks);
    }

    const auto drawConnection = [&](const std::vector<Vector2Int>& cells, Color color) {
        std::vector<Vector2> points;
        for (const Vector2Int cell : cells)
            if (const PlacedObject* object = map.Find<PlacedObject>(cell))
                points.push_back(GetAreaOf(*object).Middle());
        if (points.size() > 1) marks.DrawLine(points, color);
    };
    for (const auto* links : {&setup.TeleportAreas, &setup.Waygates})
        for (const auto& [start, end] : *links) drawConnection({start, end}, LinkColor);
    drawConnection(setup.CheckPoints, RaceColor);
    drawConnection(SavePointsOf(map), SavePointColor);
    ShowTriggers(map, marks);
}

}  // namespace Orvanta
