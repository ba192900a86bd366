#pragma once

#include <QtQuick3D/QQuick3DGeometry>

namespace Orvanta {

// A geometry that never shows the mesh of a deleted one. Qt Quick 3D caches meshes by the address of the
// geometry's render node and by its number of changes. It can keep the mesh of a deleted node, and show it for
// a new node that has the same address and the same number of changes. So this class gives each new node
// another number of changes.
class MeshGeometry : public QQuick3DGeometry {
protected:
    QSSGRenderGraphObject* updateSpatialNode(QSSGRenderGraphObject* node) override;
};

}  // namespace Orvanta
