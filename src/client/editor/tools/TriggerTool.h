#pragma once

#include "editor/tools/DetailTool.h"

namespace Orvanta {

// Chooses the trigger area that starts a fan. The player presses any cell of the area.
class TriggerTool final : public DetailTool {
public:
    using DetailTool::DetailTool;

private:
    std::string Help() const override;
    void Clear() override;
    EditResult Build(EditedMap& map, Vector2Int start, Vector2Int end) const override;
    void DrawMarks(EditorMarks& marks, const EditPreview& preview) const override;
};

}  // namespace Orvanta
