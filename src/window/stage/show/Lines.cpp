#include "stage/show/Lines.h"

#include <QtQuick3D/QQuick3DGeometry>

#include "objects/GameObject.h"
#include "show/Line.h"
#include "stage/StageSpace.h"
#include "stage/mesh/Forms.h"

namespace Orvanta {

namespace {

using Path = std::vector<QVector3D>;

// Cuts a path into dashes. The gaps between them are as long as the dashes.
std::vector<Path> Cut(const Path& whole, float dash) {
    std::vector<Path> pieces;
    float walked = 0;
    const auto isOn = [&](float at) { return int(at / dash) % 2 == 0; };
    for (size_t i = 0; i + 1 < whole.size(); ++i) {
        const QVector3D step = whole[i + 1] - whole[i];
        const float length = step.length();
        for (float at = 0; at < length;) {
            const float next =
                std::min(length, (std::floor((walked + at) / dash + 1e-4f) + 1) * dash - walked);
            if (isOn(walked + at + dash * 1e-3f)) {
                if (at > 0 || pieces.empty()) pieces.push_back({whole[i] + step * (at / length)});
                pieces.back().push_back(whole[i] + step * (next / length));
            }
            at = std::max(next, at + dash * 1e-3f);
        }
        walked += length;
    }
    return pieces;
}

void Add(Mesh& mesh, const Line& line) {
    Path path;
    for (const Vector3 point : line.Points)
        path.push_back(ToStage(line.PointsMoveWithObject ? line.Object().ToWorld(point) : point));
    const size_t firstVertex = mesh.VertexCount(), firstIndex = mesh.IndexCount();
    const float end = line.EndWidth > 0 ? line.EndWidth : line.Width;
    const std::vector<float> radii{line.Width / 2 * StageUnits, end / 2 * StageUnits};
    mesh.Paint(ToStage(line.Tint), line.Glow);
    if (line.Dash > 0)
        for (const Path& piece : Cut(path, line.Dash * StageUnits)) Forms::AddTube(mesh, piece, radii);
    else
        Forms::AddTube(mesh, path, radii);
    if (line.Glow < 0.5f) mesh.Outline(firstVertex, firstIndex);
}

}  // namespace

Lines::Lines(StageWorld& world)
    : _mesh(std::make_unique<QQuick3DGeometry>()),
      _body(world.AddBody("ToyBody", *_mesh)) {
    Mesh().Fill(*_mesh);
}
Lines::~Lines() = default;

void Lines::Show() {
    if (Line::All().empty() && _empty) return;
    Mesh mesh;
    for (const Line* line : Line::All()) Add(mesh, *line);
    mesh.Fill(*_mesh);
    _empty = Line::All().empty();
}

}  // namespace Orvanta
