#include "editor/EditorMarks.h"

#include "objects/GameObject.h"
#include "show/Line.h"
#include "show/WorldText.h"
#include "view/CameraRig.h"

namespace Orvanta {

REGISTER_COMPONENT(EditorMarks)

// Moves a point of the level towards the camera, so that a mark there is drawn in front of all objects, but
// appears at the same place on the screen.
static Vector3 InFrontOf(Vector2 place) {
    constexpr float distance = 1.7f;  // in front of the level's plane
    const Vector3 at = place, eye = MainCamera().Position;
    return eye.z < -distance ? Lerp(at, eye, distance / -eye.z) : at;
}

template <class T>
static T& ReuseOrCreate(std::vector<T*>& pool, size_t& used, GameObject& parent) {
    if (used == pool.size()) pool.push_back(&GameObject::Create("Mark", &parent).Add<T>());
    T& mark = *pool[used++];
    mark.Object().SetActive(true);
    return mark;
}

void EditorMarks::DrawLine(const std::vector<Vector2>& points, Color color, float width) {
    Line& line = ReuseOrCreate(_lines, _usedLines, Object());
    line.Points.clear();
    for (const Vector2 point : points) line.Points.push_back(InFrontOf(point));
    line.Tint = color;
    line.Width = width;
    line.Glow = 1;
}

void EditorMarks::DrawFrame(const CellArea& area, Color color, float width) {
    const Vector2 low{float(area.Start.x), float(area.Start.y)};
    const Vector2 high{low.x + float(area.Size.x), low.y + float(area.Size.y)};
    const Vector2 corners[] = {low, {high.x, low.y}, high, {low.x, high.y}, low};
    // Draws each side as a separate line, because a single line would have rounded corners.
    for (int i = 0; i < 4; ++i) DrawLine({corners[i], corners[i + 1]}, color, width);
}

void EditorMarks::DrawText(Vector2 at, std::string text, Color color, float size) {
    WorldText& label = ReuseOrCreate(_texts, _usedTexts, Object());
    label.Object().SetPosition(InFrontOf(at));
    label.Text = std::move(text);
    label.Tint = color;
    label.Size = size;
}

void EditorMarks::DrawTextAbove(const CellArea& area, std::string text) {
    DrawText({area.Middle().x, float(area.Start.y + area.Size.y) + 0.5f}, std::move(text), Plain, 0.7f);
}

void EditorMarks::OnLateUpdate() {
    for (; _usedLines < _lines.size(); ++_usedLines) _lines[_usedLines]->Object().SetActive(false);
    for (; _usedTexts < _texts.size(); ++_usedTexts) _texts[_usedTexts]->Object().SetActive(false);
    _usedLines = _usedTexts = 0;
}

}  // namespace Orvanta
