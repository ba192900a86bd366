/*
 * Changes the content of a map cell by cell and keeps the history for undo and redo. Set notes the
 * old and new value in the open edit, then writes through SetWithoutRecord, which also marks the
 * cell for the display. When the outermost UndoStep ends, the open edit becomes an undo record, or
 * is reverted after an exception. A TemporaryEdit uses the same open edit, but its destructor
 * reverts it.
 */
#include "level/editor/EditedMap.h"

#include <algorithm>
#include <exception>
#include <stdexcept>

namespace Orvanta {

// ------------------------------------------------------------------------------------------- objects

InteractionType PlacedObject::Type() const {
    // The order must match the alternatives of InteractionSave, as index() selects the entry. Both
    // expand MapObjects.inc after one entry for std::monostate, so the first listed kind has index
    // 1.
    constexpr InteractionType typesByIndex[] = {
        InteractionType::MAX,  // for std::monostate, an object without settings
#define MAP_OBJECT(kind, number, saves, Save) InteractionType::kind,
#include "data/maps/MapObjects.inc"
    };
    return typesByIndex[Save.index()];
}

// Calls `action` with the settings of an object, unless it has none.
template <class Action>
static void WithSettings(auto& settings, Action&& action) {
    std::visit(
        [&](auto& alternative) {
            if constexpr (requires { alternative.Grid; }) action(alternative);
        },
        settings);
}

Vector2Int PlacedObject::Grid() const {
    Vector2Int cell;
    WithSettings(Save, [&](const auto& save) { cell = save.Grid; });
    return cell;
}

void PlacedObject::SetGrid(Vector2Int cell) {
    WithSettings(Save, [&](auto& save) { save.Grid = {cell.x, cell.y}; });
    // Combined triggers hold their own copies of the cell, which must move along. The key under
    // which a map stores the object isn't changed here.
    for (UserBotTriggerSave& trigger : CombinedBotTriggers) trigger.Grid = {cell.x, cell.y};
}

template <class Save>
static bool IsSameRecord(const Save& a, const Save& b) {
    return MapRecords::IsSame(MapRecords::ClassOf<Save>(), &a, &b);
}

bool operator==(const PlacedObject& a, const PlacedObject& b) {
    // The types must be compared first, because std::get below throws if `b` holds settings of
    // another type.
    if (a.Save.index() != b.Save.index() || a.RailRide != b.RailRide) return false;
    if (!std::ranges::equal(a.CombinedBotTriggers, b.CombinedBotTriggers, IsSameRecord<UserBotTriggerSave>))
        return false;
    bool hasSameSettings = true;
    WithSettings(a.Save,
        [&]<class Save>(const Save& save) { hasSameSettings = IsSameRecord(save, std::get<Save>(b.Save)); });
    return hasSameSettings;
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
    if (!_openEdit) throw std::logic_error("EditedMap can only be changed while an UndoStep exists");
    const T* found = Find<T>(cell);
    const std::optional<T> currentValue = found ? std::optional(*found) : std::nullopt;
    // An equal value leaves no trace: no entry in the record and no changed cell.
    if (value == currentValue) return;
    Changes<T>& changes = std::get<Changes<T>>(_openEdit->AllChanges);
    const auto [entry, isFirstChangeOfCell] = changes.try_emplace(cell);
    Change<T>& change = entry->second;
    // Later changes of the cell keep the first Before. If a style goes from 0 to 2 and then to 5
    // in one step, the record holds 0 and 5, and undo returns to 0.
    if (isFirstChangeOfCell) change.Before = currentValue;
    change.After = value;
    SetWithoutRecord(cell, value);
}
// The header only declares Set, so a content type needs its instantiation here before other files
// can link to it.
template void EditedMap::Set(Vector2Int, std::optional<Terrain>);
template void EditedMap::Set(Vector2Int, std::optional<PlacedObject>);
template void EditedMap::Set(Vector2Int, std::optional<PlacedDecoration>);
template void EditedMap::Set(Vector2Int, std::optional<MapSetup>);

// ------------------------------------------------------------------------------------------- history

// Calls `action` once for each type of content, with the changes of that type.
template <class Tuple, class Action>
static void ForEachType(Tuple& allChanges, const Action& action) {
    std::apply([&action](auto&... changes) { (action(changes), ...); }, allChanges);
}

EditedMap::UndoStep::UndoStep(EditedMap& map) : _map(map), _exceptionCount(std::uncaught_exceptions()) {
    const bool isOutermost = _map._openEditCount == 0;
    if (isOutermost) _map._openEdit.emplace();
    ++_map._openEditCount;
}

EditedMap::UndoStep::~UndoStep() {
    // Compares with the count at construction, so that a step which begins and ends while an older
    // exception unwinds the stack isn't taken for failed: 1 then and 1 now is a success.
    const bool hasFailed = std::uncaught_exceptions() > _exceptionCount;
    --_map._openEditCount;
    const bool isOutermost = _map._openEditCount == 0;
    if (isOutermost) _map.EndEdit(hasFailed);
}

EditedMap::TemporaryEdit::TemporaryEdit(EditedMap& map) : _map(map), _changedBefore(map._changed) {
    // Throws before the count is raised, because the destructor doesn't run if the constructor
    // fails.
    if (_map._openEditCount > 0) throw std::logic_error("a TemporaryEdit can't begin during another edit");
    // With the count above 0, UndoSteps created during this edit are inner ones: their changes go
    // into it, and they add no undo records.
    ++_map._openEditCount;
    _map._openEdit.emplace();
}

EditedMap::TemporaryEdit::~TemporaryEdit() {
    --_map._openEditCount;
    const Record record = std::move(*_map._openEdit);
    _map._openEdit.reset();
    _map.Revert(record);
    // Must follow Revert, which marks the reverted cells as changed again.
    _map._changed = std::move(_changedBefore);
}

// True if the edit has added or changed the ground on a cell. A new style alone doesn't count, because the
// style also changes when only a neighbour has changed.
static bool IsNewOrChanged(const std::optional<Terrain>& previous, Terrain current) {
    if (previous) current.StyleID = previous->StyleID;
    return previous != current;
}
template <class T>
static bool IsNewOrChanged(const std::optional<T>& previous, const T& current) {
    return previous != current;
}

EditedMap EditedMap::TemporaryEdit::AddedContent() const {
    EditedMap added;
    const auto copyNewContent = [&added]<class T>(const Changes<T>& changes) {
        for (const auto& [cell, change] : changes)
            if (change.After && IsNewOrChanged(change.Before, *change.After))
                added.Set<T>(cell, change.After);
    };
    {
        const UndoStep undoStep(added);  // Set throws an error without one
        added.SetSetup(_map.Setup());
        const auto& changes = _map._openEdit->AllChanges;  // since this TemporaryEdit began
        copyNewContent(std::get<Changes<Terrain>>(changes));
        copyNewContent(std::get<Changes<PlacedObject>>(changes));
        copyNewContent(std::get<Changes<PlacedDecoration>>(changes));
    }
    return added;
}

std::vector<PlacedObject> EditedMap::TemporaryEdit::RemovedObjects() const {
    std::vector<PlacedObject> removed;
    for (const auto& [cell, change] : std::get<Changes<PlacedObject>>(_map._openEdit->AllChanges)) {
        if (!change.Before) continue;
        // An object that only got other settings wasn't removed. One that was taken from this cell
        // and set on another does count, because After is empty here.
        const bool hasSameType = change.After && change.After->Type() == change.Before->Type();
        if (!hasSameType) removed.push_back(*change.Before);
    }
    return removed;
}

void EditedMap::EndEdit(bool hasFailed) {
    Record record = std::move(*_openEdit);
    _openEdit.reset();
    if (hasFailed) return Revert(record);

    bool hasChanges = false;
    ForEachType(record.AllChanges, [&hasChanges](auto& changes) {
        const auto isReverted = [](const auto& entry) { return entry.second.Before == entry.second.After; };
        std::erase_if(changes, isReverted);  // these cells are the same as before the edit
        if (!changes.empty()) hasChanges = true;
    });
    // Returning here keeps the redo records and the state number if the edit had no effect.
    if (!hasChanges) return;

    // Each state of the map has a number, by which the editor knows whether this state was saved. The numbers
    // of undone states aren't used again, because one of them may be that of the saved state.
    const int newState = ++_highestState;
    // For example, after states 1 and 2, an undo returns to 1 and the next edit leads from 1 to 3.
    // If 2 was saved, the map still counts as unsaved.
    record.StateBefore = _state;
    record.StateAfter = newState;
    _state = newState;
    _undoRecords.push_back(std::move(record));
    // These records start from content that the new edit has replaced, so they no longer fit.
    _redoRecords.clear();
}

void EditedMap::ClearHistory() {
    _undoRecords.clear();
    _redoRecords.clear();
    SaveRecord();
}

void EditedMap::Repeat(const Record& record) {
    ForEachType(record.AllChanges, [this](const auto& changes) {
        for (const auto& [cell, change] : changes) SetWithoutRecord(cell, change.After);
    });
}

void EditedMap::Revert(const Record& record) {
    // Set can't be used here, as it needs an open edit. The order of the cells doesn't matter,
    // because a record holds a cell once per type.
    ForEachType(record.AllChanges, [this](const auto& changes) {
        for (const auto& [cell, change] : changes) SetWithoutRecord(cell, change.Before);
    });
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
    // The state gets its old number back, so a redo that returns to the saved state makes the map
    // count as saved again.
    _state = _redoRecords.back().StateAfter;
    _undoRecords.push_back(std::move(_redoRecords.back()));
    _redoRecords.pop_back();
    return true;
}

}  // namespace Orvanta
