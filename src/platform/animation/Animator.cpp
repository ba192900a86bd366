#include "animation/Animator.h"

#include "animation/ClipCall.h"
#include "core/Clock.h"
#include "events/UncaughtError.h"
#include "objects/GameObject.h"

namespace Orvanta {

namespace {

using Condition = AnimatorDefinition::Condition;

// The largest float below 1, which marks the end of a clip without counting as the start of its next loop.
constexpr double AlmostOver = 1 - 0x1p-24;

const Asset<AnimatorDefinition>& NoDefinition() {
    static const Asset<AnimatorDefinition> none = std::make_shared<const AnimatorDefinition>();
    return none;
}

template <class Named>
size_t FindKey(const std::vector<Named>& list, AnimatorKey key) {
    for (size_t i = 0; i < list.size(); ++i)
        if (list[i].Key == key) return i;
    return AnimatorDefinition::None;
}

bool Holds(const Condition& condition, float value) {
    switch (condition.Is) {
        case Condition::Test::True:
            return value != 0;
        case Condition::Test::False:
            return value == 0;
        case Condition::Test::Equal:
            return value == condition.Than;
        case Condition::Test::Different:
            return value != condition.Than;
        case Condition::Test::Above:
            return value > condition.Than;
        case Condition::Test::Below:
            return value < condition.Than;
    }
    return false;
}

}  // namespace

REGISTER_COMPONENT(Animator)

Animator::Animator() : _definition(NoDefinition()) {}

void Animator::SetDefinition(Asset<AnimatorDefinition> definition) {
    _definition = definition ? definition : NoDefinition();
    Prepare();
}

void Animator::Prepare() {
    if (_preparedFor == _definition) return;
    _preparedFor = _definition;
    Reset();
    RemoveBehaviours();
    for (size_t layer = 0; layer < _definition->Layers.size(); ++layer) {
        const auto& states = _definition->Layers[layer].States;
        for (size_t state = 0; state < states.size(); ++state)
            for (const auto& behaviour : states[state].Behaviours)
                _behaviours.push_back({layer, state, &Attach(behaviour)});
    }
}

void Animator::RemoveBehaviours() {
    for (const Attached& old : std::exchange(_behaviours, {}))
        if (old.behaviour) old.behaviour->Destroy();
}

StateBehaviour& Animator::Attach(const AnimatorDefinition::Behaviour& behaviour) {
    StateBehaviour& made = dynamic_cast<StateBehaviour&>(behaviour.Type->Make());
    for (const auto& [field, value] : behaviour.Fields) field->Kind->Set(field->In(made), value.get());
    made._animator = this;
    Object().Attach(made);
    return made;
}

void Animator::Reset() {
    _parameters.clear();
    for (const auto& parameter : _definition->Parameters) _parameters.push_back(parameter.Start);
    _layers.assign(_definition->Layers.size(), {});
    for (Layer& layer : _layers) layer.stay = ++_stays;
}

void Animator::Set(AnimatorKey parameter, float value) {
    Prepare();
    const size_t found = FindKey(_definition->Parameters, parameter);
    if (found != AnimatorDefinition::None) _parameters[found] = value;
}

float Animator::Get(AnimatorKey parameter) const {
    const size_t found = FindKey(_definition->Parameters, parameter);
    return found < _parameters.size() ? _parameters[found] : 0;
}

void Animator::Play(AnimatorKey state, size_t layer) {
    Prepare();
    if (layer < _layers.size() && _definition->Layers[layer].States[_layers[layer].now.state].Key == state)
        _layers[layer].held = true;
    else
        Restart(state, layer);
}

void Animator::Restart(AnimatorKey state, size_t layer, float normalizedTime) {
    Prepare();
    if (layer >= _layers.size()) return;
    const size_t found = FindKey(_definition->Layers[layer].States, state);
    if (found == AnimatorDefinition::None) return;
    _layers[layer].held = true;
    Enter(layer, found, normalizedTime, 0);
}

void Animator::OnUpdate() {
    Update(UnscaledTime && !Time().IsPaused ? Time().UnscaledDelta() : Time().Delta());
}

void Animator::OnDisabled() {
    if (Enabled() && !KeepStateWhenHidden) Reset();
}

void Animator::Update(float seconds) {
    if (!Enabled()) return;
    Pin();  // clip events and behaviours may destroy the animator
    for (size_t layer = 0; Alive() && layer < _layers.size(); ++layer) Step(layer, seconds * Speed);
    Unpin();
}

void Animator::Step(size_t index, float seconds) {
    Layer& layer = _layers[index];
    if (!layer.entered) {
        layer.entered = true;
        if (!Tell(index, &StateBehaviour::OnStateEnter)) return;
    }
    const double before = layer.now.time;
    Advance(layer.now, index, seconds);
    if (layer.blended < layer.blend) {
        Advance(layer.fading, index, seconds);
        layer.blended += seconds;
    }
    if (!CallEvents(index)) return;

    if (!std::exchange(layer.held, false)) {
        if (const auto* due = Due(index, before)) {
            for (const Condition& condition : due->When)
                if (_definition->Parameters[condition.Parameter].Holds == AnimatorDefinition::Kind::Trigger)
                    _parameters[condition.Parameter] = 0;
            return Enter(index, due->To, 0, due->Blend);
        }
    }
    Tell(index, &StateBehaviour::OnStateUpdate);
}

void Animator::Advance(Playing& playing, size_t layer, float seconds) const {
    const auto& state = _definition->Layers[layer].States[playing.state];
    const auto& clip = _definition->Clips[state.Clip];
    if (state.TimeBy != AnimatorDefinition::None) {
        playing.time = std::clamp(double(_parameters[state.TimeBy]), 0., AlmostOver);
        return;
    }
    const float speed =
        state.Speed * (state.SpeedBy != AnimatorDefinition::None ? _parameters[state.SpeedBy] : 1);
    if (clip.Length > 0) playing.time += seconds * std::max(speed, 0.f) / clip.Length;
    if (!clip.Loop) playing.time = clip.Length > 0 ? std::min(playing.time, 1.) : 1;
}

const AnimatorDefinition::Transition* Animator::Due(size_t index, double before) const {
    const auto& layer = _definition->Layers[index];
    const Playing& now = _layers[index].now;
    const bool loops = _definition->Clips[layer.States[now.state].Clip].Loop;
    const auto due = [&](const auto& transition) {
        const float after = transition.After;
        // A looping clip reaches this moment again in each loop.
        const bool late = loops && after > 0 && after <= 1
                              ? std::floor(now.time - after) > std::floor(before - after)
                              : now.time >= after;
        return late && std::all_of(transition.When.begin(), transition.When.end(),
                           [this](const Condition& condition) {
                               return Holds(condition, _parameters[condition.Parameter]);
                           });
    };
    for (const auto& transition : layer.FromAny)
        // Only a trigger can restart the current state. Other conditions may stay true and would restart it
        // in every frame.
        if ((transition.Triggered || transition.To != now.state) && due(transition)) return &transition;
    for (const auto& transition : layer.States[now.state].Next)
        if (due(transition)) return &transition;
    return nullptr;
}

void Animator::Enter(size_t index, size_t state, double time, float blend) {
    if (std::exchange(_layers[index].entered, false) && !Tell(index, &StateBehaviour::OnStateExit)) return;
    Layer& layer = _layers[index];
    layer.fading = layer.now;
    layer.blend = blend;
    layer.blended = 0;
    layer.now = {state, time};
    layer.heard = std::nextafter(time, -1.);  // so that an event at exactly this time is still called
    layer.stay = ++_stays;
    layer.entered = true;
    Tell(index, &StateBehaviour::OnStateEnter);
}

bool Animator::CallEvents(size_t index) {
    Layer& layer = _layers[index];
    const int stay = layer.stay;
    const double to = layer.now.time;
    double from = std::exchange(layer.heard, to);
    const auto& clip = _definition->Clips[_definition->Layers[index].States[layer.now.state].Clip];
    if (clip.Events.empty()) return true;

    const auto kept = _definition;                 // an event may set another definition
    if (clip.Loop) from = std::max(from, to - 1);  // after a long frame, call each event only once
    const double lastRun = clip.Loop ? to : 0;
    for (double run = std::max(std::floor(from), 0.); run <= lastRun; ++run)
        for (const auto& event : clip.Events) {
            if (run + event.At <= from || run + event.At > to) continue;
            CallFromClip(Object(), event);
            if (!StillIn(index, stay)) return false;
        }
    return true;
}

bool Animator::Tell(size_t index, void (StateBehaviour::*step)(const AnimatorState&)) {
    const int stay = _layers[index].stay;
    const size_t state = _layers[index].now.state;
    for (size_t i = 0; i < _behaviours.size(); ++i) {
        const Attached& attached = _behaviours[i];
        if (attached.layer != index || attached.state != state || !attached.behaviour) continue;
        try {
            (*attached.behaviour.*step)(State(index));
        } catch (...) {
            LogUncaught("a state behaviour", Object().Name());
        }
        if (!StillIn(index, stay)) return false;
    }
    return true;
}

bool Animator::StillIn(size_t layer, int stay) const {
    return Alive() && layer < _layers.size() && _layers[layer].stay == stay;
}

AnimatorState Animator::Describe(size_t layer, const Playing& playing) const {
    const auto& state = _definition->Layers[layer].States[playing.state];
    const auto& clip = _definition->Clips[state.Clip];
    return {state.Name, clip.Name, clip.Loop ? playing.time : std::min(playing.time, AlmostOver), clip.Length,
        state.Speed};
}

AnimatorState Animator::State(size_t layer) const {
    return layer < _layers.size() ? Describe(layer, _layers[layer].now) : AnimatorState();
}

AnimatorState Animator::Fading(size_t layer) const {
    return Blend(layer) < 1 ? Describe(layer, _layers[layer].fading) : AnimatorState();
}

float Animator::Blend(size_t layer) const {
    if (layer >= _layers.size() || _layers[layer].blended >= _layers[layer].blend) return 1;
    return _layers[layer].blended / _layers[layer].blend;
}

}  // namespace Orvanta
