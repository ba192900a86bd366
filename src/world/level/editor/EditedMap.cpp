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
        [&](auto& one) {
            if constexpr (requires { one.Grid; }) action(one);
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
void EditedMap::Put(Vector2Int cell, const std::optional<T>& value) {
    Cells<T>& all = std::get<Cells<T>>(_content);
    if (value)
        all.insert_or_assign(cell, *value);
    else
        all.erase(cell);
    std::get<Changed<T>>(_changed).At.insert(cell);
}

template <class T>
void EditedMap::Set(Vector2Int cell, std::optional<T> value) {
    if (!_running) throw std::logic_error("a map changes within an Edit");
    const T* now = Find<T>(cell);
    if (now ? value && *value == *now : !value) return;
    const auto [change, isFirst] = std::get<Changes<T>>(_running->What).try_emplace(cell);
    if (isFirst && now) change->second.Before = *now;
    change->second.After = value;
    Put(cell, value);
}
template void EditedMap::Set(Vector2Int, std::optional<Terrain>);
template void EditedMap::Set(Vector2Int, std::optional<PlacedObject>);
template void EditedMap::Set(Vector2Int, std::optional<PlacedDecoration>);
template void EditedMap::Set(Vector2Int, std::optional<MapSetup>);

// ------------------------------------------------------------------------------------------- history

EditedMap::Edit::Edit(EditedMap& map) : _map(map), _errors(std::uncaught_exceptions()) {
    if (_map._depth++ == 0) _map._running.emplace();
}

EditedMap::Edit::~Edit() {
    if (--_map._depth == 0) _map.EndEdit(std::uncaught_exceptions() > _errors);
}

EditedMap::Trial::Trial(EditedMap& map) : _map(map), _changed(map._changed) {
    if (_map._depth++ > 0) throw std::logic_error("a trial isn't part of an edit");
    _map._running.emplace();
}

EditedMap::Trial::~Trial() {
    --_map._depth;
    const Record done = std::move(*_map._running);
    _map._running.reset();
    _map.Apply(done, false);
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

EditedMap EditedMap::Trial::WhatComes() const {
    EditedMap comes;
    {
        const Edit all(comes);
        comes.SetSetup(_map.Setup());
        const auto add = [&comes]<class T>(const Changes<T>& changes) {
            if constexpr (!std::is_same_v<T, MapSetup>)
                for (const auto& [cell, change] : changes)
                    if (change.After && IsNew(change.Before, *change.After)) comes.Set<T>(cell, change.After);
        };
        std::apply([&add](const auto&... changes) { (add(changes), ...); }, _map._running->What);
    }
    return comes;
}

std::vector<PlacedObject> EditedMap::Trial::WhatGoes() const {
    std::vector<PlacedObject> goes;
    for (const auto& [cell, change] : std::get<Changes<PlacedObject>>(_map._running->What))
        if (change.Before && (!change.After || change.After->Type() != change.Before->Type()))
            goes.push_back(*change.Before);
    return goes;
}

void EditedMap::EndEdit(bool hasFailed) {
    Record done = std::move(*_running);
    _running.reset();
    if (hasFailed) return Apply(done, false);

    // Ignore changes that were reverted within the edit.
    const bool isEmpty = std::apply(
        [](auto&... changes) {
            (std::erase_if(changes, [](const auto& one) { return one.second.Before == one.second.After; }),
                ...);
            return (changes.empty() && ...);
        },
        done.What);
    if (isEmpty) return;
    done.StateBefore = _state;
    done.StateAfter = _state = ++_lastState;
    _undoRecords.push_back(std::move(done));
    _redoRecords.clear();
}

void EditedMap::ForgetHistory() {
    _undoRecords.clear();
    _redoRecords.clear();
    SaveRecord();
}

void EditedMap::Apply(const Record& record, bool forward) {
    std::apply(
        [&](const auto&... changes) {
            const auto apply = [&](const auto& layer) {
                for (const auto& [cell, change] : layer) Put(cell, forward ? change.After : change.Before);
            };
            (apply(changes), ...);
        },
        record.What);
}

bool EditedMap::Undo() {
    if (_undoRecords.empty()) return false;
    Apply(_undoRecords.back(), false);
    _state = _undoRecords.back().StateBefore;
    _redoRecords.push_back(std::move(_undoRecords.back()));
    _undoRecords.pop_back();
    return true;
}

bool EditedMap::Redo() {
    if (_redoRecords.empty()) return false;
    Apply(_redoRecords.back(), true);
    _state = _redoRecords.back().StateAfter;
    _undoRecords.push_back(std::move(_redoRecords.back()));
    _redoRecords.pop_back();
    return true;
}

}  // namespace Orvanta
