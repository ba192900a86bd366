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
std::vector<Path> CutIntoDashes(const Path& path, float dashLength) {
    const float tolerance = dashLength * 1e-3f;  // keeps rounding errors from adding tiny dashes
    const auto isInDash = [&](float distance) { return int(distance / dashLength) % 2 == 0; };
    std::vector<Path> dashes;
    float sectionStart = 0;  // its distance from the start of the path
    for (size_t i = 0; i + 1 < path.size(); ++i) {
        const QVector3D section = path[i + 1] - path[i];
        const float length = section.length();
        for (float from = 0; from < length;) {
            const float dashIndex = std::floor((sectionStart + from) / dashLength + 1e-4f);
            const float to = std::min(length, (dashIndex + 1) * dashLength - sectionStart);
            if (isInDash(sectionStart + from + tolerance)) {
                // A dash that has begun in the previous section continues here.
                const bool isNewDash = from > 0 || dashes.empty();
                if (isNewDash) dashes.push_back({path[i] + section * (from / length)});
                dashes.back().push_back(path[i] + section * (to / length));
            }
            from = std::max(to, from + tolerance);
        }
        sectionStart += length;
    }
    return dashes;
}

void AddLine(Mesh& mesh, const Line& line) {
    Path path;
    for (const Vector3 point : line.Points)
        path.push_back(ToStage(line.PointsMoveWithObject ? line.Object().ToWorld(point) : point));
    const float endWidth = line.EndWidth > 0 ? line.EndWidth : line.Width;
    const std::vector<float> radii{line.Width / 2 * StageUnits, endWidth / 2 * StageUnits};

    const size_t firstVertex = mesh.VertexCount(), firstIndex = mesh.IndexCount();
    mesh.Paint(ToStage(line.Tint), line.Glow);
    if (line.Dash > 0)
        for (const Path& dash : CutIntoDashes(path, line.Dash * StageUnits))
            Forms::AddTube(mesh, dash, radii);
    else
        Forms::AddTube(mesh, path, radii);
    const bool isGlowing = line.Glow >= 0.5f;
    if (!isGlowing) mesh.AddOutline(firstVertex, firstIndex);
}

}  // namespace

Lines::Lines(StageWorld& world)
    : _mesh(std::make_unique<QQuick3DGeometry>()),
      _body(world.AddBody("ToyBody", *_mesh)) {
    Mesh().CopyTo(*_mesh);
}
Lines::~Lines() = default;

void Lines::Show() {
    if (Line::All().empty() && _isEmpty) return;
    Mesh mesh;
    for (const Line* line : Line::All()) AddLine(mesh, *line);
    mesh.CopyTo(*_mesh);
    _isEmpty = Line::All().empty();
}

}  // namespace Orvanta
