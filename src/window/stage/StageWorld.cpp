/*
 * Puts objects made from QML files into the 3D scene, under one root.
 */
#include "stage/StageWorld.h"

#include <QtQuick3D/QQuick3DGeometry>
#include <stdexcept>

#include "core/Text.h"

namespace Orvanta {

std::unique_ptr<QObject> StageWorld::AddToRoot(std::unique_ptr<QObject> object) {
    auto* node = qobject_cast<QQuick3DObject*>(object.get());
    // Covers both a failed creation and an object of a type that can't be in a 3D scene, which is
    // deleted here.
    if (!node) return nullptr;
    // This only places the node in the scene. The returned pointer still owns it.
    node->setParentItem(qobject_cast<QQuick3DObject*>(&_root));
    return object;
}

std::unique_ptr<QObject> StageWorld::AddMesh(const std::string& file, QQuick3DGeometry& mesh) {
    std::unique_ptr<QObject> body = Add(file);
    if (!body) throw std::runtime_error(Format("can't create {0}.qml, which the stage needs", file));
    mesh.setParentItem(qobject_cast<QQuick3DObject*>(body.get()));
    body->setProperty("geometry", QVariant::fromValue(&mesh));
    return body;
}

}  // namespace Orvanta
