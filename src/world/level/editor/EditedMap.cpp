#include "level/editor/EditedMap.h"

#include <algorithm>
#include <exception>
#include <stdexcept>

namespace Orvanta {

// ------------------------------------------------------------------------------------------- objects

InteractionType PlacedObject::Type() const {
    constexpr InteractionType types[] = {
        InteractionType::MAX,
#define MAP_OBJECT(kind, number, saves, Save) InteractionType::kind,
#include "data/maps/MapObjects.inc"
    };
    return types[Save.index()];
}

template <class Action>
static void WithSave(auto& save, Action&& action) {
    std::visit(
        [&](auto& alternative) {
            if constexpr (requires { alternative.Grid; }) action(alternative);
        },
        save);
}

Vector2Int PlacedObject::Grid() const {
    Vector2Int cell;
    WithSave(Save, [&](const auto& save) { cell = save.Grid; });
    return cell;
}

void PlacedObject::SetGrid(Vector2Int cell) {
    WithSave(Save, [&](auto& save) { save.Grid = {cell.x, cell.y}; });
    for (UserBotTriggerSave& trigger : MoreTriggers) trigger.Grid = {cell.x, cell.y};
}

template <class Save>
static bool IsSameRecord(const Save& a, const Save& b) {
    return MapRecords::IsSame(MapRecords::ClassOf<Save>(), &a, &b);
}

bool operator==(const PlacedObject& a, const PlacedObject& b) {
    if (a.Save.index() != b.Save.index() || a.Rides != b.Rides) return false;
    bool same = std::ranges::equal(a.MoreTriggers, b.MoreTriggers, IsSameRecord<UserBotTriggerSave>);
    WithSave(a.Save,
        [&]<class Save>(const Save& save) { same = same && IsSameRecord(save, std::get<Save>(b.Save)); });
    return same;
}

// ------------------------------------------------------------------------------------------- content

template <class T>
void EditedMap::SetWithoutRecord(Vector2Int cell, const std::optional<T>& value) {
    Cells<T>& content = std::get<Cells<T>>(_content);
    if (value)
        content.insert_or_assign(cell, *value);
    else
        content.erase(cell);
    std::get<Changed<T>>(_changed).Cells.insert(cell);
}

template <class T>
void EditedMap::Set(Vector2Int cell, std::optional<T> value) {
    if (!_openEdit) throw std::logic_error("EditedMap can only be changed while an Edit is open");
    const T* current = Find<T>(cell);
    const bool isSame = current ? value && *value == *current : !value;
    if (isSame) return;
    const auto [change, isFirst] = std::get<Changes<T>>(_openEdit->AllChanges).try_emplace(cell);
    if (isFirst && current) change->second.Before = *current;
    change->second.After = value;
    SetWithoutRecord(cell, value);
}
template void EditedMap::Set(Vector2Int, std::optional<Terrain>);
template void EditedMap::Set(Vector2Int, std::optional<PlacedObject>);
template void EditedMap::Set(Vector2Int, std::optional<PlacedDecoration>);
template void EditedMap::Set(Vector2Int, std::optional<MapSetup>);

// ------------------------------------------------------------------------------------------- history

EditedMap::Edit::Edit(EditedMap& map) : _map(map), _exceptionCount(std::uncaught_exceptions()) {
    if (_map._depth++ == 0) _map._openEdit.emplace();
}

EditedMap::Edit::~Edit() {
    const bool hasFailed = std::uncaught_exceptions() > _exceptionCount;
    if (--_map._depth == 0) _map.EndEdit(hasFailed);
}

EditedMap::Trial::Trial(EditedMap& map) : _map(map), _changed(map._changed) {
    if (_map._depth > 0) throw std::logic_error("a Trial can't begin while an Edit or another Trial is open");
    ++_map._depth;
    _map._openEdit.emplace();
}

EditedMap::Trial::~Trial() {
    --_map._depth;
    const Record done = std::move(*_map._openEdit);
    _map._openEdit.reset();
    _map.Revert(done);
    _map._changed = std::move(_changed);
}

// Ground isn't new if only its style has changed, to fit new neighbours.
static bool IsNew(const std::optional<Terrain>& before, Terrain after) {
    if (before) after.ID = before->ID;
    return before != after;
}
template <class T>
static bool IsNew(const std::optional<T>& before, const T& after) {
    return before != after;
}

EditedMap EditedMap::Trial::AddedContent() const {
    EditedMap added;
    {
        const Edit edit(added);
        added.SetSetup(_map.Setup());
        const auto addNew = [&added]<class T>(const Changes<T>& changes) {
            if constexpr (!std::is_same_v<T, MapSetup>)
                for (const auto& [cell, change] : changes)
                    if (change.After && IsNew(change.Before, *change.After)) added.Set<T>(cell, change.After);
        };
        std::apply([&addNew](const auto&... changes) { (addNew(changes), ...); }, _map._openEdit->AllChanges);
    }
    return added;
}

std::vector<PlacedObject> EditedMap::Trial::RemovedObjects() const {
    std::vector<PlacedObject> removed;
    for (const auto& [cell, change] : std::get<Changes<PlacedObject>>(_map._openEdit->AllChanges))
        if (change.Before && (!change.After || change.After->Type() != change.Before->Type()))
            removed.push_back(*change.Before);
    return removed;
}

void EditedMap::EndEdit(bool hasFailed) {
    Record done = std::move(*_openEdit);
    _openEdit.reset();
    if (hasFailed) return Revert(done);

    // Ignore changes that were reverted within the edit.
    const auto isReverted = [](const auto& change) { return change.second.Before == change.second.After; };
    const bool isEmpty = std::apply(
        [&isReverted](auto&... changes) {
            (std::erase_if(changes, isReverted), ...);
            return (changes.empty() && ...);
        },
        done.AllChanges);
    if (isEmpty) return;
    done.StateBefore = _state;
    done.StateAfter = _state = ++_lastState;
    _undoRecords.push_back(std::move(done));
    _redoRecords.clear();
}

void EditedMap::ClearHistory() {
    _undoRecords.clear();
    _redoRecords.clear();
    SaveRecord();
}

void EditedMap::Repeat(const Record& record) {
    const auto repeat = [this](const auto& changes) {
        for (const auto& [cell, change] : changes) SetWithoutRecord(cell, change.After);
    };
    std::apply([&repeat](const auto&... changes) { (repeat(changes), ...); }, record.AllChanges);
}

void EditedMap::Revert(const Record& record) {
    const auto revert = [this](const auto& changes) {
        for (const auto& [cell, change] : changes) SetWithoutRecord(cell, change.Before);
    };
    std::apply([&revert](const auto&... changes) { (revert(changes), ...); }, record.AllChanges);
}

bool EditedMap::Undo() {
    if (_undoRecords.empty()) return false;
    Revert(_undoRecords.back());
    _state = _undoRecords.back().StateBefore;
    _redoRecords.push_back(std::move(_undoRecords.back()));
    _undoRecords.pop_back();
    return true;
}

bool EditedMap::Redo() {
    if (_redoRecords.empty()) return false;
    Repeat(_redoRecords.back());
    _state = _redoRecords.back().StateAfter;
    _undoRecords.push_back(std::move(_redoRecords.back()));
    _redoRecords.pop_back();
    return true;
}

}  // namespace Orvanta
