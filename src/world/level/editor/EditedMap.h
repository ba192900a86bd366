#pragma once

#include <map>
#include <optional>
#include <set>
#include <tuple>
#include <variant>
#include <vector>

#include "data/maps/TileType.h"
#include "level/format/UserLevelData.h"

namespace Orvanta {

struct CellOrder {
    bool operator()(Vector2Int a, Vector2Int b) const { return a.y != b.y ? a.y < b.y : a.x < b.x; }
};
template <class T>
using Cells = std::map<Vector2Int, T, CellOrder>;
using CellSet = std::set<Vector2Int, CellOrder>;

// --- what stands on the cells of a map. All of these are plain values.

struct Terrain {
    Orvanta::TileType TileType = Orvanta::TileType::Block;
    TileBlockType BlockType = TileBlockType::NONE;    // of blocks, ramps and eaves
    ClimbDirection Direction = ClimbDirection::None;  // of walls to climb
    int32_t ID = 0;                                   // its place in the theme's list of styles
    friend bool operator==(const Terrain&, const Terrain&) = default;
};

// An object's settings, as map files keep them. Which one it is says the object's kind.
using InteractionSave = std::variant<std::monostate
#define MAP_OBJECT(kind, number, saves, Save) , Save
#include "data/maps/MapObjects.inc"
    >;

struct PlacedObject {
    InteractionSave Save;
    struct Ride {
        RailObjectMode Mode = RailObjectMode::Normal;
        bool IsRailStartOnTouch = false;
        friend bool operator==(const Ride&, const Ride&) = default;
    };
    std::optional<Ride> Rides;                     // along the rail on whose middle it stands
    std::vector<UserBotTriggerSave> MoreTriggers;  // bots may have to turn and jump on one cell

    InteractionType Type() const;
    Vector2Int Grid() const;
    void SetGrid(Vector2Int cell);
    friend bool operator==(const PlacedObject& a, const PlacedObject& b);
};

struct PlacedDecoration {
    int32_t ID = 0;
    float Angle = 0;
    friend bool operator==(const PlacedDecoration&, const PlacedDecoration&) = default;
};

// What a map has but once.
struct MapSetup {
    using Link = std::pair<Vector2Int, Vector2Int>;  // the cells of two objects

    UserLevelDataFlag FlagData = UserLevelDataFlag::None;
    int32_t ThemeID = 0;
    Orvanta::ModeType ModeType = Orvanta::ModeType::TimeAttack;
    Orvanta::CameraMode CameraMode = Orvanta::CameraMode::Personal;
    bool DeadZoneOn = true;
    std::string Behind, DocId;             // what is seen far behind it goes by them
    std::optional<Vector2Int> SpawnPoint;  // the one that can't be erased
    std::vector<Vector2Int> CheckPoints;   // in the order of the race
    std::vector<Link> PathBlockers, TeleportAreas, Waygates;
    friend bool operator==(const MapSetup&, const MapSetup&) = default;
};

// A map while it is built, without anything to be seen. All of it changes through `Set`, within an `Edit`, so each edit can be
// taken back, whatever it did:
//
//     const EditedMap::Edit edit(map);
//     map.Set<Terrain>({3, 4}, Terrain{});
//     map.Set<PlacedObject>({3, 5}, {});  // gone
class EditedMap {
    template <class T>
    struct Changed {
        CellSet At;
    };
    template <template <class> class Of>
    using OfEach = std::tuple<Of<Terrain>, Of<PlacedObject>, Of<PlacedDecoration>, Of<MapSetup>>;

public:
    template <class T>
    const Cells<T>& All() const {
        return std::get<Cells<T>>(_content);
    }
    template <class T>
    const T* Find(Vector2Int cell) const {
        const auto found = All<T>().find(cell);
        return found == All<T>().end() ? nullptr : &found->second;
    }
    template <class T>
    void Set(Vector2Int cell, std::optional<T> value);

    const MapSetup& Setup() const { return All<MapSetup>().begin()->second; }
    void SetSetup(MapSetup setup) { Set<MapSetup>({}, std::move(setup)); }

    // All that changes while it lives is one step back. One inside another belongs to it. After an error, nothing has changed.
    class Edit {
    public:
        explicit Edit(EditedMap& map);
        ~Edit();
        Edit(const Edit&) = delete;
        Edit& operator=(const Edit&) = delete;

    private:
        EditedMap& _map;
        int _errors;
    };

    // Finds out what an edit would do. All of it is taken back when this ends, and whoever shows the map doesn't hear of it.
    class Trial {
    public:
        explicit Trial(EditedMap& map);
        ~Trial();
        Trial(const Trial&) = delete;
        Trial& operator=(const Trial&) = delete;

        EditedMap WhatComes() const;                 // what would be new or other than now, and nothing else
        std::vector<PlacedObject> WhatGoes() const;  // what would leave its cell to others, or empty

    private:
        EditedMap& _map;
        OfEach<Changed> _changed;
    };

    bool Undo();  // false if there is nothing to take back
    bool Redo();
    bool CanUndo() const { return !_undoRecords.empty(); }
    bool CanRedo() const { return !_redoRecords.empty(); }
    int State() const { return _state; }  // another one whenever anything is other than before
    bool IsRequireSave() const { return _state != _savedState; }  // the map differs from what was saved last
    void SaveRecord() { SaveRecord(_state); }
    void SaveRecord(int state) { _savedState = state; }  // it was so when the save began
    void ForgetSave() { _savedState = -1; }              // nobody has saved what is there now

    void ForgetHistory();  // what is there now is what there was from the start

    // The cells that look different since somebody has last asked. For the one who shows the map.
    template <class T>
    CellSet TakeChanged() {
        return std::exchange(std::get<Changed<T>>(_changed), {}).At;
    }

private:
    template <class T>
    struct Change {
        std::optional<T> Before, After;
    };
    template <class T>
    using Changes = Cells<Change<T>>;

    struct Record {
        OfEach<Changes> What;
        int StateBefore, StateAfter;
    };

    template <class T>
    void Put(Vector2Int cell, const std::optional<T>& value);
    void Apply(const Record& record, bool forward);
    void EndEdit(bool hasFailed);

    OfEach<Cells> _content{{}, {}, {}, {{Vector2Int(), MapSetup()}}};
    OfEach<Changed> _changed;
    std::vector<Record> _undoRecords, _redoRecords;
    std::optional<Record> _running;
    int _depth = 0;  // of edits within edits
    int _state = 0, _lastState = 0, _savedState = 0;
};

}  // namespace Orvanta
