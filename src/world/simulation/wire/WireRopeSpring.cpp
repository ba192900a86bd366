#include "simulation/wire/WireRopeSpring.h"

#include <algorithm>
#include <numbers>

#include "core/Quaternion.h"

namespace Orvanta {

void WireRopeSpring::Update(float seconds, Vector3 start, Vector3 end, std::vector<Vector3>& points) {
    seconds = std::min(seconds, 1 / 30.f);  // longer steps would make the spring unstable
    // _value is the strength of the waves. A damped spring pulls it towards _target.
    _velocity += ((_target - _value) * _strength - _velocity * _damper) * seconds;
    _value += _velocity * seconds;

    const Vector3 rope = end - start;
    const Vector3 acrossRope = Quaternion::Look(rope) * Vector3::Up();
    const Vector3 highestWave = acrossRope * (_value * _waveHeight);
    const int segmentCount = _quality;
    points.resize(size_t(segmentCount) + 1);
    for (size_t i = 0; i < points.size(); ++i) {
        const float fraction = float(i) / float(segmentCount);  // of the rope's length
        const float wave = std::sin(fraction * float(_waveCount) * std::numbers::pi_v<float>);
        const float amplitude = _affectCurve.Evaluate(fraction);  // the waves are flat at the rope's ends
        points[i] = start + rope * fraction + highestWave * (wave * amplitude);
    }
}

}  // namespace Orvanta
