/*
 * Moves a runner along a Strip in each update: it speeds up, turns near the ends, jumps, falls and
 * lands, and then passes its state on to the Animator and the Visual. Set must be called before
 * the first update, because there is no strip until then, and the strip must outlive the puppet.
 * The object needs an Animator and a Visual, while the AudioSource is added at the first jump.
 */
#include "Puppet.h"

#include "animation/Animator.h"
#include "assets/Assets.h"
#include "core/Clock.h"
#include "core/Text.h"
#include "objects/GameObject.h"
#include "show/Visual.h"
#include "sound/AudioSource.h"

namespace Orvanta {

namespace {
// A jump on level ground rises 15 * 15 / (2 * 42), about 2.7, and lasts about 0.7 seconds, which
// is about 4.3 units at speed 6.
constexpr float Gravity = 42, JumpSpeed = 15, TurnSeconds = 0.25f;
}

InstancePool Puppet::MakeDust(const char* name) {
    return InstancePool(Assets().Load<Template>(Format("templates/effects/{0}_dust", name)), 2);
}

void Puppet::Set(const Strip& strip, float start, float speed) {
    _strip = &strip;
    _speed = _pace = speed;
    Object().SetPosition({start, strip.GroundAt(start)});
}

// Returns true if there is a step or a hole ahead.
bool Puppet::MustJump(float x, float feet) const {
    // Higher steps are looked for nearer: more than 1.75 up at 1.7 ahead, more than 2 up at 1.2
    // ahead. A hole counts if it is more than 3 deep at 0.5 ahead; ramps are too gentle for any of
    // these.
    return _strip->GroundAt(x + _direction * 1.7f) > feet + 1.75f ||
           _strip->GroundAt(x + _direction * 1.2f) > feet + 0.8f + 1.2f ||
           _strip->GroundAt(x + _direction * 0.5f) < feet - 3;
}

void Puppet::ShowDust(InstancePool& dust, const char* sound) {
    GameObject& puff = dust.Get();
    puff.SetPosition(Object().Position());
    puff.SetActive(true);

    AudioSource& source = Object().GetOrAdd<AudioSource>();
    source.Clip = Assets().Load<AudioClip>(sound);
    source.Spatial = true;
    source.Play();
}

void Puppet::OnUpdate() {
    // Limits a slow frame, so that at speed 6 the runner moves at most 0.3 and can't skip the 0.5
    // in which it notices a hole.
    const float seconds = std::min(Time().Delta(), 0.05f);
    Animator& animator = *Object().Get<Animator>();
    Vector3 place = Object().Position();

    if (_turning > 0) {
        _turning -= seconds;
        _pace = std::max(_pace - _speed / TurnSeconds * seconds, 0.f);
        if (_turning <= 0) _direction = -_direction;
    } else {
        _pace = std::min(_pace + 24 * seconds, _speed);
        const bool atEnd = _direction > 0 ? place.x > float(_strip->Width()) - 5 : place.x < 5;
        if (atEnd && _grounded) {
            _turning = TurnSeconds;
            animator.SetTrigger("Turn");
        }
    }
    place.x += _direction * _pace * seconds;
    _distance += _pace * seconds;

    if (_grounded && MustJump(place.x, place.y)) {
        _grounded = false;
        _fall = -JumpSpeed;
        animator.SetTrigger("Jump");
        ShowDust(_jumps, "sounds/jump");
    }
    const float ground = _strip->GroundAt(place.x);
    if (_grounded) {
        place.y = ground;
    } else {
        _fall += Gravity * seconds;
        place.y -= _fall * seconds;
        // _fall is negative while rising. Without this test, a runner that rises beside a higher
        // step would land on it at once.
        if (_fall > 0 && place.y <= ground) {
            place.y = ground;
            _grounded = true;
            ShowDust(_landings, "sounds/land");
        }
    }
    Object().SetPosition(place);
    Object().SetRotation(Quaternion::FromEuler({0, _direction > 0 ? 90.f : 270.f, 0}));
    // Mirroring together with the half turn keeps the same side of the runner towards the viewer.
    Object().SetLocalScale({_direction, 1, 1});
    const float rise = _strip->GroundAt(place.x + 0.2f) - _strip->GroundAt(place.x - 0.2f);
    Visual& visual = *Object().Get<Visual>();
    visual.Set("ground", place.y - ground);
    // On a ramp, the ground rises 0.4 over 0.4, which gives 45 degrees, negative when running
    // downhill. A rise of 0.5 or more is a step and doesn't tilt the runner.
    visual.Set("slope", std::abs(rise) < 0.5f ? _direction * std::atan2(rise, 0.4f) * 57.3f : 0);
    animator.Set("Grounded", _grounded);
    animator.Set("Running", _pace > 1);
}

}  // namespace Orvanta
