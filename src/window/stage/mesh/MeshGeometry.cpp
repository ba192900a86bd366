#include "stage/mesh/MeshGeometry.h"

#include <atomic>

namespace Orvanta {

QSSGRenderGraphObject* MeshGeometry::updateSpatialNode(QSSGRenderGraphObject* node) {
    const bool isNewNode = !node;
    node = QQuick3DGeometry::updateSpatialNode(node);
    if (!isNewNode) return node;

    // The numbers repeat after a while, because each change takes time. Until then, the cache normally has
    // other entries.
    constexpr unsigned maxExtraChanges = 400;
    static std::atomic<unsigned> createdNodes = 0;
    for (unsigned extraChanges = createdNodes++ % maxExtraChanges; extraChanges > 0; --extraChanges) {
        setVertexData(vertexData());  // counts as a change, although the data is the same
        node = QQuick3DGeometry::updateSpatialNode(node);
    }
    return node;
}

}  // namespace Orvanta
