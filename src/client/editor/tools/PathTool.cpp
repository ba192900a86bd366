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
    return GetPath(Object());
}

void PathTool::Begin() {
    const std::vector<Vector2Int> path = Path();
    const auto node = std::ranges::find(path, _aim.Start);
    _node.reset();
    if (node != path.end()) _node = size_t(node - path.begin());
}

EditResult PathTool::Build(EditedMap& map, Vector2Int start, Vector2Int end) const {
    std::vector<Vector2Int> path = Path();
    const auto node = std::ranges::find(path, start);
    node == path.end() ? path.push_back(end) : void(*node = end);
    SetPath(map, Target(), path);
    return EditResult::Done;
}

void PathTool::OnBuilt() {
    if (!_node) _node = Path().size() - 1;
}

void PathTool::Erase() {
    if (!CanErase()) return;
    std::vector<Vector2Int> path = Path();
    path.erase(path.begin() + int(*_node));
    SetPath(_editor.Map(), Target(), path);
    _node.reset();
    _editor.Changed();
}

void PathTool::Clear() {
    SetPath(_editor.Map(), Target(), {});
    _node.reset();
    _editor.Changed();
}

void PathTool::ShowHelp(EditorMarks& marks, const EditPreview& /*ahead*/) const {
    const std::vector<Vector2Int> path = Path();
    for (size_t i = 0; i < path.size(); ++i) {
        marks.Frame({path[i]}, _node == i ? EditorMarks::Selected : EditorMarks::Plain);
        marks.Write(CellArea{path[i]}.Middle(), Format("{0}", i + 1));
    }
    if (_aim.Is != Aim::E::Away) marks.Frame({_aim.End}, EditorMarks::Fits);
}

}  // namespace Orvanta
