/*
 * Turns shapes declared in QML into triangles in the mesh of their part. AddTo runs the steps that
 * the shapes share and calls the virtual Build for the form itself, which the subclasses hand to
 * Forms after converting their QML lists to vectors. Build works in the shape's own space, around
 * its origin, and AddTo places the result afterwards.
 */
#include "stage/mesh/Shapes.h"

#include <QtCore/QCoreApplication>
#include <QtGui/QQuaternion>

#include "stage/mesh/Forms.h"

namespace Orvanta {

namespace {

constexpr int PointsPerSection = 4, PointsPerTubeSection = 5;  // of smooth curves

// Missing numbers become 0, so [30, 50] gives (30, 50, 0). ToPoints relies on this for its pairs.
QVector3D ToVector(const QVariant& value) {
    const QVariantList numbers = value.toList();
    return {numbers.value(0).toFloat(), numbers.value(1).toFloat(), numbers.value(2).toFloat()};
}

std::vector<QVector2D> ToPoints(const QVariantList& values) {
    std::vector<QVector2D> points;
    for (const QVariant& value : values) points.push_back(ToVector(value).toVector2D());
    return points;
}

std::vector<QColor> ToColors(const QVariantList& values) {
    std::vector<QColor> colors;
    for (const QVariant& value : values) colors.push_back(value.value<QColor>());
    return colors;
}

void RegisterShapes() {
    qmlRegisterType<BallShape>("Orvanta", 1, 0, "BallShape");
    qmlRegisterType<DomeShape>("Orvanta", 1, 0, "DomeShape");
    qmlRegisterType<BoxShape>("Orvanta", 1, 0, "BoxShape");
    qmlRegisterType<TurnedShape>("Orvanta", 1, 0, "TurnedShape");
    qmlRegisterType<PlateShape>("Orvanta", 1, 0, "PlateShape");
    qmlRegisterType<TubeShape>("Orvanta", 1, 0, "TubeShape");
}
// Runs when the application object is constructed, so QML loaded after that knows the types.
Q_COREAPP_STARTUP_FUNCTION(RegisterShapes)

}  // namespace

void Shape::AddTo(Mesh& mesh, bool isPartOutlined) const {
    // The mesh may already hold other shapes, so the later steps start from here.
    const size_t firstVertex = mesh.VertexCount(), firstIndex = mesh.IndexCount();
    mesh.UseColor(_color, _glow);
    Build(mesh);
    // Taper and gradient come before the transform, so they follow the shape's own upward axis
    // even if it is turned.
    if (_taper != 1) mesh.Taper(firstVertex, _taper);
    // A single colour isn't a gradient and leaves `color` in effect.
    if (_gradient.size() > 1) mesh.PaintUpwards(firstVertex, ToColors(_gradient));
    QMatrix4x4 transform;
    transform.translate(_at);
    transform.rotate(QQuaternion::fromEulerAngles(_turn));
    mesh.Transform(firstVertex, firstIndex, transform);
    // Mirrored after the placement, because z = 0 is meant in the part's space. The outline comes
    // last to include the copy.
    if (_hasMirroredCopy) mesh.AddMirrored(firstVertex, firstIndex);
    if (isPartOutlined && _outlined) mesh.AddOutline(firstVertex, firstIndex);
}

void BallShape::Build(Mesh& mesh) const {
    Forms::AddBall(mesh, _size);
}

void DomeShape::Build(Mesh& mesh) const {
    Forms::AddDome(mesh, _size);
}

void BoxShape::Build(Mesh& mesh) const {
    Forms::AddRoundBox(mesh, _size, _round);
}

void TurnedShape::Build(Mesh& mesh) const {
    const std::vector<QVector2D> profile = ToPoints(_profile);
    Forms::AddSurfaceOfRevolution(mesh, _smooth ? Forms::SmoothPath(profile, PointsPerSection) : profile);
}

void PlateShape::Build(Mesh& mesh) const {
    const std::vector<QVector2D> outline = ToPoints(_outline);
    Forms::AddPlate(
        mesh, _smooth ? Forms::SmoothOutline(outline, PointsPerSection) : outline, _size.z(), _round);
}

void TubeShape::Build(Mesh& mesh) const {
    std::vector<QVector3D> path;
    for (const QVariant& point : _path) path.push_back(ToVector(point));
    std::vector<float> radii;
    for (const QVariant& radius : _radii) radii.push_back(radius.toFloat());
    // Smoothing adds points to the path but no radii, so the lists can differ in length.
    Forms::AddTube(mesh, Forms::SmoothPath(path, PointsPerTubeSection), radii);
}

}  // namespace Orvanta
