#include "stage/mesh/MeshGeometry.h"

#include <atomic>

namespace Orvanta {

// Qt Quick 3D caches meshes by the address of the geometry's render node, and by a counter in the node that
// grows with every change. It can keep the mesh of a deleted node, and show it for a new node that has the
// same address and the same count. To prevent this, the counters of new nodes are raised by different
// amounts: the same data is set again, more often for each further node.
QSSGRenderGraphObject* MeshGeometry::updateSpatialNode(QSSGRenderGraphObject* node) {
    const bool isNewNode = !node;
    node = QQuick3DGeometry::updateSpatialNode(node);
    if (!isNewNode) return node;

    // Raising the counter takes time, so the amounts start again at 0 after this many nodes. By then, the
    // cache normally no longer contains the meshes of the first nodes.
    constexpr unsigned nodesUntilRepetition = 400;
    static std::atomic<unsigned> createdNodes = 0;
    const unsigned extraChanges = createdNodes++ % nodesUntilRepetition;
    for (unsigned i = 0; i < extraChanges; ++i) {
        setVertexData(vertexData());  // raises the counter, although the data stays the same
        node = QQuick3DGeometry::updateSpatialNode(node);
    }
    return node;
}

}  // namespace Orvanta
