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
    const double lastTime = _savedState == map.State() ? _lastCheckTime : _lastSaveTime;
    if (!map.IsRequireSave() || Time().UnscaledNow() > lastTime + minInterval) Save(map);
}

void EditorDraft::Save(const EditedMap& map) {
    if (!map.IsRequireSave()) {
        if (_savedState) Delete();
        return;
    }
    _lastCheckTime = Time().UnscaledNow();
    // Another window that has saved this map has deleted the draft.
    const bool fileExists = _file.empty() || FileExists(_file);
    if (_savedState == map.State() && fileExists) return;
    if (EditorFiles::SaveDraft(map, _file)) _savedState = map.State();
    _lastSaveTime = Time().UnscaledNow();
}

void EditorDraft::Delete() {
    if (!_file.empty()) DeleteFile(_file);
    _savedState.reset();
}

}  // namespace Orvanta
