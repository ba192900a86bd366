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
    constexpr float nearer = 1.7f;
    const Vector3 at = place, eye = MainCamera().Position;
    return eye.z < -nearer ? Lerp(at, eye, nearer / -eye.z) : at;
}

template <class T>
static T& Next(std::vector<T*>& pool, size_t& used, GameObject& parent) {
    if (used == pool.size()) pool.push_back(&GameObject::Create("Mark", &parent).Add<T>());
    T& mark = *pool[used++];
    mark.Object().SetActive(true);
    return mark;
}

void EditorMarks::Way(const std::vector<Vector2>& points, Color color, float width) {
    Line& line = Next(_lines, _usedLines, Object());
    line.Points.clear();
    for (const Vector2 point : points) line.Points.push_back(InFrontOf(point));
    line.Tint = color;
    line.Width = width;
    line.Glow = 1;
}

void EditorMarks::Frame(const CellArea& area, Color color, float width) {
    const Vector2 low{float(area.Start.x), float(area.Start.y)};
    const Vector2 high{low.x + float(area.Size.x), low.y + float(area.Size.y)};
    const Vector2 corners[] = {low, {high.x, low.y}, high, {low.x, high.y}, low};
    // A single line would have no sharp corners.
    for (int i = 0; i < 4; ++i) Way({corners[i], corners[i + 1]}, color, width);
}

void EditorMarks::Write(Vector2 at, std::string text, Color color, float size) {
    WorldText& label = Next(_texts, _usedTexts, Object());
    label.Object().SetPosition(InFrontOf(at));
    label.Text = std::move(text);
    label.Tint = color;
    label.Size = size;
}

void EditorMarks::WriteAbove(const CellArea& area, std::string text) {
    Write({area.Middle().x, float(area.Start.y + area.Size.y) + 0.5f}, std::move(text), Plain, 0.7f);
}

void EditorMarks::OnLateUpdate() {
    for (; _usedLines < _lines.size(); ++_usedLines) _lines[_usedLines]->Object().SetActive(false);
    for (; _usedTexts < _texts.size(); ++_usedTexts) _texts[_usedTexts]->Object().SetActive(false);
    _usedLines = _usedTexts = 0;
}

}  // namespace Orvanta
