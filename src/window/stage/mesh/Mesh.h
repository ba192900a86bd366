#pragma once

#include <QtGui/QColor>
#include <QtGui/QMatrix4x4>
#include <QtGui/QVector3D>
#include <vector>

class QQuick3DGeometry;

namespace Orvanta {

// Triangles with their colours, as they are put together from shapes. Everything on the stage is drawn with one
// material, so a whole level of tiles or a whole arm can be one of these.
class Mesh {
public:
    struct Vertex {
        QVector3D Position, Normal;
        float Red, Green, Blue;
        // What the material makes of it: from 1, lit, down to 0.5, shining by itself; Line belongs to the dark
        // line around a shape.
        float Finish;
    };
    static constexpr float Line = 0;

    float Detail = 1;  // of curves that are added from here on; less for what is small or far away

    // What is added from here on gets this colour.
    void Paint(const QColor& color, float glow = 0);

    uint32_t Add(const QVector3D& position, const QVector3D& normal);
    void AddTriangle(uint32_t a, uint32_t b, uint32_t c);  // counter-clockwise, seen from outside
    void AddQuad(uint32_t a, uint32_t b, uint32_t c, uint32_t d);
    // Four corners in one place, counter-clockwise from the lower left, which their material pulls apart.
    void AddSprite(uint32_t corner);
    // Rows of vertices that were added one after the other, joined to a skin. Seen from outside, the columns of a row
    // go counter-clockwise around what the rows lead away from, or clockwise.
    enum class Around { CounterClockwise, Clockwise };
    void AddGrid(uint32_t first, uint32_t rows, uint32_t columns, Around around);

    size_t VertexCount() const { return _vertices.size(); }
    size_t IndexCount() const { return _indices.size(); }
    // Moves what was added since.
    void Transform(size_t firstVertex, size_t firstIndex, const QMatrix4x4& by);
    // Makes the top of what was added since narrower or wider than its bottom.
    void Taper(size_t firstVertex, float top);
    // Paints what was added since from its foot to its top, evenly from one colour to the next.
    void PaintUpwards(size_t firstVertex, const std::vector<QColor>& colors);
    // Repeats what was added since, mirrored to the other side of the plane z = 0.
    void Twin(size_t firstVertex, size_t firstIndex);
    // Adds all of it once more at each of these places along x.
    void Repeat(const std::vector<float>& places);
    // Takes away what only those would see who stand far behind it, z < 0.
    void DropBacks();
    // Wraps what was added since in a skin that is seen from inside only. The material blows it up a little, and
    // so it becomes a line around the shape.
    void Outline(size_t firstVertex, size_t firstIndex);

    void Fill(QQuick3DGeometry& geometry) const;
    std::vector<std::array<Vertex, 3>> Triangles() const;

private:
    std::pair<float, float> Heights(size_t firstVertex) const;  // of the lowest and the highest since

    std::vector<Vertex> _vertices;
    std::vector<uint32_t> _indices;
    Vertex _paint{};
};

}  // namespace Orvanta
