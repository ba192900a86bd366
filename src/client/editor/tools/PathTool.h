#pragma once

#include "editor/tools/DetailTool.h"

namespace Orvanta {

// Edits the path of a moving platform. A drag that starts on a point of the path moves this point. Any other
// drag adds a point at the cell of the release.
class PathTool final : public DetailTool {
public:
    using DetailTool::DetailTool;

private:
    std::string Help() const override;
    bool CanErase() const override { return _selectedPoint && *_selectedPoint < Path().size(); }
    void Erase() override;
    void Clear() override;

    void Begin() override;
    EditResult Build(EditedMap& map, Vector2Int start, Vector2Int end) const override;
    void OnBuilt() override;
    void DrawMarks(EditorMarks& marks, const EditPreview& preview) const override;
    std::vector<Vector2Int> Path() const;

    std::optional<size_t> _selectedPoint;  // its index in Path()
};

}  // namespace Orvanta
