/*
 * Edits the path of the object that EditedObject returns. Begin looks for a path point on the
 * pressed cell and keeps its index in _selectedPoint, Build moves that point or appends a new one,
 * and OnBuilt then selects an appended point. Path reads the points afresh on each call, so the
 * index is the only state kept here, and Erase and Clear reset it whenever they change the path.
 */
#include "editor/tools/PathTool.h"

#include <algorithm>

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "editor/EditorMarks.h"
#include "editor/UserLevelEditorController.h"
#include "level/editor/Paths.h"

namespace Orvanta {

std::string PathTool::Help() const {
    return LocalizationManager::Get("editor_path_desc");
}

std::vector<Vector2Int> PathTool::Path() const {
    return GetPath(EditedObject());
}

// Selects the point of the path on the pressed cell, if there is one.
void PathTool::Begin() {
    const std::vector<Vector2Int> path = Path();
    // If two points share the cell, this finds the first. Build searches in the same way, so the
    // selected point is also the one that moves.
    const auto point = std::ranges::find(path, _aim.Start);
    _selectedPoint.reset();
    if (point != path.end()) _selectedPoint = size_t(point - path.begin());
}

EditResult PathTool::Build(EditedMap& map, Vector2Int start, Vector2Int end) const {
    std::vector<Vector2Int> path = Path();
    const auto point = std::ranges::find(path, start);
    if (point == path.end())
        path.push_back(end);
    else
        *point = end;
    SetPath(map, ObjectCell(), path);
    return EditResult::Done;
}

void PathTool::OnBuilt() {
    // A moved point keeps its index. If a path of three points gets a fourth, index 3 is selected.
    if (!_selectedPoint) _selectedPoint = Path().size() - 1;  // the point that Build has added
}

void PathTool::Erase() {
    // CanErase compares the index with the current length of the path, which keeps the erase below
    // in range.
    if (!CanErase()) return;
    std::vector<Vector2Int> path = Path();
    path.erase(path.begin() + int(*_selectedPoint));
    SetPath(_editor.Map(), ObjectCell(), path);
    _selectedPoint.reset();
    _editor.NotifyChanged();
}

void PathTool::Clear() {
    SetPath(_editor.Map(), ObjectCell(), {});
    _selectedPoint.reset();
    _editor.NotifyChanged();
}

void PathTool::DrawMarks(EditorMarks& marks, const EditPreview& /*preview*/) const {
    const std::vector<Vector2Int> path = Path();
    for (size_t i = 0; i < path.size(); ++i) {
        marks.DrawFrame(
            {path[i]}, _selectedPoint == i ? EditorMarks::SelectedColor : EditorMarks::PlainColor);
        // Players see numbers from 1, so index 0 is labelled 1.
        marks.DrawText(CellArea{path[i]}.Middle(), Format("{0}", i + 1));
    }
    if (_aim.CurrentPhase != Aim::Phase::None) marks.DrawFrame({_aim.End}, EditorMarks::AllowedColor);
}

}  // namespace Orvanta
