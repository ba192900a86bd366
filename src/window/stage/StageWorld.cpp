#include "stage/StageWorld.h"

#include <QtQuick3D/QQuick3DGeometry>
#include <stdexcept>

#include "core/Text.h"

namespace Orvanta {

std::unique_ptr<QObject> StageWorld::Place(std::unique_ptr<QObject> made) {
    auto* node = qobject_cast<QQuick3DObject*>(made.get());
    if (!node) return nullptr;
    node->setParentItem(qobject_cast<QQuick3DObject*>(&_root));
    return made;
}

std::unique_ptr<QObject> StageWorld::AddBody(const std::string& file, QQuick3DGeometry& mesh) {
    std::unique_ptr<QObject> body = Add(file);
    if (!body) throw std::runtime_error(Format("The stage needs its {0}", file));
    mesh.setParentItem(qobject_cast<QQuick3DObject*>(body.get()));
    body->setProperty("geometry", QVariant::fromValue(&mesh));
    return body;
}

}  // namespace Orvanta
