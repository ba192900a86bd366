#pragma once

#include <array>
#include <vector>

#include "core/Quaternion.h"
#include "core/Ref.h"
#include "core/Vector.h"
#include "objects/GameObject.h"

namespace Orvanta {

class Collider;

// The moving platforms and blocks on which runners can stand, with their poses in the last ticks. Each is
// added once, and removed automatically when it is destroyed. Its child "Model" is what players see, and is
// interpolated between two ticks.
class MovingSolids {
public:
    static constexpr int Ticks = 64;

    void Add(GameObject& solid);
    // Teleports a solid. Its recorded poses move too, so that nothing is interpolated or carried along.
    void Put(GameObject& solid, Vector3 place);
    void Remember(int tick);  // records the poses at the end of a tick
    void Draw(double tick);

    // Finds the solid that a runner at this position touched at one moment, and returns how far it has moved
    // until the other. Both moments are in ticks. Returns zero if the runner touched none.
    Vector3 CarriedSince(Vector3 feet, double then, double now) const;
    // Returns how far a solid has moved since the end of a tick; zero if that tick isn't recorded.
    Vector3 WaySince(GameObject& solid, int tick);
    // Corrects a solid that the caller has placed where the authority had it at the end of a tick. `way` is
    // how far it has moved since.
    void Correct(GameObject& solid, int tick, Vector3 way);

    // Moves the solids to where they were at the end of past ticks. The destructor moves them back.
    class Then {
    public:
        explicit Then(MovingSolids& solids);
        ~Then();
        void Show(int tick);

    private:
        MovingSolids& _solids;
    };

private:
    struct Pose {
        int tick = 0;
        Vector3 position;
        Quaternion rotation;
    };
    struct Solid {
        Ref<GameObject> object, model;
        Ref<Collider> collider;
        Vector3 home;    // the model's position in the object
        Vector3 behind;  // from there to where the model is drawn
        // From the last corrected position to where the solid was before the correction. The model moves
        // across this gap evenly.
        Vector3 gap;
        int gapSince = 0;
        std::array<Pose, Ticks> poses;
        Pose now;
    };
    static void SetPose(const Solid& solid, const Pose& pose);
    static Vector3 PlaceAt(const Solid& solid, double tick);
    static Vector3 GapAt(const Solid& solid, double tick);
    Solid* Find(const GameObject& object);

    std::vector<Solid> _solids;
    int _now = 0;
};

MovingSolids& Solids();

}  // namespace Orvanta
