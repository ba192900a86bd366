#pragma once

#include <optional>
#include <string>
#include <vector>

#include "core/Vector.h"
#include "data/maps/InteractionType.h"
#include "foundations/Singleton.h"
#include "tasks/Task.h"

namespace Orvanta {

// What is being tried in the test room, and all that can be done there. It outlives the room's levels.
class TestRoomData final : public Singleton<TestRoomData> {
public:
    int Level = 1;  // of runners; of power-ups as far as they go
    std::string LevelAssetPathKey = "maps/test_room";

    // --- power-ups, for the player's runner
    void GetItem(int itemId);
    void ChangeUsingItemState(bool repeats);  // he uses the latest one again and again
    float RepeatInterval = 3;                 // seconds

    // --- runners
    void ChangeHero(int heroId) const;  // whom the player runs as
    void SpawnDummyHero(int heroId);    // one who only stands there
    static void DespawnAllDummyHero();

    // --- things, in front of the runner
    static void PlaceObject(InteractionType kind, std::string_view subType = {});
    static void PlaceTemplate(const std::string& key);
    static std::vector<std::string> Effects();       // by their paths
    void ShowEffect(const std::string& path) const;  // as if it came from the player

    // --- levels
    bool ShowCheckpointMarkers = false;  // where the player's runner has to go next
    bool ShowWireBoostRange = false;     // where he lets go of a swing best
    bool ShowSpawnPoints = false;        // where runners start
    bool ShowRunnerMarkers = false;      // where the rules have him
    void ChangeMap(std::string key);
    // The same one anew, with what has been saved since; the runner goes on where he is.
    void ReloadTrack();
    bool TakeSavedContent();  // tables, templates, maps; true if there is something new
    std::optional<Vector2> TakePlace() { return std::exchange(_place, {}); }

private:
    int ItemLevel() const;
    Task<> UseRepeatedly();

    int _itemID = 0;
    int _dummies = 0;
    CancelSource _tokenSource;
    std::optional<Vector2> _place;
};

}  // namespace Orvanta
