#include "simulation/wire/WireRopeSpring.h"

#include <algorithm>
#include <numbers>

#include "core/Quaternion.h"

namespace Orvanta {

void WireRopeSpring::Update(float seconds, Vector3 start, Vector3 end, std::vector<Vector3>& points) {
    seconds = std::min(seconds, 1 / 30.f);  // longer steps would make the spring unstable
    // A damped spring pulls _value towards _target.
    _velocity += ((_target - _value) * _strength - _velocity * _damper) * seconds;
    _value += _velocity * seconds;

    const Vector3 rope = end - start;
    // From the straight rope to the top of the highest possible wave.
    const Vector3 deflection = Quaternion::Look(rope) * Vector3::Up() * (_value * _waveHeight);
    points.resize(size_t(_quality) + 1);
    for (size_t i = 0; i < points.size(); ++i) {
        const float fraction = float(i) / float(_quality);  // of the rope's length
        const float wave = std::sin(fraction * float(_waveCount) * std::numbers::pi_v<float>);
        points[i] = start + rope * fraction + deflection * (wave * _affectCurve.Evaluate(fraction));
    }
}

}  // namespace Orvanta
