#include "effects/OVNetworkEffect.h"
#include "network/NetworkObject.h"
#include "network/TickTimer.h"
#include "objects/GameObject.h"
#include "show/Visual.h"
#include "view/CameraRig.h"

namespace Orvanta {

// A ghost that covers the screen of each player except its owner.
class GhostTrap final : public OVNetworkEffect {
    void Begin() override { LifeTimer = TickTimer::FromSeconds(Parameter("entire_life_time")); }
    void AdjustLook() override { Object().Get<Visual>()->SetEnabled(!HasInputAuthority()); }
    void Render() override {
        const Camera& camera = MainCamera();
        Object().SetPose(camera.Position + camera.Rotation.Forward() * _distance, camera.Rotation);
        Object().SetLocalScale(Vector3::One() * (camera.HalfExtent(_distance).y / _halfHeight));
    }

    float _distance = 6;       // cells, from the camera
    float _halfHeight = 4.5f;  // half of the height that the model fills at scale 1, in cells
    TEMPLATE_FIELDS(_distance, _halfHeight)
};
REGISTER_COMPONENT(GhostTrap)

}  // namespace Orvanta
