/*
 * Builds an indexed triangle list on the CPU and hands it to Quick 3D. New vertices are appended
 * with the current paint, and triangles refer to them by index. A caller can note VertexCount and
 * IndexCount before adding a shape, then pass them to the methods that reshape, recolour or copy
 * everything from there to the end, so this must happen before the next shape is added. The order
 * of a triangle's corners decides which side is its outside, so mirrored and reversed triangles
 * have two corners swapped. CopyTo comes last and leaves the mesh unchanged.
 */
#include "stage/mesh/Mesh.h"

#include <QtQuick3D/QQuick3DGeometry>
#include <cmath>
#include <limits>

namespace Orvanta {

void Mesh::UseColor(const QColor& color, float glow) {
    _paint.Red = color.redF();
    _paint.Green = color.greenF();
    _paint.Blue = color.blueF();
    // A glow of 0 gives a finish of 1, and a glow of 1 gives 0.5. Within this range, the finish
    // can't reach OutlineFinish, which is 0.
    _paint.Finish = 1 - glow / 2;
}

uint32_t Mesh::Add(const QVector3D& position, const QVector3D& normal) {
    Vertex vertex = _paint;
    vertex.Position = position;
    vertex.Normal = normal;
    _vertices.push_back(vertex);
    // The index stays valid, because vertices are only appended, never removed or reordered.
    return uint32_t(_vertices.size() - 1);
}

void Mesh::AddTriangle(uint32_t a, uint32_t b, uint32_t c) {
    const QVector3D &positionA = _vertices[a].Position, &positionB = _vertices[b].Position,
                    &positionC = _vertices[c].Position;
    // At the pole of a ball, for example, a whole row of vertices can share one position. Only
    // coinciding corners count here; three different points on one line still pass.
    const bool hasArea = positionA != positionB && positionB != positionC && positionC != positionA;
    if (!hasArea) return;
    _indices.insert(_indices.end(), {a, b, c});
}

void Mesh::AddQuad(uint32_t a, uint32_t b, uint32_t c, uint32_t d) {
    // The quad is split along the diagonal from a to c. If one of its sides has shrunk to a point,
    // one of the two triangles is skipped and the other still fills the area.
    AddTriangle(a, b, c);
    AddTriangle(a, c, d);
}

void Mesh::AddSprite(uint32_t a, uint32_t b, uint32_t c, uint32_t d) {
    _indices.insert(_indices.end(), {a, b, c, a, c, d});  // AddTriangle would skip triangles without an area
}

void Mesh::AddGrid(uint32_t firstVertex, uint32_t rowCount, uint32_t columnCount, RowDirection direction) {
    for (uint32_t row = 0; row + 1 < rowCount; ++row)
        for (uint32_t column = 0; column + 1 < columnCount; ++column) {
            // With firstVertex 10, 4 columns, row 1 and column 2, current is 16 and next is 17. If
            // the rows run to the right, the quad is 20, 21, 17, 16: counter-clockwise from the
            // lower left.
            const uint32_t current = firstVertex + row * columnCount + column, next = current + 1;
            const bool isNextRight = direction == RowDirection::RightSeenFromOutside;
            const uint32_t highLeft = isNextRight ? current : next, highRight = isNextRight ? next : current;
            const uint32_t lowLeft = highLeft + columnCount, lowRight = highRight + columnCount;
            AddQuad(lowLeft, lowRight, highRight, highLeft);
        }
}

void Mesh::Transform(size_t firstVertex, size_t firstIndex, const QMatrix4x4& matrix) {
    // The inverse transpose keeps normals perpendicular to the surface when the axes are scaled
    // differently. If x is doubled, the normal (1, 1, 0) becomes (0.5, 1, 0) before it is
    // normalized. A matrix without an inverse yields the identity here, so the normals then keep
    // their directions.
    const QMatrix4x4 normalMatrix = matrix.inverted().transposed();
    for (size_t i = firstVertex; i < _vertices.size(); ++i) {
        Vertex& vertex = _vertices[i];
        vertex.Position = matrix.map(vertex.Position);
        vertex.Normal = normalMatrix.mapVector(vertex.Normal).normalized();
    }
    const bool isMirrored = matrix.determinant() < 0;
    if (!isMirrored) return;
    // Mirrored triangles would face inwards.
    for (size_t i = firstIndex; i < _indices.size(); i += 3) std::swap(_indices[i], _indices[i + 1]);
}

std::pair<float, float> Mesh::HeightRange(size_t firstVertex) const {
    // Without vertices, the result is an inverted range with high below low, which makes Taper and
    // PaintUpwards return early.
    float low = std::numeric_limits<float>::max(), high = -low;
    for (size_t i = firstVertex; i < _vertices.size(); ++i) {
        low = std::min(low, _vertices[i].Position.y());
        high = std::max(high, _vertices[i].Position.y());
    }
    return {low, high};
}

void Mesh::Taper(size_t firstVertex, float relativeTopWidth) {
    const auto [low, high] = HeightRange(firstVertex);
    if (high <= low) return;
    const float slope = (relativeTopWidth - 1) / (high - low);
    for (size_t i = firstVertex; i < _vertices.size(); ++i) {
        const QVector3D position = _vertices[i].Position, normal = _vertices[i].Normal;
        // With heights from 0 to 2 and a relativeTopWidth of 0.5, slope is -0.25, so the width is
        // 1 at the bottom, 0.75 at y = 1 and 0.5 at the top. Points move towards or away from the
        // y axis, not the centre of the shape.
        const float relativeWidth = 1 + slope * (position.y() - low);
        _vertices[i].Position = {position.x() * relativeWidth, position.y(), position.z() * relativeWidth};
        // The sides of the shape now lean outwards or inwards, so their normals must tilt down or up. Each
        // normal is multiplied by the inverse transpose of the Jacobian matrix, and by relativeWidth to save
        // divisions.
        const float leanOutwards = slope * (normal.x() * position.x() + normal.z() * position.z());
        // With slope -0.25, a normal (1, 0, 0) at x = 1 on the bottom edge becomes (1, 0.25, 0)
        // before it is normalized: it tilts up, as the side leans inwards.
        _vertices[i].Normal =
            QVector3D(normal.x(), normal.y() * relativeWidth - leanOutwards, normal.z()).normalized();
    }
}

void Mesh::PaintUpwards(size_t firstVertex, const std::vector<QColor>& colors) {
    const auto [low, high] = HeightRange(firstVertex);
    if (high <= low) return;
    for (size_t i = firstVertex; i < _vertices.size(); ++i) {
        Vertex& vertex = _vertices[i];
        const float relativeHeight = (vertex.Position.y() - low) / (high - low);
        // With three colours, a relative height of 0.75 gives 1.5, halfway between the second and
        // the third. The list must not be empty, since size() - 1 would wrap around.
        const float positionInColors = relativeHeight * float(colors.size() - 1);
        const auto indexBelow = size_t(positionInColors);
        // At the very top, indexBelow is already the last colour, so the one above must be limited
        // to it.
        const size_t indexAbove = std::min(indexBelow + 1, colors.size() - 1);
        const QColor &from = colors[indexBelow], &to = colors[indexAbove];
        const float blend = positionInColors - float(indexBelow);
        const auto mixed = [blend](float a, float b) { return std::lerp(a, b, blend); };
        vertex.Red = mixed(from.redF(), to.redF());
        vertex.Green = mixed(from.greenF(), to.greenF());
        vertex.Blue = mixed(from.blueF(), to.blueF());
    }
}

void Mesh::AddMirrored(size_t firstVertex, size_t firstIndex) {
    const size_t vertexCount = _vertices.size();
    for (size_t i = firstVertex; i < vertexCount; ++i) {
        Vertex copy = _vertices[i];
        copy.Position.setZ(-copy.Position.z());
        copy.Normal.setZ(-copy.Normal.z());
        _vertices.push_back(copy);
    }
    // With firstVertex 10 and 14 vertices before copying, vertex 10 has its copy at 14, so the
    // offset is 4. This works only if the triangles from firstIndex on use no vertices before
    // firstVertex.
    AddReversedTriangles(firstIndex, uint32_t(vertexCount - firstVertex));
}

void Mesh::AddReversedTriangles(size_t firstIndex, uint32_t vertexOffset) {
    const size_t indexCount = _indices.size();
    for (size_t i = firstIndex; i < indexCount; i += 3) {
        const uint32_t a = _indices[i], b = _indices[i + 1], c = _indices[i + 2];
        // Swapping the first two corners reverses the direction in which the triangle faces. The
        // normals are left to the caller.
        _indices.insert(_indices.end(), {b + vertexOffset, a + vertexOffset, c + vertexOffset});
    }
}

void Mesh::AddCopies(const std::vector<float>& offsets) {
    // The counts are taken before the loop, so that each copy repeats the original and not the
    // earlier copies too. The original stays in place, and an empty list of offsets changes
    // nothing.
    const size_t vertexCount = _vertices.size(), indexCount = _indices.size();
    for (const float offset : offsets) {
        const auto firstCopy = uint32_t(_vertices.size());
        for (size_t i = 0; i < vertexCount; ++i) {
            Vertex copy = _vertices[i];
            copy.Position.setX(copy.Position.x() + offset);
            _vertices.push_back(copy);
        }
        for (size_t i = 0; i < indexCount; ++i) _indices.push_back(_indices[i] + firstCopy);
    }
}

void Mesh::RemoveBackFaces() {
    // The camera sees a triangle if the normal is less than 90 degrees away from the direction to the camera.
    // In races, this direction is up to 40 degrees away from the z axis, at the corners of the screen. So the
    // normals of visible triangles are less than 130 degrees away from the z axis.
    constexpr float minNormalZ = -0.64f;  // the cosine of 130 degrees
    std::vector<uint32_t> visibleIndices;
    for (size_t i = 0; i < _indices.size(); i += 3) {
        const QVector3D corner = _vertices[_indices[i]].Position;
        // This normal comes from the order of the corners, not from the vertex normals, which
        // still point outwards in the reversed triangles of an outline. Sprites have no area, so
        // their normal is zero and they are kept.
        const QVector3D normal = QVector3D::normal(
            corner, _vertices[_indices[i + 1]].Position, _vertices[_indices[i + 2]].Position);
        const bool isVisible = normal.z() > minNormalZ;
        if (isVisible) visibleIndices.insert(visibleIndices.end(), &_indices[i], &_indices[i] + 3);
    }
    // The vertices stay, even if no triangle uses them any more, so the remaining indices needn't
    // be renumbered.
    _indices = std::move(visibleIndices);
}

void Mesh::AddOutline(size_t firstVertex, size_t firstIndex) {
    const size_t vertexCount = _vertices.size();
    for (size_t i = firstVertex; i < vertexCount; ++i) {
        Vertex copy = _vertices[i];
        // The finish belongs to a vertex, so the outline can't share the vertices of the shape.
        // The copies keep their colour and normals.
        copy.Finish = OutlineFinish;
        _vertices.push_back(copy);
    }
    AddReversedTriangles(firstIndex, uint32_t(vertexCount - firstVertex));
}

std::vector<std::array<Mesh::Vertex, 3>> Mesh::Triangles() const {
    std::vector<std::array<Vertex, 3>> triangles;
    for (size_t i = 0; i < _indices.size(); i += 3)
        triangles.push_back({_vertices[_indices[i]], _vertices[_indices[i + 1]], _vertices[_indices[i + 2]]});
    return triangles;
}

// Returns the lowest and the highest x, y and z of the vertices.
static std::pair<QVector3D, QVector3D> BoundsOf(const std::vector<Mesh::Vertex>& vertices) {
    // There must be at least one vertex. CopyTo ensures this by using InvisibleTriangle for a mesh
    // without triangles.
    QVector3D low = vertices.front().Position, high = low;
    for (const Mesh::Vertex& vertex : vertices)
        for (int axis = 0; axis < 3; ++axis) {
            low[axis] = std::min(low[axis], vertex.Position[axis]);
            high[axis] = std::max(high[axis], vertex.Position[axis]);
        }
    return {low, high};
}

const Mesh& Mesh::InvisibleTriangle() {
    static const Mesh triangle = [] {
        Mesh mesh;
        // The indices are added directly, because AddTriangle would skip three corners at the same
        // position.
        for (int corner = 0; corner < 3; ++corner) mesh._indices.push_back(mesh.Add({}, {0, 0, 1}));
        return mesh;
    }();
    return triangle;
}

void Mesh::CopyTo(QQuick3DGeometry& geometry) const {
    using Attribute = QQuick3DGeometry::Attribute;
    // Quick 3D needs at least one triangle, since it divides by the size of the data.
    const Mesh& mesh = _indices.empty() ? InvisibleTriangle() : *this;
    // A geometry can be filled again after a change, and the attributes of the previous time would
    // otherwise remain beside the new ones.
    geometry.clear();
    const auto bytes = [](const auto& list) {
        // This constructor copies the bytes, so the mesh can be destroyed right after CopyTo, like
        // the local one in PartGeometry::Rebuild.
        return QByteArray(
            reinterpret_cast<const char*>(list.data()), qsizetype(list.size() * sizeof(list.front())));
    };
    // The vertices are uploaded exactly as they lie in memory, so a change to the fields of Vertex
    // must be matched by the attributes below.
    geometry.setStride(sizeof(Vertex));
    geometry.setVertexData(bytes(mesh._vertices));
    geometry.setIndexData(bytes(mesh._indices));
    geometry.setPrimitiveType(QQuick3DGeometry::PrimitiveType::Triangles);
    geometry.addAttribute(Attribute::PositionSemantic, 0, Attribute::F32Type);
    geometry.addAttribute(Attribute::NormalSemantic, offsetof(Vertex, Normal), Attribute::F32Type);
    // The shader gets Red, Green, Blue and Finish as one colour, so Finish is its alpha.
    static_assert(offsetof(Vertex, Finish) == offsetof(Vertex, Red) + 3 * sizeof(float));
    geometry.addAttribute(Attribute::ColorSemantic, offsetof(Vertex, Red), Attribute::F32Type);
    geometry.addAttribute(Attribute::IndexSemantic, 0, Attribute::U32Type);
    const auto [low, high] = BoundsOf(mesh._vertices);
    geometry.setBounds(low, high);
    geometry.update();
}

}  // namespace Orvanta
