#pragma once

#include "network/NetworkBehaviour.h"

namespace Orvanta {

// Shares where an object is. The object itself is where the rules need it, tick by tick; its child
// "InterpolationRoot" is what is drawn, and glides between two ticks.
class NetworkTransform : public NetworkBehaviour {
public:
    GameObject* Drawn() const { return _drawn.Get(); }  // none without such a child
    // Puts it elsewhere; nobody sees it glide there.
    void Teleport(Vector3 position);
    // It was put where it is: whom it touches now, it hasn't come to by itself.
    bool HasJustArrived() const;

    // The session moved this runner, in the present, to where it should have been. The drawn body follows.
    void BeginCorrection();
    void EndCorrection();

protected:
    void Spawned() override;
    void Render() override;
    void StoreState() override;
    void RestoreState() override;

private:
    struct Pose {
        int tick;
        Vector3 position;
        Quaternion rotation;
        int teleports;
    };
    bool IsRemote() const;
    void Remember();
    Pose PoseAt(double tick);
    void Carry(Pose& pose, double tick);

    Replicated<MilliVector3> _position{this, "Position", ComputedBy::Movement};
    Replicated<MilliQuaternion> _rotation{this, "Rotation", ComputedBy::Movement};
    Replicated<int> _teleports{this, "Teleports", ComputedBy::Movement};

    Ref<GameObject> _drawn;
    std::vector<Pose> _poses;  // from the last one before what is shown
    int _teleportsBefore = 0;
    int _arrivedAt = 0;  // the tick
    Vector3 _gap;        // from where a corrected body should be drawn to where it was
    float _gapLeft = 0;  // the share of it that isn't closed yet
    Vector3 _carried;
};

}  // namespace Orvanta
