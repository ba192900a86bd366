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
    struct Shown {
        std::unique_ptr<QObject> root;
        int frame = 0;
    };

    StageWorld& _world;
    std::map<const WorldText*, Shown> _shown;
    std::vector<std::unique_ptr<QObject>> _idle;
    int _frame = 0;
};

}  // namespace Orvanta
