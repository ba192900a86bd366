#include <numbers>

#include "level/spawner/OVSpawnPoint.h"
#include "objects/GameObject.h"
#include "objects/Scenes.h"
#include "show/Line.h"
#include "testroom/TestRoomData.h"

namespace Orvanta {

// Shows the level's spawn points as blue rings, and the positions at which runners start there as cyan rings.
class SpawnPointMarkers final : public Component {
    void OnLateUpdate() override;
    void Draw(std::vector<Vector3> points, Color color);
    void DrawRing(Vector3 middle, Color color);

    float _radius = 0.5f;  // of the rings
    float _width = 0.08f;  // of the lines
    TEMPLATE_FIELDS(_radius, _width)

    std::vector<Line*> _lines;
    size_t _usedLineCount = 0;  // how many of _lines are drawn in this frame
};
REGISTER_COMPONENT(SpawnPointMarkers)

void SpawnPointMarkers::OnLateUpdate() {
    constexpr Color blue{0.2f, 0.35f, 1, 1}, cyan{0.2f, 0.95f, 1, 1};
    const Vector3 aboveGround{0, _radius};  // the rings stand on the ground
    _usedLineCount = 0;
    if (TestRoomData::Instance().ShowSpawnPoints)
        for (const OVSpawnPoint* point : LoadedScenes().GetAll<OVSpawnPoint>()) {
            const Vector3 middle = point->Object().Position() + aboveGround;
            DrawRing(middle, blue);
            for (const Ref<GameObject>& childPoint : point->ChildPoints) {
                const Vector3 childMiddle = childPoint->Position() + aboveGround;
                Draw({middle, childMiddle}, cyan);
                DrawRing(childMiddle, cyan);
            }
        }
    // Hides the lines that an earlier frame has used, but this frame doesn't need.
    for (size_t i = _usedLineCount; i < _lines.size(); ++i) _lines[i]->Object().SetActive(false);
}

void SpawnPointMarkers::DrawRing(Vector3 middle, Color color) {
    constexpr int segments = 24;
    std::vector<Vector3> points;
    for (int i = 0; i <= segments; ++i) {
        const float angle = 2 * std::numbers::pi_v<float> * float(i) / segments;
        points.push_back(middle + Vector3{std::cos(angle), std::sin(angle)} * _radius);
    }
    Draw(std::move(points), color);
}

// Draws a line through the points. Reuses a line object of an earlier frame if one is left.
void SpawnPointMarkers::Draw(std::vector<Vector3> points, Color color) {
    if (_usedLineCount == _lines.size()) _lines.push_back(&GameObject::Create("Mark", &Object()).Add<Line>());
    Line& line = *_lines[_usedLineCount];
    ++_usedLineCount;
    line.Object().SetActive(true);
    const Vector3 inFront{0, 0, -1};  // the lines are drawn in front of the runners
    for (Vector3& point : points) point += inFront;
    line.Points = std::move(points);
    line.Tint = color;
    line.Width = _width;
    line.Glow = 1;
}

}  // namespace Orvanta
