#pragma once

#include <optional>
#include <string>

#include "level/editor/EditedMap.h"

namespace Orvanta {

// Saves the map's unsaved changes as a draft. After a crash, a power cut or a closed window, the editor opens
// the draft when the player continues with the map. The draft is also updated after an undo, so that undone
// changes don't come back.
class EditorDraft {
public:
    // Sets the path for the draft. If the map has unsaved changes, the next SaveOrDelete writes them there,
    // even if it has already written them to the previous path. Call this when the map has been opened,
    // renamed or saved.
    void SetFile(std::string path);
    // Calls SaveOrDelete at most every two seconds, or at once if the map has no unsaved changes. Call this
    // in each frame.
    void SaveWhenDue(const EditedMap& map);
    // Writes the draft if it isn't up to date. Deletes it if the map has no unsaved changes.
    void SaveOrDelete(const EditedMap& map);
    void Delete();

private:
    void Write(const EditedMap& map);

    std::string _file;                 // empty for maps of other players, which have no draft
    std::optional<int> _stateInDraft;  // the map's state in the draft; empty if none has been written
    // With these times, SaveWhenDue limits how often the draft is written, and how often it is checked
    // whether the file still exists.
    double _lastWriteTime = 0, _lastFileCheckTime = 0;
};

}  // namespace Orvanta
