#pragma once

#include <string>
#include <vector>

#include "level/editor/EditedMap.h"
#include "tasks/Task.h"

// The files of the map that the editor has open, on this device and in the map store.
//
// Several windows and devices can edit the same map. So Save only replaces a version in the store that this
// editor has opened or uploaded, and throws MapStoreInterface::Conflict if there is any other.
namespace Orvanta::EditorFiles {

// Which map the editor opens and saves. Kept in memory only, so that a start after a crash doesn't reuse it.
struct Order {
    std::string CustomLevelName, CustomLevelCreatorId;
    bool IsCreateNewMap = false;  // reset when the editor has opened
};
void Give(Order order);

std::string MapName();
std::string DocId();

struct Opened {
    EditedMap Map;
    std::vector<std::string> KnownChecksums;  // of the versions in the store that Save may replace
    std::string Greeting;                     // a message for the player
    bool IsDraft = false;                     // has unsaved changes from an earlier session
};
// Returns a new map, or the draft or saved state of an existing one. Throws if the existing map can't be
// read: if the editor opened an empty map instead, the next save would overwrite the existing one.
Task<Opened> Open();

// Updates the local copy of one of the player's maps from the store.
Task<> Renew(std::string mapName);

// Throws MalformedMap if the map has content that the game can't show.
Task<Opened> ReadSaved(std::string creatorId, std::string mapName);
// Returns the draft, else the newest saved version.
Task<Opened> ReadNewest(std::string creatorId, std::string mapName);

// Makes the open map a new one with this name; the old one stays as it was last saved. Call it before Save,
// so that a retry after a failed save reuses the new name instead of making another copy. Returns false if
// the map has this name already.
bool Rename(const std::string& mapName);
Task<> Save(const EditedMap& map, std::string picture);

// A draft is the map with its unsaved changes. It is left behind if the editor ends without the player
// leaving it: after a crash, a power cut, a closed window or a forced sign-out.
std::string DraftFile();  // empty for maps of other players: saving one makes a copy
bool KeepDraft(const EditedMap& map, const std::string& file);  // false if it can't be written
struct Draft {
    std::string MapName;
    ModeType Mode;
};
std::vector<Draft> FindDrafts();  // of the player's maps
bool HasDraft(const std::string& mapName);

// Deletes all local files of one of the player's maps.
void Forget(const std::string& mapName);

}  // namespace Orvanta::EditorFiles
