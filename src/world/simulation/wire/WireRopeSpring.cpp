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
    points.resize(size_t(_quality) + 1);
    for (size_t i = 0; i < points.size(); ++i) {
        const float fraction = float(i) / float(_quality);  // of the rope's length
        const float wave = std::sin(fraction * float(_waveCount) * std::numbers::pi_v<float>);
        points[i] = start + rope * fraction + highestWave * (wave * _affectCurve.Evaluate(fraction));
    }
}

}  // namespace Orvanta
