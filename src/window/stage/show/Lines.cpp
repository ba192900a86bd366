#include "stage/show/Lines.h"

#include "objects/GameObject.h"
#include "show/Line.h"
#include "stage/StageSpace.h"
#include "stage/mesh/Forms.h"
#include "stage/mesh/MeshGeometry.h"

namespace Orvanta {

namespace {

using Path = std::vector<QVector3D>;

// Cuts a path into dashes. The gaps between them are as long as the dashes.
std::vector<Path> CutIntoDashes(const Path& path, float dashLength) {
    const float tolerance = dashLength * 1e-3f;  // keeps rounding errors from adding tiny dashes
    std::vector<Path> dashes;
    int lastDashIndex = -1;
    float sectionStart = 0;  // the distance from the start of the path to path[i]
    for (size_t i = 0; i + 1 < path.size(); ++i) {
        const QVector3D section = path[i + 1] - path[i];
        const float sectionLength = section.length();
        const auto pointAt = [&](float distance) { return path[i] + section * (distance / sectionLength); };
        // Each piece of the section is either a part of a dash or a part of a gap.
        float pieceStart = 0;
        while (pieceStart < sectionLength) {
            // Dashes and gaps are numbered along the whole path, so a dash that continues in the next section
            // keeps its number.
            const int index = int((sectionStart + pieceStart + tolerance) / dashLength);
            const float pieceEnd = std::min(sectionLength, float(index + 1) * dashLength - sectionStart);
            const bool isDash = index % 2 == 0;
            if (isDash) {
                if (index != lastDashIndex) dashes.push_back({pointAt(pieceStart)});
                dashes.back().push_back(pointAt(pieceEnd));
                lastDashIndex = index;
            }
            pieceStart = std::max(pieceEnd, pieceStart + tolerance);
        }
        sectionStart += sectionLength;
    }
    return dashes;
}

void AddLine(Mesh& mesh, const Line& line) {
    Path path;
    for (const Vector3 point : line.Points)
        path.push_back(ToStage(line.PointsMoveWithObject ? line.Object().ToWorld(point) : point));
    const float endWidth = line.EndWidth > 0 ? line.EndWidth : line.Width;
    const float startRadius = line.Width / 2 * StageUnits, endRadius = endWidth / 2 * StageUnits;
    const std::vector<float> radii{startRadius, endRadius};

    const size_t firstVertex = mesh.VertexCount(), firstIndex = mesh.IndexCount();
    mesh.Paint(ToStageColor(line.Tint), line.Glow);
    const bool isDashed = line.Dash > 0;
    if (isDashed) {
        for (const Path& dash : CutIntoDashes(path, line.Dash * StageUnits))
            Forms::AddTube(mesh, dash, radii);
    } else {
        Forms::AddTube(mesh, path, radii);
    }
    const bool isGlowing = line.Glow >= 0.5f;
    if (!isGlowing) mesh.AddOutline(firstVertex, firstIndex);
}

}  // namespace

Lines::Lines(StageWorld& world)
    : _mesh(std::make_unique<MeshGeometry>()),
      _body(world.AddBody("ToyBody", *_mesh)) {
    Mesh().CopyTo(*_mesh);
}
Lines::~Lines() = default;

void Lines::Show() {
    if (Line::All().empty() && _isEmpty) return;  // saves the work in most frames
    Mesh mesh;
    for (const Line* line : Line::All()) AddLine(mesh, *line);
    mesh.CopyTo(*_mesh);
    _isEmpty = Line::All().empty();
}

}  // namespace Orvanta
