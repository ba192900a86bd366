#pragma once

#include "stage/StageWorld.h"

namespace Orvanta {

// All lines of the world as one mesh, made anew in each frame that has any.
class Lines {
public:
    explicit Lines(StageWorld& world);
    ~Lines();

    void Show();

private:
    std::unique_ptr<QQuick3DGeometry> _mesh;
    std::unique_ptr<QObject> _body;
    bool _empty = true;
};

}  // namespace Orvanta
