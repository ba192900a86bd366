#pragma once

#include "stage/StageWorld.h"

namespace Orvanta {

// Draws all Line components of the world as one mesh. While there are any, the mesh is rebuilt in each frame.
class Lines {
public:
    explicit Lines(StageWorld& world);
    ~Lines();

    void Show();

private:
    std::unique_ptr<QQuick3DGeometry> _mesh;
    std::unique_ptr<QObject> _body;
    bool _isEmpty = true;
};

}  // namespace Orvanta
