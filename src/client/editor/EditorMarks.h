#pragma once

#include <string>
#include <vector>

#include "core/Color.h"
#include "level/editor/CellArea.h"
#include "objects/Component.h"

namespace Orvanta {

class Line;
class WorldText;

// Draws marks, which are lines and texts, over the map in the level editor. A mark is only visible for one
// frame, so callers draw it again in each frame.
class EditorMarks final : public Component {
public:
    static constexpr Color PlainColor{1, 1, 1, 1}, AllowedColor{0.2f, 0.85f, 0.45f, 1},
        WrongColor{0.95f, 0.25f, 0.25f, 1}, SelectedColor{0.25f, 0.55f, 1, 1};
    static constexpr float ThinLine = 0.08f, NormalLine = 0.12f, ThickLine = 0.18f;

    void DrawFrame(const CellArea& area, Color color, float width = NormalLine);
    void DrawLine(const std::vector<Vector2>& points, Color color, float width = 0.1f);
    void DrawText(Vector2 position, std::string text, Color color = PlainColor, float size = 0.9f);
    void DrawTextAbove(const CellArea& area, std::string text);

private:
    void OnLateUpdate() override;

    std::vector<Line*> _lines;
    std::vector<WorldText*> _texts;
    size_t _usedLineCount = 0, _usedTextCount = 0;  // how many are drawn in this frame
};

}  // namespace Orvanta
