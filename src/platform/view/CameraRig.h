#pragma once

#include <vector>

#include "core/Ref.h"
#include "view/Camera.h"

namespace Orvanta {

class VirtualCamera;

struct CameraShake {
    float Duration = 0;   // seconds, over which it fades
    float Amplitude = 0;  // in percent of the screen's height
    float Frequency = 0;  // swings per second
};

// Moves the main camera of a game instance in each frame, after OnLateUpdate was called for all components.
// It uses real time, so that cameras still move in slow motion, such as in the close-up of a winner.
class CameraRig {
public:
    Camera Main;
    float BlendSeconds = 0;  // the time to move from one live camera to the next; 0 cuts

    void Update(float seconds);

    void Shake(const CameraShake& shake) { _shakes.push_back({shake}); }
    // Returns the main camera with its shaking, for drawing. Game rules use Main, which doesn't shake.
    Camera MainWithShake() const;

private:
    friend class VirtualCamera;
    struct RunningShake {
        CameraShake shake;
        float passed = 0;
    };

    void Add(VirtualCamera& camera) { _cameras.push_back(&camera); }
    void Remove(VirtualCamera& camera) { std::erase(_cameras, &camera); }
    VirtualCamera* FindLiveCamera() const;  // null if no virtual camera is active
    void UpdateShakes(float seconds);
    void MoveMainTo(VirtualCamera& live, float seconds);

    std::vector<VirtualCamera*> _cameras;
    Ref<VirtualCamera> _live;  // the live camera of the latest update
    Camera _blendFrom;         // the main camera when the live camera changed
    float _blendPassed = 0;    // seconds since the live camera changed
    std::vector<RunningShake> _shakes;
};

CameraRig& Cameras();
inline Camera& MainCamera() {
    return Cameras().Main;
}

}  // namespace Orvanta
