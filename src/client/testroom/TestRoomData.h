#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/Vector.h"
#include "data/maps/InteractionType.h"
#include "foundations/Singleton.h"
#include "tasks/Task.h"

namespace Orvanta {

// The settings and functions of the test room. The settings are kept when the room loads another level.
class TestRoomData final : public Singleton<TestRoomData> {
public:
    int Level = 1;  // of runners and items; items may have fewer levels
    std::string LevelAssetPathKey = "maps/test_room";

    // --- items of the player's runner
    void GetItem(int itemId);                 // chooses the item, and gives it to the player's runner
    void ChangeUsingItemState(bool repeats);  // starts or stops using the last item again and again
    float RepeatInterval = 3;                 // seconds between two uses

    // --- runners
    void ChangeHero(int heroId) const;  // replaces the player's runner
    void SpawnDummyHero(int heroId);    // adds a dummy, which is a runner that stands still
    static void DespawnAllDummyHero();

    // --- objects and effects, placed in front of the runner
    static void PlaceObject(InteractionType kind, std::string_view subType = {});
    static void PlaceTemplate(const std::string& key);
    static std::vector<std::string> Effects();       // returns their paths
    void ShowEffect(const std::string& path) const;  // shows the effect as if the player had caused it

    // --- levels
    bool ShowCheckpointMarkers = false;  // the next checkpoints of the player's runner
    bool ShowWireBoostRange = false;     // where letting go of the wire gives a boost
    bool ShowSpawnPoints = false;        // where runners start
    bool ShowRunnerMarkers = false;      // where the simulation has the runner
    void ChangeMap(std::string key);
    // Loads the current level again. The runner continues at the same place.
    void ReloadTrack();
    bool ReloadChangedContent();  // reloads changed tables, templates and maps; false if nothing has changed
    // Returns where the runner continues after ReloadTrack, and clears this position. Empty if the runner
    // begins at the start of the map.
    std::optional<Vector2> TakeReturnPosition() { return std::exchange(_returnPosition, {}); }

private:
    int ItemLevel() const;
    void GiveItemToRunner() const;  // gives the last chosen item to the player's runner
    Task<> UseRepeatedly();

    int _itemID = 0;  // the last chosen item; 0 if there is none yet
    int _dummyCount = 0;
    CancelSource _repeatedUse;               // cancels UseRepeatedly
    std::optional<Vector2> _returnPosition;  // see TakeReturnPosition
};

}  // namespace Orvanta
