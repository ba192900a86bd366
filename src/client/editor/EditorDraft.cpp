#include "editor/EditorDraft.h"

#include "core/Clock.h"
#include "core/Files.h"
#include "online/EditorFiles.h"

namespace Orvanta {

void EditorDraft::Begin() {
    _file = EditorFiles::DraftFile();
    _savedState.reset();
}

void EditorDraft::Update(const EditedMap& map) {
    constexpr double minInterval = 2;  // seconds
    // If the map hasn't changed since the last write, Save only checks whether the file still exists.
    const bool isChanged = _savedState != map.State();
    const double lastTime = isChanged ? _lastWriteTime : _lastCheckTime;
    const bool isDue = Time().UnscaledNow() > lastTime + minInterval;
    if (isDue || !map.IsRequireSave()) Save(map);
}

void EditorDraft::Save(const EditedMap& map) {
    if (!map.IsRequireSave()) {
        if (_savedState) Delete();
        return;
    }
    _lastCheckTime = Time().UnscaledNow();
    // If another window saves the same map, it deletes the draft, although the draft contains changes that
    // are only in this window.
    const bool isFileLost = !_file.empty() && !FileExists(_file);
    const bool isDraftCurrent = _savedState == map.State() && !isFileLost;
    if (isDraftCurrent) return;
    if (EditorFiles::SaveDraft(map, _file)) _savedState = map.State();
    _lastWriteTime = Time().UnscaledNow();
}

void EditorDraft::Delete() {
    if (!_file.empty()) DeleteFile(_file);
    _savedState.reset();
}

}  // namespace Orvanta
