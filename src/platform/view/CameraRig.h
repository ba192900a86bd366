#pragma once

#include <vector>

#include "core/Ref.h"
#include "view/Camera.h"

namespace Orvanta {

class VirtualCamera;

struct CameraShake {
    float Duration = 0;   // seconds, over which it fades
    float Amplitude = 0;  // in hundredths of the screen's height
    float Frequency = 0;  // swings a second
};

// Moves a peer's main camera at the end of each frame's updates. It lives in real time: the close-up of a
// winner moves in while the game all but stands still.
class CameraRig {
public:
    Camera Main;
    float BlendSeconds = 0;  // from one live camera to the next; 0 cuts

    void Update(float seconds);
    VirtualCamera* Live() const;

    void Shake(const CameraShake& shake) { _shakes.push_back({shake}); }
    // What the player sees: the main camera and its shaking, which rules know nothing of.
    Camera Shown() const;

private:
    friend class VirtualCamera;
    struct RunningShake {
        CameraShake shake;
        float passed = 0;
    };

    void Join(VirtualCamera& camera) { _cameras.push_back(&camera); }
    void Leave(VirtualCamera& camera) { std::erase(_cameras, &camera); }

    std::vector<VirtualCamera*> _cameras;
    Ref<VirtualCamera> _live;
    Camera _blendFrom;
    float _blended = 0;
    std::vector<RunningShake> _shakes;
};

CameraRig& Cameras();
inline Camera& MainCamera() {
    return Cameras().Main;
}

}  // namespace Orvanta
