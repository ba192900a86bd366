#include "stage/tiles/TileMesher.h"

#include "stage/StageSpace.h"
#include "stage/mesh/Forms.h"
#include "stage/tiles/TileStyle.h"

namespace Orvanta {

namespace {

constexpr float Cell = StageUnits, Rounding = 9;

// The same for a cell on every machine and after every change of the level: 0 to 1.
float Chance(Vector2Int cell, uint32_t salt) {
    uint32_t hash = uint32_t(cell.x) * 73856093u ^ uint32_t(cell.y) * 19349663u ^ salt * 83492791u;
    hash = (hash ^ hash >> 13) * 0x5bd1e995u;
    return float((hash ^ hash >> 15) & 0xffff) / 65536;
}

QColor Mix(const QColor& from, const QColor& to, float share) {
    const auto mix = [share](float a, float b) { return std::clamp(a + (b - a) * share, 0.f, 1.f); };
    return QColor::fromRgbF(mix(from.redF(), to.redF()), mix(from.greenF(), to.greenF()),
        mix(from.blueF(), to.blueF()));
}

}  // namespace

int TileMesher::FullSides(TileShape shape) {
    switch (shape) {
        case TileShape::Block:
            return North | East | South | West;
        case TileShape::RampLeft:
            return South | West;
        case TileShape::RampRight:
            return South | East;
        case TileShape::EaveLeft:
            return North | West;
        case TileShape::EaveRight:
            return North | East;
    }
    return 0;
}

bool TileMesher::IsOpen(Vector2Int cell, Side side) const {
    const Vector2Int steps[] = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}};
    const Side across[] = {South, West, North, East};
    const int index = side == North ? 0 : side == East ? 1 : side == South ? 2 : 3;
    const auto next = _shapes.find(cell + steps[index]);
    return next == _shapes.end() || !(FullSides(next->second) & across[index]);
}

int TileMesher::DepthBelowTop(Vector2Int cell) const {
    int depth = 0;
    while (depth < 5 && !IsOpen({cell.x, cell.y + depth}, North)) ++depth;
    return depth;
}

void TileMesher::Add(Mesh& mesh, Vector2Int cell) const {
    const TileShape shape = _shapes.at(cell);
    AddBody(mesh, cell, shape);
    const bool slopes = shape == TileShape::RampLeft || shape == TileShape::RampRight;
    if (_style.CoverHeight > 0 && (slopes || (FullSides(shape) & North && IsOpen(cell, North))))
        AddCover(mesh, cell, shape);
    if (shape == TileShape::Block && DepthBelowTop(cell) > 0 && Chance(cell, 1) < _style.StoneShare)
        AddStone(mesh, cell);
}

// The outline of the tile, drawn around its front and pulled back to its far side. Open edges are rounded towards
// the front; closed ones only end there.
void TileMesher::AddBody(Mesh& mesh, Vector2Int cell, TileShape shape) const {
    const float left = float(cell.x) * Cell, low = float(cell.y) * Cell, right = left + Cell, high = low + Cell;
    struct Corner {
        float x, y;
        bool open;  // the edge from here to the next corner
    };
    const auto open = [&](Side side) { return IsOpen(cell, side); };
    std::vector<Corner> corners;
    switch (shape) {
        case TileShape::Block:
            corners = {{left, low, open(South)}, {right, low, open(East)}, {right, high, open(North)},
                {left, high, open(West)}};
            break;
        case TileShape::RampLeft:
            corners = {{left, low, open(South)}, {right, low, true}, {left, high, open(West)}};
            break;
        case TileShape::RampRight:
            corners = {{left, low, open(South)}, {right, low, open(East)}, {right, high, true}};
            break;
        case TileShape::EaveLeft:
            corners = {{left, low, true}, {right, high, open(North)}, {left, high, open(West)}};
            break;
        case TileShape::EaveRight:
            corners = {{right, low, open(East)}, {right, high, open(North)}, {left, high, true}};
            break;
    }

    const size_t count = corners.size();
    const float front = _style.Depth / 2, back = -front;
    const auto edge = [&](size_t i) {  // outwards
        const Corner &from = corners[i], &to = corners[(i + 1) % count];
        return QVector2D(to.y - from.y, from.x - to.x).normalized();
    };
    // Where the flat front ends: drawn in from open edges.
    std::vector<QVector2D> inner(count);
    for (size_t i = 0; i < count; ++i) {
        const size_t last = (i + count - 1) % count;
        const QVector2D here(corners[i].x, corners[i].y), a = edge(last), b = edge(i);
        const float cross = a.x() * b.y() - a.y() * b.x();
        const float inA = corners[last].open ? Rounding : 0, inB = corners[i].open ? Rounding : 0;
        inner[i] = here - QVector2D(inA * b.y() - inB * a.y(), inB * a.x() - inA * b.x()) / cross;
    }

    const float shade = float(DepthBelowTop(cell)) / 5;
    const QColor color = Mix(_style.Body, _style.Depths, shade * 0.75f + 0.1f * Chance(cell, 2));
    mesh.Paint(color);
    const uint32_t face = mesh.Add(QVector3D(inner[0], front), {0, 0, 1});
    for (size_t i = 1; i < count; ++i) mesh.Add(QVector3D(inner[i], front), {0, 0, 1});
    for (uint32_t i = 1; i + 1 < count; ++i) mesh.AddTriangle(face, face + i, face + i + 1);

    for (size_t i = 0; i < count; ++i) {
        if (!corners[i].open) continue;
        const size_t next = (i + 1) % count;
        const QVector2D from(corners[i].x, corners[i].y), to(corners[next].x, corners[next].y);
        const QVector3D out(edge(i), 0);
        const float bend = front - Rounding;
        const uint32_t a = mesh.Add(QVector3D(inner[i], front), {0, 0, 1});
        mesh.Add(QVector3D(inner[next], front), {0, 0, 1});
        mesh.Add(QVector3D(to, bend), out);
        mesh.Add(QVector3D(from, bend), out);
        mesh.Add(QVector3D(to, back), out);
        mesh.Add(QVector3D(from, back), out);
        mesh.AddQuad(a, a + 3, a + 2, a + 1);
        mesh.AddQuad(a + 3, a + 5, a + 4, a + 2);
    }
}

