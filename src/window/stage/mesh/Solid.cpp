#include "stage/mesh/Solid.h"

#include <QtCore/QCoreApplication>
#include <QtQml/QQmlListReference>
#include <algorithm>
#include <functional>

#include "stage/mesh/Shapes.h"

namespace Orvanta {

namespace {

void RegisterSolid() {
    qmlRegisterType<Solid>("Orvanta", 1, 0, "Solid");
}
Q_COREAPP_STARTUP_FUNCTION(RegisterSolid)

std::vector<const Shape*> ShapesOf(QObject* part) {
    std::vector<const Shape*> shapes;
    const QQmlListReference content(part, "resources");
    for (qsizetype i = 0; i < content.count(); ++i)
        if (const auto* shape = qobject_cast<const Shape*>(content.at(i))) shapes.push_back(shape);
    return shapes;
}

}  // namespace

void Solid::componentComplete() {
    QQuick3DGeometry::componentComplete();
    Build();
    // Several shapes can change at once, for example when a model gets its colours. The mesh is built once
    // for all.
    const auto changed = [this] {
        if (std::exchange(_stale, true)) return;
        QMetaObject::invokeMethod(
            this, [this] { Build(); }, Qt::QueuedConnection);
    };
    for (const Shape* shape : ShapesOf(_of)) connect(shape, &Shape::changed, this, changed);
    connect(this, &Solid::rowChanged, this, changed);
}

void Solid::Build() {
    _stale = false;
    Mesh mesh;
    std::vector<const Shape*> shapes = ShapesOf(_of);
    if (_scenery) {
        mesh.Detail = 0.6f;
        // Drawn from front to back, so that covered parts needn't be drawn.
        std::ranges::stable_sort(shapes, std::greater(), &Shape::Front);
    }
    for (const Shape* shape : shapes) shape->AddTo(mesh, _outlined);
    if (_scenery) mesh.DropBacks();
    if (_repeatEvery > 0) mesh.Repeat({-_repeatEvery, _repeatEvery});
    std::vector<float> places;
    for (int i = 1; i < _row; ++i) places.push_back(float(i) * 100);
    mesh.Repeat(places);
    mesh.Fill(*this);
}

}  // namespace Orvanta
