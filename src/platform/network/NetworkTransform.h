#pragma once

#include "network/NetworkBehaviour.h"

namespace Orvanta {

// Replicates the pose of its object. The rules of the game use the pose of the object itself, which changes
// once a tick. Players see the child "InterpolationRoot", whose pose is interpolated between ticks.
class NetworkTransform : public NetworkBehaviour {
public:
    GameObject* DrawnObject() const { return _drawnObject.Get(); }  // the child "InterpolationRoot", or null
    // Moves the object without interpolation.
    void Teleport(Vector3 position);
    // True in the tick of a teleport and in the next one. Contacts that begin in these two ticks come from
    // the teleport, not from a movement.
    bool HasJustArrived() const;

    // The prediction calls these functions before and after it corrects the pose of this client's runner. The
    // drawn object then moves smoothly to the corrected pose.
    void BeginCorrection();
    void EndCorrection();

protected:
    void Spawned() override;
    void Render() override;
    void StoreState() override;
    void RestoreState() override;

private:
    struct Pose {
        Vector3 position;
        Quaternion rotation;
    };
    struct RecordedPose {
        int tick;
        Pose pose;
        int teleports;  // how often the object had been teleported
    };
    bool IsRemote() const;
    void RecordPose();
    void RemoveUnneededPoses(double tick);
    Pose PoseAt(double tick) const;
    void MoveWithSolid(Pose& pose, double tick);
    void StartSmoothing(Vector3 offset);
    void AdvanceSmoothing();
    // Returns where the object is still drawn, as an offset from its new position.
    Vector3 RemainingSmoothingOffset() const { return _smoothingOffset * _smoothingLeft; }

    Replicated<MilliVector3> _position{this, "Position", ComputedBy::Movement};
    Replicated<MilliQuaternion> _rotation{this, "Rotation", ComputedBy::Movement};
    Replicated<int> _teleports{this, "Teleports", ComputedBy::Movement};

    Ref<GameObject> _drawnObject;
    std::vector<RecordedPose> _poses;  // ordered by tick; begins with the last pose before the drawn moment
    int _teleportTick = 0;             // the tick of the last teleport
    int _teleportsBeforeCorrection = 0;
    Vector3 _drawnPositionBeforeCorrection;
    // After a sudden change of its position, the drawn object moves smoothly from the old position to the new
    // one. _smoothingOffset leads from the new position to the old one, and _smoothingLeft falls from 1 to 0.
    Vector3 _smoothingOffset;
    float _smoothingLeft = 0;
    Vector3 _solidOffset;  // how far MoveWithSolid has moved the last drawn pose
};

}  // namespace Orvanta
