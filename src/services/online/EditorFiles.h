#pragma once

#include <string>
#include <vector>

#include "level/editor/EditedMap.h"
#include "tasks/Task.h"

// The files of the map that the editor has open, on this device and in the map store.
//
// Several windows and devices can edit the same map. To protect their changes, Save only replaces versions in
// the map store that this editor has opened or uploaded. If the store has another version, Save throws
// MapStoreInterface::Conflict.
namespace Orvanta::EditorFiles {

// --- the open map

// Identifies the map that the editor opens and saves. This choice is only kept in memory, so that it doesn't
// affect the next start of the game.
struct MapChoice {
    std::string CustomLevelName, CustomLevelCreatorId;
    bool IsCreateNewMap = false;  // OpenChosenMap sets this to false
};
void ChooseMap(MapChoice choice);

std::string MapName();
std::string DocId();

struct OpenedMap {
    EditedMap Map;
    std::vector<std::string> ReplaceableVersions;  // checksums of the versions that Save may replace
    std::string Greeting;                          // a message for the player
    bool IsDraft = false;  // whether the map has unsaved changes from an earlier session
};
// Opens the chosen map: a new map, or the draft or saved version of an existing one. Throws if the existing
// map can't be read. If the editor opened an empty map instead, the next save would overwrite the existing
// map.
Task<OpenedMap> OpenChosenMap();

// Like "Save as" in other programs: from now on, the open map is a new map with this name. The old map stays
// as it was last saved. Returns false if the map already has this name. Call this function before Save. If
// Save fails, the map keeps the new name, so the next attempt doesn't make another copy.
bool SetMapName(const std::string& newMapName);
Task<> Save(const EditedMap& map, std::string picture);

// --- any map

// Downloads one of the player's maps if the map store has another version than this device.
Task<> UpdateLocalCopy(std::string mapName);

// Returns the saved map from this device. Downloads it first if this device has no copy. Throws MalformedMap
// if the map has content that the game can't show.
Task<OpenedMap> ReadSaved(std::string creatorId, std::string mapName);
// Returns the map's draft if there is one, and otherwise the saved map. If the map belongs to the player,
// updates the local copy first.
Task<OpenedMap> ReadNewest(std::string creatorId, std::string mapName);

// Deletes all local files of one of the player's maps, including its draft.
void DeleteLocalFiles(const std::string& mapName);

// --- drafts

// A draft is a map with unsaved changes. The editor deletes it when the player leaves the editor. So a draft
// is only left over after a crash, a power cut, a closed window or a forced sign-out.
struct Draft {
    std::string MapName;
    ModeType Mode;
    int64_t LastChange;  // a FileTime
};
// Returns the path for the draft of the open map. Empty if the map belongs to another player. If the player
// changes such a map, nothing is stored until the player saves it as a new map.
std::string DraftFile();
bool SaveDraft(const EditedMap& map, const std::string& file);  // returns false if the file can't be written
std::vector<Draft> FindDrafts();  // returns the drafts of the player's maps, the newest first
bool HasDraft(const std::string& mapName);

}  // namespace Orvanta::EditorFiles
