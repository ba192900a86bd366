#include "stage/tiles/TileMesher.h"

#include <numbers>

#include "stage/StageSpace.h"
#include "stage/mesh/Forms.h"
#include "stage/tiles/TileStyle.h"

namespace Orvanta {

namespace {

constexpr float Cell = StageUnits, Rounding = 9;

// Returns a pseudo-random number from 0 to 1 that depends only on the cell and `salt`. So a tile looks the
// same on every device and after every change of the level.
float Chance(Vector2Int cell, uint32_t salt) {
    uint32_t hash = uint32_t(cell.x) * 73856093u ^ uint32_t(cell.y) * 19349663u ^ salt * 83492791u;
    hash = (hash ^ hash >> 13) * 0x5bd1e995u;
    return float((hash ^ hash >> 15) & 0xffff) / 65536;
}

QColor Mix(const QColor& from, const QColor& to, float share) {
    const auto mix = [share](float a, float b) { return std::clamp(a + (b - a) * share, 0.f, 1.f); };
    return QColor::fromRgbF(
        mix(from.redF(), to.redF()), mix(from.greenF(), to.greenF()), mix(from.blueF(), to.blueF()));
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

float TileMesher::ShadeAt(Vector2Int corner) const {
    float sum = 0;
    int count = 0;
    for (const Vector2Int cell :
        {corner, corner - Vector2Int{1, 0}, corner - Vector2Int{0, 1}, corner - Vector2Int{1, 1}}) {
        if (!_shapes.contains(cell)) continue;
        sum += float(DepthBelowTop(cell)) / 5;
        ++count;
    }
    return count ? sum / float(count) : 0;
}

void TileMesher::Add(Mesh& mesh, Vector2Int cell) const {
    const TileShape shape = _shapes.at(cell);
    AddBody(mesh, cell, shape);
    if (CoverOf(cell)) {
        AddCover(mesh, cell);
        AddDrops(mesh, cell);
    }
    if (shape == TileShape::Block && DepthBelowTop(cell) > 0 && Chance(cell, 1) < _style.StoneShare)
        AddStone(mesh, cell);
}

// Adds the front of the tile, and a side for each open edge, which no other tile covers. The corner between
// front and side is rounded.
void TileMesher::AddBody(Mesh& mesh, Vector2Int cell, TileShape shape) const {
    struct Corner {
        Vector2Int at;
        bool open;  // whether no tile covers the edge from here to the next corner
    };
    const Vector2Int lowLeft = cell, lowRight = cell + Vector2Int{1, 0}, highRight = cell + Vector2Int{1, 1},
                     highLeft = cell + Vector2Int{0, 1};
    const auto open = [&](Side side) { return IsOpen(cell, side); };
    std::vector<Corner> corners;
    switch (shape) {
        case TileShape::Block:
            corners = {{lowLeft, open(South)}, {lowRight, open(East)}, {highRight, open(North)},
                {highLeft, open(West)}};
            break;
        case TileShape::RampLeft:
            corners = {{lowLeft, open(South)}, {lowRight, true}, {highLeft, open(West)}};
            break;
        case TileShape::RampRight:
            corners = {{lowLeft, open(South)}, {lowRight, open(East)}, {highRight, true}};
            break;
        case TileShape::EaveLeft:
            corners = {{lowLeft, true}, {highRight, open(North)}, {highLeft, open(West)}};
            break;
        case TileShape::EaveRight:
            corners = {{lowRight, open(East)}, {highRight, open(North)}, {highLeft, true}};
            break;
    }

    const size_t count = corners.size();
    const bool covered = CoverOf(cell).has_value();
    const Top cover = CoverOf(cell).value_or(Top{});
    const auto place = [&](size_t i) {
        const Vector2Int at = corners[i % count].at;
        // The top of the ground is inside its cover.
        const float top = at.x == cell.x ? cover.Left : cover.Right;
        const float sunk = covered && float(at.y) == top ? _style.CoverHeight / 2 : 0;
        return QVector2D(float(at.x) * Cell, float(at.y) * Cell - sunk);
    };
    const auto outwards = [&](size_t i) {
        const QVector2D along = (place(i + 1) - place(i)).normalized();
        return QVector2D(along.y(), -along.x());
    };
    const auto paint = [&](size_t i) {
        mesh.Paint(Mix(_style.Body, _style.Depths, ShadeAt(corners[i % count].at)));
    };
    const float front = _style.Depth / 2, back = -front, bend = front - Rounding;

    // The corners of the flat front, which ends before open edges to leave room for their rounding.
    std::vector<QVector2D> inner(count);
    for (size_t i = 0; i < count; ++i) {
        const size_t last = (i + count - 1) % count;
        const QVector2D a = outwards(last), b = outwards(i);
        const float cross = a.x() * b.y() - a.y() * b.x();
        const float inA = corners[last].open ? Rounding : 0, inB = corners[i].open ? Rounding : 0;
        inner[i] = place(i) - QVector2D(inA * b.y() - inB * a.y(), inB * a.x() - inA * b.x()) / cross;
    }
    const auto face = uint32_t(mesh.VertexCount());
    for (size_t i = 0; i < count; ++i) {
        paint(i);
        mesh.Add(QVector3D(inner[i], front), {0, 0, 1});
    }
    for (uint32_t i = 1; i + 1 < count; ++i) mesh.AddTriangle(face, face + i, face + i + 1);

    for (size_t i = 0; i < count; ++i) {
        if (!corners[i].open) continue;
        const QVector3D out(outwards(i), 0);
        const auto first = uint32_t(mesh.VertexCount());
        for (const size_t end : {i, i + 1}) {
            paint(end);
            mesh.Add(QVector3D(inner[end % count], front), {0, 0, 1});
            mesh.Add(QVector3D(place(end), bend), out);
            mesh.Add(QVector3D(place(end), back), out);
        }
        mesh.AddQuad(first, first + 1, first + 4, first + 3);
        mesh.AddQuad(first + 1, first + 2, first + 5, first + 4);
    }
}

std::optional<TileMesher::Top> TileMesher::CoverOf(Vector2Int cell) const {
    const auto found = _shapes.find(cell);
    if (found == _shapes.end() || _style.CoverHeight <= 0) return {};
    const auto low = float(cell.y), high = low + 1;
    if (found->second == TileShape::RampRight) return Top{low, high};
    if (found->second == TileShape::RampLeft) return Top{high, low};
    if (!IsOpen(cell, North)) return {};
    return Top{high, high};
}

std::optional<TileMesher::Top> TileMesher::CoverFrom(int column, float height, bool leftwards) const {
    for (const int row : {int(height), int(height) - 1}) {
        const std::optional<Top> top = CoverOf({column, row});
        if (top && (leftwards ? top->Right : top->Left) == height) return top;
    }
    return {};
}

// Adds the cover, a slab with rounded edges. Its ends meet the covers of the tiles beside it, whatever their
// slopes are.
void TileMesher::AddCover(Mesh& mesh, Vector2Int cell) const {
    constexpr float overhang = 9;
    constexpr int steps = 3;
    const float thick = _style.CoverHeight, round = thick * 0.45f, edge = _style.Depth / 2 + overhang;

    // The cross-section of the slab, from the bottom of its front over the top to its back. x is the depth, y
    // the height above the ground.
    struct Rim {
        QVector2D at, out;
    };
    std::vector<Rim> rim;
    const auto bend = [&](QVector2D centre, float from) {
        for (int i = 0; i <= steps; ++i) {
            const float angle = (from + 90 * float(i) / steps) * std::numbers::pi_v<float> / 180;
            const QVector2D out(std::cos(angle), std::sin(angle));
            rim.push_back({centre + out * round, out});
        }
    };
    bend({edge - round, round - thick}, -90);
    bend({edge - round, 1 - round}, 0);
    bend({round - edge, 1 - round}, 90);

    const Top top = *CoverOf(cell);
    const QVector2D along = top.Direction();
    const std::optional<Top> before = CoverFrom(cell.x - 1, top.Left, true),
                             after = CoverFrom(cell.x + 1, top.Right, false);
    const float x = float(cell.x) * Cell;

    // Adds one cross-section. Where two covers meet, it is turned by half the angle between them.
    const auto add = [&](QVector2D end, const std::optional<Top>& next, float beyond, float in, float lean) {
        const QVector2D middle = next ? (along + next->Direction()).normalized() : along;
        const QVector2D up = QVector2D(-middle.y(), middle.x()) / QVector2D::dotProduct(middle, along);
        for (const Rim& point : rim) {
            const QVector2D at = point.at - point.out * in;
            const QVector2D place = end + up * at.y() + along * beyond;
            const QVector3D out(-along.y() * point.out.y(), along.x() * point.out.y(), point.out.x());
            mesh.Add(QVector3D(place, at.x()), out * std::sqrt(1 - lean * lean) + QVector3D(along * lean, 0));
        }
    };
    mesh.Paint(_style.Cover);
    const auto first = uint32_t(mesh.VertexCount());
    const auto width = uint32_t(rim.size());
    uint32_t rows = 0;
    const auto close = [&](QVector2D end, float side) {  // rounds off an end without a neighbour
        for (int i = 0; i <= steps; ++i) {
            const float angle =
                90 * float(side < 0 ? steps - i : i) / steps * std::numbers::pi_v<float> / 180;
            const float in = round * (1 - std::cos(angle));
            add(end, {}, side * (overhang - round + round * std::sin(angle)), in,
                side * std::sin(angle) * 0.999f);
            ++rows;
        }
    };
    const QVector2D left(x, top.Left * Cell), right(x + Cell, top.Right * Cell);
    if (before) {
        add(left, before, 0, 0, 0);
        ++rows;
    } else {
        close(left, -1);
    }
    if (after) {
        add(right, after, 0, 0, 0);
        ++rows;
    } else {
        close(right, 1);
    }
    mesh.AddGrid(first, rows, width, Mesh::Around::Clockwise);
    const auto cap = [&](uint32_t row, bool flip) {
        const uint32_t corner = first + row * width;
        for (uint32_t i = 1; i + 1 < width; ++i)
            flip ? mesh.AddTriangle(corner, corner + i + 1, corner + i)
                 : mesh.AddTriangle(corner, corner + i, corner + i + 1);
    };
    if (!before) cap(0, false);
    if (!after) cap(rows - 1, true);
}

// Adds round drops of the cover, which hang down in front of the tile.
void TileMesher::AddDrops(Mesh& mesh, Vector2Int cell) const {
    const Top top = *CoverOf(cell);
    const QVector2D along = top.Direction();
    const float length = Cell / along.x();
    for (uint32_t i = 0; i < 2; ++i) {
        const size_t firstVertex = mesh.VertexCount(), firstIndex = mesh.IndexCount();
        const float half = length / 4 * (0.86f + 0.2f * Chance(cell, 4 + i));
        const float drop = 14 * Chance(cell, 8 + i);
        std::vector<QVector2D> lobe;
        for (int step = 0; step < 12; ++step) {
            const float angle = std::numbers::pi_v<float> * float(step) / 6;
            lobe.emplace_back(half * std::cos(angle), (half * 0.5f + drop) * std::sin(angle));
        }
        Forms::AddPlate(mesh, lobe, 15, 6);
        QMatrix4x4 place;
        place.translate(float(cell.x) * Cell, top.Left * Cell, _style.Depth / 2);
        place.rotate(float(std::atan2(along.y(), along.x()) * 180 / std::numbers::pi), 0, 0, 1);
        place.translate(length * (0.25f + 0.5f * float(i)), -_style.CoverHeight, 0);
        mesh.Transform(firstVertex, firstIndex, place);
    }
}

void TileMesher::AddStone(Mesh& mesh, Vector2Int cell) const {
    const size_t firstVertex = mesh.VertexCount(), firstIndex = mesh.IndexCount();
    mesh.Paint(Mix(_style.Stones, _style.Depths, float(DepthBelowTop(cell)) / 7));
    const float width = 28 + 34 * Chance(cell, 12), height = 20 + 16 * Chance(cell, 13);
    mesh.Detail = 0.6f;
    Forms::AddBall(mesh, {width, height, 16});
    mesh.Detail = 1;
    QMatrix4x4 place;
    place.translate((float(cell.x) + 0.35f + 0.3f * Chance(cell, 14)) * Cell,
        (float(cell.y) + 0.3f + 0.4f * Chance(cell, 15)) * Cell, _style.Depth / 2 - 1);
    mesh.Transform(firstVertex, firstIndex, place);
}

}  // namespace Orvanta
