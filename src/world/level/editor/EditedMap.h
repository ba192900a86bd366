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

// --- The content of a map. All of these types are plain values.

struct Terrain {
    Orvanta::TileType TileType = Orvanta::TileType::Block;
    TileBlockType BlockType = TileBlockType::NONE;    // of blocks, ramps and eaves
    ClimbDirection Direction = ClimbDirection::None;  // of climbable walls
    int32_t StyleID = 0;                              // the index of its style in the theme's brush
    friend bool operator==(const Terrain&, const Terrain&) = default;
};

// An object's settings, as map files contain them. Each kind of object has its own type of settings;
// MapObjects.inc lists these types.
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
    std::optional<Ride> RailRide;  // empty unless the object rides a rail, whose middle is on its cell
    // Further bot triggers that are combined with this one, on the same cell. For example, one can make bots
    // turn there, and another one jump.
    std::vector<UserBotTriggerSave> CombinedBotTriggers;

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

// The settings of the whole map, and the relations between its objects.
struct MapSetup {
    struct Link {
        Vector2Int Start, End;  // the cells of two objects
        bool Has(Vector2Int object) const { return object == Start || object == End; }
        friend bool operator==(const Link&, const Link&) = default;
    };

    UserLevelDataFlag FlagData = UserLevelDataFlag::None;
    int32_t ThemeID = 0;
    Orvanta::ModeType ModeType = Orvanta::ModeType::TimeAttack;
    Orvanta::CameraMode CameraMode = Orvanta::CameraMode::Personal;
    bool DeadZoneOn = true;
    std::string Behind, DocId;             // these determine the background, see Scenery
    std::optional<Vector2Int> SpawnPoint;  // where the race starts; can't be erased
    std::vector<Vector2Int> CheckPoints;   // in the order of the race
    std::vector<Link> PathBlockers, TeleportAreas, Waygates;
    friend bool operator==(const MapSetup&, const MapSetup&) = default;
};

// A map in the level editor, without anything that displays it. Its content can only be changed while an
// `UndoStep` exists, so that every edit can be undone:
//
//     const EditedMap::UndoStep undoStep(map);
//     map.Set<Terrain>({3, 4}, Terrain{});
//     map.Remove<PlacedObject>({3, 5});
class EditedMap {
    // The cells on which content of the type T has changed.
    template <class T>
    struct Changed {
        CellSet Cells;
    };
    // For example, OfEach<Cells> is a tuple of Cells<Terrain>, Cells<PlacedObject> and so on.
    template <template <class> class Container>
    using OfEach = std::tuple<Container<Terrain>, Container<PlacedObject>, Container<PlacedDecoration>,
        Container<MapSetup>>;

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
    template <class T>
    void Remove(Vector2Int cell) {
        Set<T>(cell, std::nullopt);
    }

    // The setup is stored as content of the cell (0, 0), so that its changes are undone like all others.
    const MapSetup& Setup() const { return All<MapSetup>().begin()->second; }
    void SetSetup(MapSetup setup) { Set<MapSetup>({}, std::move(setup)); }

    // The map can only be changed while an UndoStep or a TemporaryEdit exists. Undo reverts all changes that
    // were made during an UndoStep at once. An UndoStep that is created while another one exists becomes a
    // part of that one. If an exception destroys the outermost UndoStep, its changes are reverted.
    class UndoStep {
    public:
        explicit UndoStep(EditedMap& map);
        ~UndoStep();
        UndoStep(const UndoStep&) = delete;
        UndoStep& operator=(const UndoStep&) = delete;

    private:
        EditedMap& _map;
        int _exceptionCount;
    };

    // Allows changes as an UndoStep does, but only to find out what an edit would do. The destructor reverts
    // all changes, and TakeChanged doesn't report them.
    class TemporaryEdit {
    public:
        explicit TemporaryEdit(EditedMap& map);
        ~TemporaryEdit();
        TemporaryEdit(const TemporaryEdit&) = delete;
        TemporaryEdit& operator=(const TemporaryEdit&) = delete;

        EditedMap AddedContent() const;  // returns a map with only the new and changed content
        // Returns the removed objects, and those that were replaced by an object of another type.
        std::vector<PlacedObject> RemovedObjects() const;

    private:
        EditedMap& _map;
        OfEach<Changed> _changedBefore;  // what TakeChanged would have returned before the edit
    };

    bool Undo();  // returns false if there is nothing to undo
    bool Redo();
    bool CanUndo() const { return !_undoRecords.empty(); }
    bool CanRedo() const { return !_redoRecords.empty(); }
    int State() const { return _state; }  // a number that identifies the current content
    bool IsRequireSave() const { return _state != _savedState; }  // true if there are unsaved changes
    void SaveRecord() { MarkSaved(_state); }
    void MarkSaved(int state) { _savedState = state; }  // from now on, this state counts as saved
    void MarkUnsaved() { _savedState = NoState; }       // no state counts as saved any more

    void ClearHistory();  // clears undo and redo; the current content counts as saved

    // Returns the cells that have changed since the last call. Because it returns each change only once, only
    // EditorStage, which displays the map, should call it.
    template <class T>
    CellSet TakeChanged() {
        CellSet changedCells;
        std::swap(changedCells, std::get<Changed<T>>(_changed).Cells);
        return changedCells;
    }

private:
    template <class T>
    struct Change {
        std::optional<T> Before, After;
    };
    template <class T>
    using Changes = Cells<Change<T>>;

    // An edit that can be undone and redone.
    struct Record {
        OfEach<Changes> AllChanges;
        int StateBefore, StateAfter;
    };

    template <class T>
    void SetWithoutRecord(Vector2Int cell, const std::optional<T>& value);
    void Repeat(const Record& record);
    void Revert(const Record& record);
    void EndEdit(bool hasFailed);

    OfEach<Cells> _content{{}, {}, {}, {{Vector2Int(), MapSetup()}}};  // empty except for a default setup
    OfEach<Changed> _changed;
    std::vector<Record> _undoRecords, _redoRecords;
    // What has changed since the outermost UndoStep or the TemporaryEdit began.
    std::optional<Record> _openEdit;
    int _openEditCount = 0;  // of existing UndoSteps and TemporaryEdits
    static constexpr int NoState = -1;
    int _state = 0;
    int _highestState = 0;  // the highest number that a state has got
    int _savedState = 0;
};

}  // namespace Orvanta
