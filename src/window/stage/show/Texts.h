#pragma once

#include <map>

#include "show/WorldText.h"
#include "stage/StageWorld.h"

namespace Orvanta {

struct Camera;

// Draws all WorldText components.
class Texts {
public:
    explicit Texts(StageWorld& world) : _world(world) {}

    void Show(const Camera& camera);

private:
    struct ShownText {
        std::unique_ptr<QObject> root;  // a StageText.qml
        int lastFrame = 0;              // in which it was shown
    };

    std::unique_ptr<QObject> AcquireRoot();
    void ReleaseHiddenRoots();

    StageWorld& _world;
    std::map<const WorldText*, ShownText> _shown;
    std::vector<std::unique_ptr<QObject>> _idleRoots;
    int _frame = 0;
};

}  // namespace Orvanta
