#include "editor/MapAnnotations.h"

#include <algorithm>

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "editor/EditorMarks.h"
#include "level/editor/ObjectPlacement.h"
#include "level/editor/Paths.h"
#include "level/editor/Rails.h"
#include "match/ranking/CheckPoint.h"

namespace Orvanta {

namespace {

constexpr Color LinkColor{0.7f, 0.4f, 1, 1}, TriggerColor{1, 0.6f, 0.2f, 1}, RaceColor{1, 0.85f, 0.25f, 0.8f},
    SpawnColor{0.4f, 0.75f, 1, 0.8f}, DirectionColor{0.3f, 0.95f, 0.6f, 1};

// Returns the value at the index. If the index is invalid, returns the first value, because the map of
// another player can contain any number.
template <class T, size_t Count, class Choice>
const T& ValueOrFirst(const T (&values)[Count], Choice index) {
    const bool isValid = size_t(index) < Count;
    return values[isValid ? size_t(index) : 0];
}

// Returns the label of a bot trigger: a symbol for what it makes bots do. If further triggers are combined
// with it on the same cell, their symbols follow.
std::string LabelOfBotTriggers(const PlacedObject& object) {
    constexpr const char* symbols[] = {"◀", "▶", "▲"};
    const auto& firstTrigger = std::get<UserBotTriggerSave>(object.Save);
    std::string label = ValueOrFirst(symbols, firstTrigger.BotTriggerType);
    for (const UserBotTriggerSave& trigger : object.CombinedBotTriggers)
        label += ValueOrFirst(symbols, trigger.BotTriggerType);
    return label;
}

// Returns the text that is drawn over the object, or an empty text if the object has none.
std::string LabelOf(const PlacedObject& object, const MapSetup& setup) {
    if (const auto* start = std::get_if<UserSpawnPointSave>(&object.Save)) {
        const bool facesLeft = start->Direction == SpawnPointDirection::Left;
        return Format(facesLeft ? "◀ {0}" : "{0} ▶", LocalizationManager::Get("editor_start"));
    }
    if (object.Type() == InteractionType::CheckPoint) {
        const Vector2Int cell = object.Grid();
        const auto checkPoint = std::ranges::find(setup.CheckPoints, cell);  // contains all checkpoints
        const auto numberInRace = checkPoint - setup.CheckPoints.begin() + 1;
        return Format("{0}", numberInRace);
    }
    if (const auto* savePoint = std::get_if<UserSavePointSave>(&object.Save))
        return Format("SP {0}", savePoint->Index);
    if (object.Type() == InteractionType::BotTrigger) return LabelOfBotTriggers(object);
    return "";
}

// The label of a bot trigger has a colour that shows which bots react to the trigger: all of them, or those
// of one difficulty.
Color LabelColorOf(const PlacedObject& object) {
    constexpr Color byDifficulty[] = {
        EditorMarks::PlainColor, {1, 0.95f, 0.3f, 1}, {1, 0.6f, 0.25f, 1}, {1, 0.3f, 0.3f, 1}};
    const auto* trigger = std::get_if<UserBotTriggerSave>(&object.Save);
    return trigger ? ValueOrFirst(byDifficulty, trigger->BotDifficultyType) : EditorMarks::PlainColor;
}

Vector2 LabelPositionOf(const PlacedObject& object) {
    const Vector2 middle = GetAreaOf(object).Middle();
    const bool isStart = std::holds_alternative<UserSpawnPointSave>(object.Save);
    if (!isStart) return middle;
    // The label of the start is above the runners that stand there in the editor.
    constexpr float runnerHeight = 2.2f;  // cells
    return middle + Vector2{0, runnerHeight};
}

// Frames the trigger areas, and connects each with the fans (windmills) that it starts.
void ShowTriggerAreas(const EditedMap& map, EditorMarks& marks) {
    for (const auto& [areaCell, areaObject] : map.All<PlacedObject>()) {
        const auto* area = std::get_if<UserTriggerAreaSave>(&areaObject.Save);
        if (!area) continue;
        marks.DrawFrame(GetAreaOf(areaObject), TriggerColor, EditorMarks::ThinLine);
        for (const auto& [fanCell, fanObject] : map.All<PlacedObject>()) {
            const auto* fan = std::get_if<UserWindmillSave>(&fanObject.Save);
            const bool isStartedByArea = fan && fan->IsTriggerAction && fan->TriggerID == area->TriggerID;
            if (isStartedByArea)
                marks.DrawLine({GetAreaOf(areaObject).Middle(), GetAreaOf(fanObject).Middle()}, TriggerColor);
        }
    }
}

// Frames the cells on which the runners start.
void ShowStartCells(const UserSpawnPointSave& start, EditorMarks& marks) {
    constexpr float lineWidth = 0.05f;
    // The map contains the offsets for runners that face right. For runners that face left, x is negated.
    const int facing = start.Direction == SpawnPointDirection::Left ? -1 : 1;
    CellSet startCells;  // several runners can start on the same cell
    for (const auto& storedOffset : start.SubPoints) {
        constexpr Vector2Int noOffset{0, 0};  // stored maps can have an empty entry instead
        const Vector2Int offset = storedOffset ? Vector2Int(*storedOffset) : noOffset;
        startCells.insert(Vector2Int(start.Grid) + Vector2Int{facing * offset.x, offset.y});
    }
    for (const Vector2Int cell : startCells) marks.DrawFrame({cell}, SpawnColor, lineWidth);
}

// `direction` is a unit vector.
void DrawArrow(Vector2 middle, Vector2 direction, EditorMarks& marks) {
    constexpr float halfLength = 0.9f, headSize = 0.5f, lineWidth = 0.2f;
    const Vector2 tip = middle + direction * halfLength;
    marks.DrawLine({middle - direction * halfLength, tip}, DirectionColor, lineWidth);
    const Vector2 side{-direction.y, direction.x};
    for (const float sideOffset : {-headSize, headSize})
        marks.DrawLine({tip + (side * sideOffset - direction * headSize), tip}, DirectionColor, lineWidth);
}

// Returns the unit vector for an angle in degrees, counted from the right and anticlockwise.
Vector2 DirectionFromAngle(float degrees) {
    return (Quaternion::About({0, 0, 1}, degrees) * Vector3{1, 0}).xy();
}

void ShowPath(const PlacedObject& platform, EditorMarks& marks) {
    std::vector<Vector2Int> path = GetPath(platform);
    if (path.size() < 2) return;  // a platform only moves if its path has several points
    const bool isLoop = std::get<UserMovingPlatformSave>(platform.Save).Mode == MovingPlatformMode::Loop;
    if (isLoop) path.push_back(path.front());
    // The platform first moves from its own cell to the path.
    if (path.front() != platform.Grid()) path.insert(path.begin(), platform.Grid());
    // Draws each part as a separate line, because a single line would have rounded corners.
    for (size_t i = 1; i < path.size(); ++i)
        marks.DrawLine({CellArea{path[i - 1]}.Middle(), CellArea{path[i]}.Middle()}, DirectionColor,
            EditorMarks::ThickLine);
}

// Draws an arrow in the direction in which an object starts to ride its rail. Draws nothing if `map` doesn't
// contain the rail, because the map of a preview may contain only the object.
void ShowRideDirection(const EditedMap& map, const PlacedObject& rider, EditorMarks& marks) {
    const std::optional<Vector2Int> railCell = FindRailByCenter(map, rider.Grid());
    if (!railCell) return;
    const auto& rail = std::get<UserInteractionRailSave>(map.Find<PlacedObject>(*railCell)->Save);
    const Vector2 railBegin = CellArea{rail.Grid}.Middle(), railEnd = CellArea{rail.TargetGrid}.Middle();
    const Vector2 direction = (railEnd - railBegin).Normalized();
    const bool isReversed = rider.RailRide->Mode == RailObjectMode::Reversed;
    DrawArrow(CellArea{rider.Grid()}.Middle(), isReversed ? -direction : direction, marks);
}

// Draws each side as a separate line, because a single line would have rounded corners.
void DrawSides(const std::vector<Vector2>& corners, EditorMarks& marks) {
    for (size_t i = 1; i < corners.size(); ++i) marks.DrawLine({corners[i - 1], corners[i]}, TriggerColor);
}

// Draws the rectangle in which the fan moves runners.
void ShowBlownArea(const UserWindmillSave& fan, Vector2 middle, EditorMarks& marks) {
    // The rectangle begins at the edge of the fan's cell. It is always two cells wide, and its length is the
    // setting `Width`. If the angle is 0, the fan blows to the left.
    const Vector2 direction = DirectionFromAngle(fan.Angle + 180);
    const Vector2 side{-direction.y, direction.x};
    const Vector2 begin = middle + direction * 0.5f, end = begin + direction * float(fan.Width);
    DrawSides({begin - side, end - side, end + side, begin + side, begin - side}, marks);
}

// Draws the circle that runners must enter to pass the checkpoint.
void ShowCheckPointReach(const UserCheckPointSave& checkPoint, Vector2 middle, EditorMarks& marks) {
    const float radius = CheckPoint::Reach(float(checkPoint.CheckPointSize));
    std::vector<Vector2> circle;
    for (int angle = 0; angle <= 360; angle += 10)
        circle.push_back(middle + DirectionFromAngle(float(angle)) * radius);
    DrawSides(circle, marks);
}

// Draws lines between linked teleports or gates. Also draws a line through the checkpoints, and one through
// the save points, in their order.
void ShowConnections(const EditedMap& map, EditorMarks& marks) {
    const auto connect = [&](const std::vector<Vector2Int>& cells, Color color) {
        std::vector<Vector2> points;
        for (const Vector2Int cell : cells)
            if (const PlacedObject* object = map.Find<PlacedObject>(cell))
                points.push_back(GetAreaOf(*object).Middle());
        if (points.size() > 1) marks.DrawLine(points, color);
    };
    const MapSetup& setup = map.Setup();
    for (const auto* links : {&setup.TeleportAreas, &setup.Waygates})
        for (const auto& [start, end] : *links) connect({start, end}, LinkColor);
    connect(setup.CheckPoints, RaceColor);
    connect(GetSavePoints(map), SpawnColor);
}

}  // namespace

void ShowEffectOnRunners(const PlacedObject& object, EditorMarks& marks) {
    const Vector2 middle = GetAreaOf(object).Middle();
    if (const auto* fan = std::get_if<UserWindmillSave>(&object.Save)) ShowBlownArea(*fan, middle, marks);
    if (const auto* checkPoint = std::get_if<UserCheckPointSave>(&object.Save))
        ShowCheckPointReach(*checkPoint, middle, marks);
    // A platform with the angle 0 lets runners through upwards. DirectionFromAngle needs 90 for that.
    if (const auto* platform = std::get_if<UserOneWayPlatformSave>(&object.Save))
        DrawArrow(middle, DirectionFromAngle(platform->Angle + 90), marks);
}

void ShowAnnotations(const EditedMap& map, EditorMarks& marks) {
    const MapSetup& setup = map.Setup();
    for (const auto& [cell, object] : map.All<PlacedObject>()) {
        if (const std::string label = LabelOf(object, setup); !label.empty())
            marks.DrawText(LabelPositionOf(object), label, LabelColorOf(object));
        if (const auto* start = std::get_if<UserSpawnPointSave>(&object.Save)) ShowStartCells(*start, marks);
        const bool ridesRail = object.RailRide.has_value();
        if (ridesRail)
            ShowRideDirection(map, object, marks);
        else if (object.Type() == InteractionType::MovingPlatform)
            ShowPath(object, marks);
    }
    ShowConnections(map, marks);
    ShowTriggerAreas(map, marks);
}

}  // namespace Orvanta
