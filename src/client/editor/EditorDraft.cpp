#include "editor/EditorDraft.h"

#include "core/Clock.h"
#include "core/Files.h"
#include "online/EditorFiles.h"

namespace Orvanta {

void EditorDraft::Begin() {
    _file = EditorFiles::DraftFile();
    _kept.reset();
}

void EditorDraft::Follow(const EditedMap& map) {
    constexpr double betweenDrafts = 2;  // seconds
    const double last = _kept == map.State() ? _lookedAt : _keptAt;
    if (!map.IsRequireSave() || Time().UnscaledNow() > last + betweenDrafts) Keep(map);
}

void EditorDraft::Keep(const EditedMap& map) {
    if (!map.IsRequireSave()) {
        if (_kept) Forget();
        return;
    }
    _lookedAt = Time().UnscaledNow();
    const bool isThere = _file.empty() || FileExists(_file);  // a window that saves the map deletes its draft
    if (_kept == map.State() && isThere) return;
    if (EditorFiles::KeepDraft(map, _file)) _kept = map.State();
    _keptAt = Time().UnscaledNow();
}

void EditorDraft::Forget() {
    if (!_file.empty()) DeleteFile(_file);
    _kept.reset();
}

}  // namespace Orvanta
