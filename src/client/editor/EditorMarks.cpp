#include "editor/EditorMarks.h"

#include "objects/GameObject.h"
#include "show/Line.h"
#include "show/WorldText.h"
#include "view/CameraRig.h"

namespace Orvanta {

REGISTER_COMPONENT(EditorMarks)

// Moves a point of the level towards the camera, so that a mark there is drawn in front of all objects, but
// appears at the same place on the screen.
static Vector3 MoveTowardsCamera(Vector2 levelPoint) {
    constexpr float distance = 1.7f;  // in front of the level's plane
    const Vector3 point = levelPoint, camera = MainCamera().Position;
    const float cameraDistance = -camera.z;
    return cameraDistance > distance ? Lerp(point, camera, distance / cameraDistance) : point;
}

template <class T>
static T& ReuseOrCreate(std::vector<T*>& pool, size_t& usedCount, GameObject& parent) {
    if (usedCount == pool.size()) pool.push_back(&GameObject::Create("Mark", &parent).Add<T>());
    T& mark = *pool[usedCount];
    ++usedCount;
    mark.Object().SetActive(true);
    return mark;
}

void EditorMarks::DrawLine(const std::vector<Vector2>& points, Color color, float width) {
    Line& line = ReuseOrCreate(_lines, _usedLineCount, Object());
    line.Points.clear();
    for (const Vector2 point : points) line.Points.push_back(MoveTowardsCamera(point));
    line.Tint = color;
    line.Width = width;
    line.Glow = 1;
}

void EditorMarks::DrawFrame(const CellArea& area, Color color, float width) {
    const Vector2 lowerLeft{float(area.Start.x), float(area.Start.y)};
    const Vector2 upperRight{lowerLeft.x + float(area.Size.x), lowerLeft.y + float(area.Size.y)};
    const Vector2 lowerRight{upperRight.x, lowerLeft.y}, upperLeft{lowerLeft.x, upperRight.y};
    const Vector2 corners[] = {lowerLeft, lowerRight, upperRight, upperLeft, lowerLeft};
    // Draws each side as a separate line, because a single line would have rounded corners.
    for (int side = 0; side < 4; ++side) DrawLine({corners[side], corners[side + 1]}, color, width);
}

void EditorMarks::DrawText(Vector2 position, std::string text, Color color, float size) {
    WorldText& label = ReuseOrCreate(_texts, _usedTextCount, Object());
    label.Object().SetPosition(MoveTowardsCamera(position));
    label.Text = std::move(text);
    label.Tint = color;
    label.Size = size;
}

void EditorMarks::DrawTextAbove(const CellArea& area, std::string text) {
    constexpr float distance = 0.5f, textSize = 0.7f;
    const float top = float(area.Start.y + area.Size.y);
    DrawText({area.Middle().x, top + distance}, std::move(text), PlainColor, textSize);
}

// Hides the marks of the last frame that weren't drawn again in this one.
void EditorMarks::OnLateUpdate() {
    for (size_t i = _usedLineCount; i < _lines.size(); ++i) _lines[i]->Object().SetActive(false);
    for (size_t i = _usedTextCount; i < _texts.size(); ++i) _texts[i]->Object().SetActive(false);
    _usedLineCount = 0;
    _usedTextCount = 0;
}

}  // namespace Orvanta
