#pragma once

#include <array>
#include <vector>

#include "core/Quaternion.h"
#include "core/Ref.h"
#include "core/Vector.h"
#include "objects/GameObject.h"

namespace Orvanta {

class Collider;

// The moving platforms and blocks on which runners can stand, with their poses in the last ticks. Call Add
// once for each solid; destroyed solids are removed automatically. Players see the child "Model" of a solid,
// whose position is interpolated between two ticks.
class MovingSolids {
public:
    static constexpr int RecordedTicks = 64;

    void Add(GameObject& solid);
    // Moves a solid without interpolation. Its recorded poses change too, so that it seems to have been at
    // the new position all the time.
    void Teleport(GameObject& solid, Vector3 position);
    void RecordPoses(int tick);     // called at the end of this tick
    void PlaceModels(double tick);  // shows the solids as they were at this tick

    // Finds the solid that a runner touched at `pastTick`, when the runner's feet were at `pastFeet`. Returns
    // the offset from where this solid was then to where it is drawn at `drawnTick`, or zero if the runner
    // touched none.
    Vector3 DisplacementOfTouchedSolid(Vector3 pastFeet, double pastTick, double drawnTick) const;
    // Returns how far a solid has moved since the end of a tick; zero if that tick isn't recorded.
    Vector3 MovementSince(GameObject& solid, int tick);
    // Corrects a solid whose position at the end of a past tick was wrong on this client. `positionAtTick` is
    // its right position at that time, and `unblockedMovement` its movement since then, up to the first
    // obstacle. Corrects the recorded poses too.
    void RepeatMovement(GameObject& solid, int tick, Vector3 positionAtTick, Vector3 unblockedMovement);

    // Moves the solids to where they were at the end of an earlier tick. The destructor moves them back.
    class ScopedRewind {
    public:
        explicit ScopedRewind(MovingSolids& solids);
        ~ScopedRewind();
        void MoveSolidsTo(int tick);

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
        Vector3 modelHome;    // the model's position in the object
        Vector3 modelOffset;  // from modelHome to where the model is drawn
        // After a correction, the model moves smoothly from where it was drawn to the corrected position.
        // This vector leads from the corrected position back to where the model was drawn.
        Vector3 smoothingOffset;
        int correctionTick = 0;
        std::array<Pose, RecordedTicks> poses;  // a ring buffer
        Pose poseBeforeRewind;                  // while a ScopedRewind exists

        // Returns null if the tick isn't recorded.
        const Pose* FindPose(int tick) const {
            const Pose& pose = poses[size_t(tick) % RecordedTicks];
            return pose.tick == tick ? &pose : nullptr;
        }
    };
    static void SetPose(const Solid& solid, const Pose& pose);
    static bool WasTouched(const Solid& solid, Vector3 pastPosition, Vector3 pastFeet);
    static Vector3 PositionAt(const Solid& solid, double tick);
    static Vector3 SmoothingOffsetAt(const Solid& solid, double tick);
    static Vector3 DrawnPositionAt(const Solid& solid, double tick);
    static void CorrectPosesSince(int tick, Solid& solid, Vector3 positionAtTick, Vector3 unblockedMovement);
    Solid* Find(const GameObject& object);

    std::vector<Solid> _solids;
    int _lastTick = 0;  // the last tick that is recorded
};

MovingSolids& Solids();

}  // namespace Orvanta
