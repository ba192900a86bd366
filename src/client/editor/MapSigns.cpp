/*
 * Labels the map's objects with short texts and joins related ones with coloured lines. ShowSigns
 * asks SignOf for the text of each object, then draws the ways between linked cells, checkpoints
 * and save points, and ends with ShowTriggers. Nothing is kept between calls: everything is worked
 * out again from the map's setup and the objects' saves.
 */
#include "editor/MapSigns.h"

#include <algorithm>

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "editor/EditorMarks.h"
#include "level/editor/EditorRules.h"

namespace Orvanta {

namespace {

constexpr Color LinkColor{0.7f, 0.4f, 1, 1}, TriggerColor{1, 0.6f, 0.2f, 1}, RaceColor{1, 0.85f, 0.25f, 0.8f},
    SaveColor{0.4f, 0.75f, 1, 0.8f};

std::string SignOf(const PlacedObject& object, const MapSetup& setup) {
    if (object.Type() == InteractionType::SpawnPoint) return LocalizationManager::Get("editor_start");
    if (object.Type() == InteractionType::CheckPoint) {
        // The number is the cell's position in the setup's list, counted from 1, so the third
        // entry shows "3". The list must contain the cell, because a missing one would get the
        // list's size plus one.
        const auto place = std::ranges::find(setup.CheckPoints, object.Grid());
        return Format("{0}", place - setup.CheckPoints.begin() + 1);
    }
    if (const auto* point = std::get_if<UserSavePointSave>(&object.Save))
        return Format("SP {0}", point->Index);
    std::string sign;
    const auto add = [&sign](const UserBotTriggerSave& trigger) {
        // Indexed by the value of BotTriggerType, so the order must match that enum, and a new
        // value needs a sign here.
        constexpr const char* signs[] = {"◀", "▶", "▲"};
        sign += signs[size_t(trigger.BotTriggerType)];
    };
    if (const auto* trigger = std::get_if<UserBotTriggerSave>(&object.Save)) add(*trigger);
    for (const UserBotTriggerSave& trigger : object.MoreTriggers) add(trigger);
    return sign;
}

std::vector<Vector2Int> SavePointsOf(const EditedMap& map) {
    // The map sorts by Index: save points 5, 2 and 9 are joined as 2, 5, 9. If two share an Index,
    // emplace keeps the first one found.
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
        marks.Frame(GetAreaOf(object), TriggerColor, 0.08f);
        // Searches all objects for each area, because one area can start several fans. A fan whose
        // IsTriggerAction is off gets no line, even if its TriggerID matches.
        for (const auto& [at, other] : map.All<PlacedObject>())
            if (const auto* fan = std::get_if<UserWindmillSave>(&other.Save);
                fan && fan->IsTriggerAction && fan->TriggerID == area->TriggerID)
                marks.Way({GetAreaOf(object).Middle(), GetAreaOf(other).Middle()}, TriggerColor);
    }
}

}  // namespace

void ShowSigns(const EditedMap& map, EditorMarks& marks) {
    const MapSetup& setup = map.Setup();
    for (const auto& [cell, object] : map.All<PlacedObject>())
        if (const std::string sign = SignOf(object, setup); !sign.empty())
            marks.Write(GetAreaOf(object).Middle(), sign);

    const auto showWay = [&](const std::vector<Vector2Int>& cells, Color color) {
        std::vector<Vector2> way;
        // A cell without an object is skipped, so its neighbours are joined directly. With fewer
        // than two points left, nothing is drawn.
        for (const Vector2Int cell : cells)
            if (const PlacedObject* object = map.Find<PlacedObject>(cell))
                way.push_back(GetAreaOf(*object).Middle());
        if (way.size() > 1) marks.Way(way, color);
    };
    for (const auto* links : {&setup.TeleportAreas, &setup.Waygates})
        for (const auto& [start, end] : *links) showWay({start, end}, LinkColor);
    showWay(setup.CheckPoints, RaceColor);
    showWay(SavePointsOf(map), SaveColor);
    ShowTriggers(map, marks);
}

}  // namespace Orvanta
