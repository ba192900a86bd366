#include <algorithm>
#include <vector>

#include "level/objects/PlatformObject.h"
#include "objects/GameObject.h"
#include "objects/Scenes.h"
#include "tutorial/race/rivals/SpawnTarget.h"

namespace Orvanta {

// Finds the average position of the crates that are nearest to the runner. `_capacity` says how many crates
// count. If there are none, returns the runner's position.
class NearestBoxObstacleTarget final : public SpawnTarget {
    Vector3 GetTargetPosition(Vector3 sourcePosition) const override {
        std::vector<Vector3> boxes = GetBoxObstaclePositions(sourcePosition);
        if (boxes.empty()) return sourcePosition;
        Vector3 sum;
        for (const Vector3 box : boxes) sum += box;
        return sum / float(boxes.size());
    }
    std::vector<Vector3> GetBoxObstaclePositions(Vector3 source) const {
        std::vector<Vector3> boxes;
        for (const PlatformObject* object : LoadedScenes().GetAll<PlatformObject>())
            if (object->ClassName() == "BoxObstacle") boxes.push_back(object->Object().Position());
        std::ranges::stable_sort(boxes, {}, [source](Vector3 box) { return (box - source).LengthSquared(); });
        boxes.resize(std::min(boxes.size(), size_t(std::max(_capacity, 0))));
        return boxes;
    }

    int _capacity = 1;
    TEMPLATE_FIELDS(_capacity)
};
REGISTER_COMPONENT(NearestBoxObstacleTarget)

}  // namespace Orvanta
