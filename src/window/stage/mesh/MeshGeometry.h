#pragma once

#include <QtQuick3D/QQuick3DGeometry>

namespace Orvanta {

// A geometry that doesn't show the mesh of a deleted one, which Qt Quick 3D may still have in its cache.
class MeshGeometry : public QQuick3DGeometry {
protected:
    QSSGRenderGraphObject* updateSpatialNode(QSSGRenderGraphObject* node) override;
};

}  // namespace Orvanta