void TileMesher::AddCover(Mesh& mesh, Vector2Int cell, TileShape shape) const {
    constexpr float overhang = 8;
    const float thick = _style.CoverHeight, deep = _style.Depth + 2 * overhang;
    const QVector3D middle((float(cell.x) + 0.5f) * Cell, (float(cell.y) + 0.5f) * Cell, 0);
    const size_t firstVertex = mesh.VertexCount(), firstIndex = mesh.IndexCount();
    mesh.Paint(Mix(_style.Cover, Qt::white, 0.08f * Chance(cell, 3)));

    QMatrix4x4 place;
    place.translate(middle);
    float length = Cell;
    if (shape == TileShape::Block) {
        // A run is one piece, made with its first tile.
        const auto covered = [&](int x) {
            const auto found = _shapes.find({x, cell.y});
            return found != _shapes.end() && found->second == TileShape::Block && IsOpen({x, cell.y}, North);
        };
        // It also begins anew where the mesh of the next region does.
        const auto begins = [&](int x) { return !covered(x - 1) || x % RegionSize == 0; };
        if (begins(cell.x)) {
            int end = cell.x + 1;
            while (covered(end) && !begins(end)) ++end;
            const bool openLeft = !_shapes.contains({cell.x - 1, cell.y}),
                       openRight = !_shapes.contains({end, cell.y});
            const float from = float(cell.x) * Cell - (openLeft ? overhang : 0),
                        to = float(end) * Cell + (openRight ? overhang : 0);
            Forms::AddRoundBox(mesh, {to - from, thick, deep}, thick * 0.42f);
            QMatrix4x4 run;
            run.translate((from + to) / 2 - middle.x(), Cell / 2 - thick / 2 + 1, 0);
            mesh.Transform(firstVertex, firstIndex, run);
        }
    } else {
        length = Cell * std::sqrt(2.f);
        Forms::AddRoundBox(mesh, {length + thick * 0.4f, thick, deep}, thick * 0.42f);
        QMatrix4x4 slope;
        slope.translate(0, -thick / 2 + 1, 0);
        mesh.Transform(firstVertex, firstIndex, slope);
        place.rotate(shape == TileShape::RampRight ? 45 : -45, 0, 0, 1);
    }
    // Drops along the front.
    const int drops = 2;
    for (int i = 0; i < drops; ++i) {
        const size_t vertex = mesh.VertexCount(), index = mesh.IndexCount();
        const float width = length / drops * (0.7f + 0.35f * Chance(cell, uint32_t(4 + i)));
        const float height = thick * (0.9f + 0.9f * Chance(cell, uint32_t(8 + i)));
        Forms::AddRoundBox(mesh, {width, height, 14}, 7);
        QMatrix4x4 drop;
        const float top = shape == TileShape::Block ? Cell / 2 : 0;
        drop.translate(length * ((float(i) + 0.5f) / drops - 0.5f), top - thick * 0.7f - height / 2 + 7,
            _style.Depth / 2 + 1);
        mesh.Transform(vertex, index, drop);
    }
    mesh.Transform(firstVertex, firstIndex, place);
}

void TileMesher::AddStone(Mesh& mesh, Vector2Int cell) const {
    const size_t firstVertex = mesh.VertexCount(), firstIndex = mesh.IndexCount();
    mesh.Paint(Mix(_style.Stones, _style.Depths, float(DepthBelowTop(cell)) / 8));
    const float width = 26 + 30 * Chance(cell, 12), height = 18 + 20 * Chance(cell, 13);
    Forms::AddRoundBox(mesh, {width, height, 12}, 6);
    QMatrix4x4 place;
    place.translate((float(cell.x) + 0.3f + 0.4f * Chance(cell, 14)) * Cell,
        (float(cell.y) + 0.3f + 0.4f * Chance(cell, 15)) * Cell, _style.Depth / 2 - 1);
    mesh.Transform(firstVertex, firstIndex, place);
}

}  // namespace Orvanta
