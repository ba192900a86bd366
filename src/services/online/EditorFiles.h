#pragma once

#include <string>

#include "level/editor/EditedMap.h"
#include "tasks/Task.h"

// The map that is being built, on this device and in the store.
namespace Orvanta::EditorFiles {

// Which one the editor opens, and saves. It isn't kept in a file: after a crash, another visit would follow an order that was
// given for this one.
struct Order {
    std::string CustomLevelName, CustomLevelCreatorId;
    bool IsCreateNewMap = false;  // for the next time that it opens
};
void Give(Order order);

std::string MapName();
std::string DocId();

struct Opened {
    EditedMap Map;
    std::string Greeting;  // what the player should know of it
    bool IsDraft = false;  // it was left without saving
};
// A new map, or as it was left. What can't be read is an error: whoever began anew instead would write over it with the next save.
Task<Opened> Open();

// One of the player's own maps. While there is a draft of it, what is here stays, too: the draft has begun with that.
// Whether that was since this device had it last, or since this window had it that builds on it.
Task<bool> WasSavedElsewhere(std::string mapName, bool isBuiltHere = false);
Task<> Renew(std::string mapName);  // fetches it if so

// A MalformedMap if there is something in it that the game can't show.
Task<EditedMap> ReadSaved(std::string creatorId, std::string mapName);
Task<EditedMap> ReadNewest(std::string creatorId, std::string mapName);  // with what wasn't saved, or saved elsewhere

// It goes on as another map of the player's, and the old one stays as it was saved. That comes before the save: if this breaks off, the
// next one finds what has arrived of it, and makes no further copy. False if it is the one that it was.
bool Rename(const std::string& mapName);
Task<> Save(const EditedMap& map, std::string picture);

// What has changed since the last save. Only a crash, a lost power or a closed window leaves it behind.
std::string DraftFile();  // none for maps of others, which can only be saved as one's own
bool KeepDraft(const EditedMap& map, const std::string& file);  // whether it could be written
struct Draft {
    std::string MapName;
    ModeType Mode;
};
std::vector<Draft> FindDrafts();  // of the player's maps
bool HasDraft(const std::string& mapName);

// All that this device has of one of the player's maps. Another one of that name begins anew.
void Forget(const std::string& mapName);

}  // namespace Orvanta::EditorFiles
