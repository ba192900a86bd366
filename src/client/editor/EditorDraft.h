#pragma once

#include <optional>
#include <string>

#include "level/editor/EditedMap.h"

namespace Orvanta {

// Saves the map's unsaved changes as a draft, which the editor opens at the next start after a crash, a power
// cut or a closed window. The draft is also updated after an undo, so that it doesn't bring back undone
// changes.
class EditorDraft {
public:
    void Begin();                       // call it when the map has been opened, renamed or saved
    void Update(const EditedMap& map);  // call it in each frame
    void Save(const EditedMap& map);    // updates the draft now
    void Delete();

private:
    std::string _file;               // empty for maps of other players: saving one makes a copy
    std::optional<int> _savedState;  // the map's state in the draft; empty if none has been written
    double _lastSaveTime = 0;        // when Save last tried to write the draft
    double _lastCheckTime = 0;       // when Save last checked whether it has to be written
};

}  // namespace Orvanta
