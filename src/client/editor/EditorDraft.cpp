#include "editor/EditorDraft.h"

#include "core/Clock.h"
#include "core/Files.h"
#include "online/EditorFiles.h"

namespace Orvanta {

void EditorDraft::SetFile(std::string path) {
    _file = std::move(path);
    _stateInDraft.reset();
}

void EditorDraft::SaveWhenDue(const EditedMap& map) {
    constexpr double minInterval = 2;  // seconds
    // If the map hasn't changed since the last write, SaveOrDelete only checks whether the file still exists.
    // Such a check doesn't delay the next write.
    const bool hasChanged = _stateInDraft != map.State();
    const double lastTime = hasChanged ? _lastWriteTime : _lastFileCheckTime;
    const bool isDue = Time().UnscaledNow() > lastTime + minInterval;
    if (isDue || !map.IsRequireSave()) SaveOrDelete(map);
}

void EditorDraft::SaveOrDelete(const EditedMap& map) {
    if (_file.empty()) return;  // maps of other players have no draft
    const bool hasUnsavedChanges = map.IsRequireSave();
    if (!hasUnsavedChanges) {
        if (_stateInDraft) Delete();
        return;
    }
    _lastFileCheckTime = Time().UnscaledNow();  // for SaveWhenDue
    // The file may be missing, because another window deletes the draft when it saves the same map. This
    // window must then write its own changes again.
    const bool isUpToDate = _stateInDraft == map.State() && FileExists(_file);
    if (!isUpToDate) Write(map);
}

void EditorDraft::Write(const EditedMap& map) {
    _lastWriteTime = Time().UnscaledNow();
    const bool isWritten = EditorFiles::SaveDraft(map, _file);
    if (isWritten) _stateInDraft = map.State();
}

void EditorDraft::Delete() {
    if (!_file.empty()) DeleteFile(_file);
    _stateInDraft.reset();
}

}  // namespace Orvanta
