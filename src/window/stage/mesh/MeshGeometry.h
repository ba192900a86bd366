#pragma once

#include <QtQuick3D/QQuick3DGeometry>

namespace Orvanta {

// A QQuick3DGeometry that works around an error in the cache of Qt Quick 3D. Otherwise, a new geometry could
// show the mesh of a deleted one.
class MeshGeometry : public QQuick3DGeometry {
protected:
    QSSGRenderGraphObject* updateSpatialNode(QSSGRenderGraphObject* node) override;
};

}  // namespace Orvanta
