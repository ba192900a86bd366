#include "stage/show/Lines.h"

#include "objects/GameObject.h"
#include "show/Line.h"
#include "stage/StageSpace.h"
#include "stage/mesh/Forms.h"
#include "stage/mesh/MeshGeometry.h"

namespace Orvanta {

namespace {

using Path = std::vector<QVector3D>;

// Shorter parts of a line are left out, since they are invisible and most are only caused by rounding errors.
constexpr float MinVisibleLength = 0.1f;

float LengthOf(const Path& path) {
    float length = 0;
    for (size_t i = 0; i + 1 < path.size(); ++i) length += (path[i + 1] - path[i]).length();
    return length;
}

// Returns the part of a path that lies between two distances from its start.
Path PartOf(const Path& path, float start, float end) {
    Path part;
    float sectionStart = 0;  // the distance from the start of the path to path[i]
    for (size_t i = 0; i + 1 < path.size(); ++i) {
        const QVector3D section = path[i + 1] - path[i];
        const float sectionLength = section.length();
        const auto pointAt = [&](float distance) { return path[i] + section * (distance / sectionLength); };
        // Where the part begins and ends in this section, as distances from path[i]. If the section lies
        // outside of the part, endInSection isn't after startInSection.
        const float startInSection = std::max(start - sectionStart, 0.f),
                    endInSection = std::min(end - sectionStart, sectionLength);
        if (endInSection - startInSection >= MinVisibleLength) {
            if (part.empty()) part.push_back(pointAt(startInSection));
            part.push_back(pointAt(endInSection));
        }
        sectionStart += sectionLength;
    }
    return part;
}

// Cuts a path into dashes. The gaps between them are as long as the dashes.
std::vector<Path> CutIntoDashes(const Path& path, float dashLength) {
    const float lastStart = LengthOf(path) - MinVisibleLength;
    std::vector<Path> dashes;
    for (float start = 0; start < lastStart; start += 2 * dashLength)
        dashes.push_back(PartOf(path, start, start + dashLength));
    return dashes;
}

void AddLine(Mesh& mesh, const Line& line) {
    Path path;
    for (const Vector3 point : line.Points)
        path.push_back(ToStage(line.PointsMoveWithObject ? line.Object().ToWorld(point) : point));
    const float endWidth = line.EndWidth > 0 ? line.EndWidth : line.Width;
    const float startRadius = line.Width / 2 * StageUnits, endRadius = endWidth / 2 * StageUnits;
    const std::vector<float> startAndEndRadius{startRadius, endRadius};

    const size_t firstVertex = mesh.VertexCount(), firstIndex = mesh.IndexCount();
    mesh.UseColor(ToStageColor(line.Tint), line.Glow);
    const bool isDashed = line.Dash > 0;
    if (isDashed) {
        for (const Path& dash : CutIntoDashes(path, line.Dash * StageUnits))
            Forms::AddTube(mesh, dash, startAndEndRadius);  // each dash goes from Width to EndWidth
    } else {
        Forms::AddTube(mesh, path, startAndEndRadius);
    }
    // A line that glows at least this much looks like light, which has no outline.
    constexpr float minGlowOfLight = 0.5f;
    if (line.Glow < minGlowOfLight) mesh.AddOutline(firstVertex, firstIndex);
}

}  // namespace

Lines::Lines(StageWorld& world)
    : _mesh(std::make_unique<MeshGeometry>()),
      _body(world.AddMesh("ToyBody", *_mesh)) {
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
