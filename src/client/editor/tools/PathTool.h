#pragma once

#include "editor/tools/EditorTool.h"

namespace Orvanta {

// Draws the path of a moving platform. A press puts the next point where it ends, or takes one and moves it there.
class PathTool final : public EditorTool {
public:
    PathTool(UserLevelEditorController& editor, Vector2Int platform)
        : EditorTool(editor),
          _platform(platform) {}

    Vector2Int Platform() const { return _platform; }
    bool HasNode() const { return _node && *_node < Path().size(); }  // one is selected
    void DeleteNode();
    void ClearPath();

private:
    bool TakesObjects(Vector2Int /*there*/) const override { return false; }
    void Begin() override;
    EditResult Build(EditedMap& map, Vector2Int start, Vector2Int end) const override;
    void OnBuilt() override;
    void ShowHelp(EditorMarks& marks, const Outlook& ahead) const override;
    std::vector<Vector2Int> Path() const;

    Vector2Int _platform;
    std::optional<size_t> _node;
};

}  // namespace Orvanta
