#include "stage/mesh/MeshGeometry.h"

#include <atomic>

namespace Orvanta {

// Qt Quick 3D caches meshes by the address of the geometry's render node and by its number of changes. It can
// keep the mesh of a deleted node, and show it for a new node that has the same address and the same number
// of changes. To prevent this, each new node gets a different number of extra changes.
QSSGRenderGraphObject* MeshGeometry::updateSpatialNode(QSSGRenderGraphObject* node) {
    const bool isNewNode = !node;
    node = QQuick3DGeometry::updateSpatialNode(node);
    if (!isNewNode) return node;

    // Each change takes time, so the numbers of extra changes start again at 0 after this many nodes. By
    // then, the cache normally no longer contains the meshes of the first nodes.
    constexpr unsigned nodesUntilRepetition = 400;
    static std::atomic<unsigned> createdNodes = 0;
    const unsigned extraChanges = createdNodes++ % nodesUntilRepetition;
    for (unsigned i = 0; i < extraChanges; ++i) {
        setVertexData(vertexData());  // counts as a change, although the data is the same
        node = QQuick3DGeometry::updateSpatialNode(node);
    }
    return node;
}

}  // namespace Orvanta
