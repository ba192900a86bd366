#pragma once

#include <vector>

#include "animation/AnimationCurve.h"
#include "core/Vector.h"
#include "objects/templates/TemplateFields.h"

namespace Orvanta {

// The vibration of a rope that was pulled tight: a damped spring, drawn as waves between the ends of the
// rope.
class WireRopeSpring {
public:
    // Advances the vibration, and sets the points of the rope.
    void Update(float seconds, Vector3 start, Vector3 end, std::vector<Vector3>& points);
    void Active() { _velocity = _startVelocity; }  // starts the vibration
    void Reset() { _velocity = _value = 0; }       // ends the vibration

private:
    int _quality = 24;   // number of segments that the rope is drawn with
    int _waveCount = 3;  // number of half waves along the rope
    float _waveHeight = 1;
    AnimationCurve _affectCurve{{{0, 0}, {0.3f, 1}, {1, 0}}};  // amplitude along the rope, from 0 to 1
    float _strength = 900;
    float _damper = 12;
    float _startVelocity = 18;
    float _target = 0;

public:
    TEMPLATE_FIELDS(
        _quality, _waveCount, _waveHeight, _affectCurve, _strength, _damper, _startVelocity, _target)

private:
    float _value = 0;  // the current deflection of the spring, which scales the waves
    float _velocity = 0;
};

}  // namespace Orvanta
