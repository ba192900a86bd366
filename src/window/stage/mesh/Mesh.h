#pragma once

#include <QtGui/QColor>
#include <QtGui/QMatrix4x4>
#include <QtGui/QVector3D>
#include <vector>

class QQuick3DGeometry;

namespace Orvanta {

// A triangle mesh that is built from shapes. Each vertex has its own colour, so a single mesh can contain a
// whole arm of a runner or many tiles of the level.
class Mesh {
public:
    struct Vertex {
        QVector3D Position, Normal;
        float Red, Green, Blue;
        // How the vertex is lit. The value goes from 1, lit by the sun and the sky, to 0.5, glowing in its
        // own colour. `OutlineFinish` means that the vertex belongs to the outline of a shape.
        float Finish;
    };
    static constexpr float OutlineFinish = 0;

    // The level of detail of curves that are added from now on. With a lower value, they are divided into
    // fewer segments, which is enough for small or distant shapes.
    float Detail = 1;

    // Sets the colour of all vertices that are added from now on.
    void UseColor(const QColor& color, float glow = 0);

    uint32_t Add(const QVector3D& position, const QVector3D& normal);
    void AddTriangle(uint32_t a, uint32_t b, uint32_t c);  // counter-clockwise, as seen from outside
    void AddQuad(uint32_t a, uint32_t b, uint32_t c, uint32_t d);
    // Adds a rectangle that always faces the camera. Its four vertices, counter-clockwise from the lower
    // left, are all at the same position. The vertex shader of the material moves them apart.
    void AddSprite(uint32_t a, uint32_t b, uint32_t c, uint32_t d);
    // Joins rows of vertices to a surface. The rows were added one after the other and have `columnCount`
    // vertices each. `direction` is the direction in which the vertices of a row follow each other, as seen
    // from outside with the first row at the top. The triangles of the surface face outwards.
    enum class RowDirection { LeftSeenFromOutside, RightSeenFromOutside };
    void AddGrid(uint32_t firstVertex, uint32_t rowCount, uint32_t columnCount, RowDirection direction);

    size_t VertexCount() const { return _vertices.size(); }
    size_t IndexCount() const { return _indices.size(); }
    // Transforms the vertices from `firstVertex` and the triangles from `firstIndex` on.
    void Transform(size_t firstVertex, size_t firstIndex, const QMatrix4x4& matrix);
    // Makes a shape narrower or wider towards the top, where its width is multiplied by `relativeTopWidth`.
    // The shape consists of the vertices from `firstVertex` on.
    void Taper(size_t firstVertex, float relativeTopWidth);
    // Colours the vertices from `firstVertex` on with a gradient through these colours, from the bottom to
    // the top.
    void PaintUpwards(size_t firstVertex, const std::vector<QColor>& colors);
    // Adds a mirrored copy of the vertices from `firstVertex` and the triangles from `firstIndex` on. The
    // copy lies on the other side of the plane z = 0.
    void AddMirrored(size_t firstVertex, size_t firstIndex);
    // Adds copies of the whole mesh, each moved by one of these distances along x.
    void AddCopies(const std::vector<float>& offsets);
    // Removes triangles that face backwards, which the camera of a race doesn't see.
    void RemoveBackFaces();
    // Adds an outline to the triangles from `firstIndex` on: a copy whose triangles face inwards. The vertex
    // shader enlarges it a little, so that it is seen as a line around the shape.
    void AddOutline(size_t firstVertex, size_t firstIndex);

    void CopyTo(QQuick3DGeometry& geometry) const;
    std::vector<std::array<Vertex, 3>> Triangles() const;

private:
    static const Mesh& InvisibleTriangle();  // without an area
    // Returns the lowest and the highest y of the vertices from `firstVertex` on.
    std::pair<float, float> HeightRange(size_t firstVertex) const;
    // Adds a copy of each triangle from `firstIndex` on. The copies face the other way and use the vertices
    // that lie `vertexOffset` after the original ones. The caller must add these vertices first.
    void AddReversedTriangles(size_t firstIndex, uint32_t vertexOffset);

    std::vector<Vertex> _vertices;
    std::vector<uint32_t> _indices;
    Vertex _paint{};  // the colour and the finish of new vertices; the other values don't matter
};

}  // namespace Orvanta
