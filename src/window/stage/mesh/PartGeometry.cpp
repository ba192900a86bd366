#include "stage/mesh/PartGeometry.h"

#include <QtCore/QCoreApplication>
#include <QtQml/QQmlListReference>
#include <algorithm>
#include <functional>

#include "stage/StageSpace.h"
#include "stage/mesh/Shapes.h"

namespace Orvanta {

namespace {

void RegisterPartGeometry() {
    qmlRegisterType<PartGeometry>("Orvanta", 1, 0, "PartGeometry");
}
Q_COREAPP_STARTUP_FUNCTION(RegisterPartGeometry)

std::vector<const Shape*> ShapesOf(QObject* part) {
    std::vector<const Shape*> shapes;
    const QQmlListReference content(part, "resources");
    for (qsizetype i = 0; i < content.count(); ++i)
        if (const auto* shape = qobject_cast<const Shape*>(content.at(i))) shapes.push_back(shape);
    return shapes;
}

// Adds a copy of a landscape at its left end and another one at its right end.
void ContinueLandscapeOnBothSides(Mesh& landscape, float width) {
    landscape.AddCopies({-width, width});
}

// Repeats the mesh, which describes one cell, so that it fills a row of cells.
void RepeatForEachCell(Mesh& mesh, int cellCount) {
    std::vector<float> offsets;
    for (int i = 1; i < cellCount; ++i) offsets.push_back(float(i) * StageUnits);
    mesh.AddCopies(offsets);
}

}  // namespace

void PartGeometry::componentComplete() {
    MeshGeometry::componentComplete();
    Rebuild();
    for (const Shape* shape : ShapesOf(_part))
        connect(shape, &Shape::changed, this, &PartGeometry::ScheduleRebuild);
    connect(this, &PartGeometry::rowChanged, this, &PartGeometry::ScheduleRebuild);
}

// Rebuilds the mesh a little later, and only once if several shapes change at the same time, for example when
// a model gets its colours.
void PartGeometry::ScheduleRebuild() {
    if (_isRebuildScheduled) return;
    _isRebuildScheduled = true;
    QMetaObject::invokeMethod(
        this, [this] { Rebuild(); }, Qt::QueuedConnection);
}

void PartGeometry::Rebuild() {
    _isRebuildScheduled = false;
    Mesh mesh;
    std::vector<const Shape*> shapes = ShapesOf(_part);
    if (_scenery) {
        constexpr float coarseDetail = 0.6f;
        mesh.Detail = coarseDetail;
        // Shapes in front are drawn first, so that the renderer can skip the parts of others that they cover.
        std::ranges::stable_sort(shapes, std::greater(), &Shape::Front);
    }
    for (const Shape* shape : shapes) shape->AddTo(mesh, _outlined);
    if (_scenery) mesh.RemoveBackFaces();
    if (_landscapeWidth > 0) ContinueLandscapeOnBothSides(mesh, _landscapeWidth);
    RepeatForEachCell(mesh, _cellsInRow);
    mesh.CopyTo(*this);
}

}  // namespace Orvanta
