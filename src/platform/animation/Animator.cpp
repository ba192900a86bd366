#include "animation/Animator.h"

#include "animation/ClipCall.h"
#include "core/Clock.h"
#include "events/UncaughtError.h"
#include "objects/GameObject.h"

namespace Orvanta {

namespace {

using Condition = AnimatorDefinition::Condition;

// The largest float below 1. As a position in a clip it means the end of the clip, while 1 would be the start
// of the next loop.
constexpr double ClipEnd = 1 - 0x1p-24;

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

bool IsMet(const Condition& condition, float value) {
    switch (condition.Test) {
        case Condition::Operator::IsTrue:
            return value != 0;
        case Condition::Operator::IsFalse:
            return value == 0;
        case Condition::Operator::Equals:
            return value == condition.ComparedTo;
        case Condition::Operator::Differs:
            return value != condition.ComparedTo;
        case Condition::Operator::IsAbove:
            return value > condition.ComparedTo;
        case Condition::Operator::IsBelow:
            return value < condition.ComparedTo;
    }
    return false;
}

}  // namespace

REGISTER_COMPONENT(Animator)

Animator::Animator() : _definition(NoDefinition()) {}

void Animator::SetDefinition(Asset<AnimatorDefinition> definition) {
    _definition = definition ? definition : NoDefinition();
    PrepareDefinition();
}

void Animator::PrepareDefinition() {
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
    for (const AttachedBehaviour& old : std::exchange(_behaviours, {}))
        if (old.behaviour) old.behaviour->Destroy();
}

StateBehaviour& Animator::Attach(const AnimatorDefinition::Behaviour& behaviour) {
    StateBehaviour& component = dynamic_cast<StateBehaviour&>(behaviour.Type->Make());
    for (const auto& [field, value] : behaviour.Fields) field->Kind->Set(field->In(component), value.get());
    component._animator = this;
    Object().Attach(component);
    return component;
}

void Animator::Reset() {
    _parameters.clear();
    for (const auto& parameter : _definition->Parameters) _parameters.push_back(parameter.InitialValue);
    _layers.assign(_definition->Layers.size(), {});
    for (Layer& layer : _layers) layer.entryNumber = ++_lastEntryNumber;
}

void Animator::Set(AnimatorKey parameter, float value) {
    PrepareDefinition();
    const size_t found = FindKey(_definition->Parameters, parameter);
    if (found != AnimatorDefinition::None) _parameters[found] = value;
}

float Animator::Get(AnimatorKey parameter) const {
    const size_t found = FindKey(_definition->Parameters, parameter);
    return found < _parameters.size() ? _parameters[found] : 0;
}

void Animator::Play(AnimatorKey state, size_t layer) {
    PrepareDefinition();
    if (layer >= _layers.size()) return;
    const size_t current = _layers[layer].current.state;
    if (_definition->Layers[layer].States[current].Key == state)
        _layers[layer].skipsNextTransition = true;
    else
        Restart(state, layer);
}

void Animator::Restart(AnimatorKey state, size_t layer, float normalizedTime) {
    PrepareDefinition();
    if (layer >= _layers.size()) return;
    const size_t found = FindKey(_definition->Layers[layer].States, state);
    if (found == AnimatorDefinition::None) return;
    _layers[layer].skipsNextTransition = true;
    constexpr float noBlend = 0;
    Enter(layer, found, normalizedTime, noBlend);
}

void Animator::OnUpdate() {
    const bool usesRealTime = UnscaledTime && !Time().IsPaused;
    Update(usesRealTime ? Time().UnscaledDelta() : Time().Delta());
}

void Animator::OnDisabled() {
    if (Enabled() && !KeepStateWhenHidden) Reset();
}

void Animator::Update(float seconds) {
    if (!Enabled()) return;
    Pin();  // clip events and behaviours may destroy the animator
    for (size_t layer = 0; Alive() && layer < _layers.size(); ++layer) UpdateLayer(layer, seconds * Speed);
    Unpin();
}

void Animator::UpdateLayer(size_t index, float seconds) {
    Layer& layer = _layers[index];
    if (!layer.hasEntered) {
        layer.hasEntered = true;
        if (!NotifyBehaviours(index, &StateBehaviour::OnStateEnter)) return;
    }
    const double previousTime = layer.current.time;
    AdvanceClips(index, seconds);
    if (!CallEvents(index)) return;

    const AnimatorDefinition::Transition* transition =
        layer.skipsNextTransition ? nullptr : FindTransition(index, previousTime);
    layer.skipsNextTransition = false;
    if (transition)
        Take(*transition, index);
    else
        NotifyBehaviours(index, &StateBehaviour::OnStateUpdate);
}

void Animator::AdvanceClips(size_t index, float seconds) {
    Layer& layer = _layers[index];
    AdvanceClip(layer.current, index, seconds);
    if (layer.blendPassed >= layer.blendDuration) return;
    AdvanceClip(layer.previous, index, seconds);
    layer.blendPassed += seconds;
}

void Animator::AdvanceClip(PlayingState& playing, size_t layer, float seconds) const {
    const auto& state = _definition->Layers[layer].States[playing.state];
    const auto& clip = _definition->Clips[state.Clip];
    if (state.TimeBy != AnimatorDefinition::None) {
        playing.time = std::clamp(double(_parameters[state.TimeBy]), 0., ClipEnd);
        return;
    }
    const float factor = state.SpeedBy != AnimatorDefinition::None ? _parameters[state.SpeedBy] : 1;
    const float speed = std::max(state.Speed * factor, 0.f);
    if (clip.Length > 0) playing.time += seconds * speed / clip.Length;
    if (!clip.Loop) playing.time = clip.Length > 0 ? std::min(playing.time, 1.) : 1;
}

const AnimatorDefinition::Transition* Animator::FindTransition(size_t index, double previousTime) const {
    const auto& layer = _definition->Layers[index];
    const size_t current = _layers[index].current.state;
    for (const auto& transition : layer.FromAny) {
        // Only a trigger can restart the current state. Other conditions may stay true and would restart it
        // in every frame.
        const bool isAllowed = transition.HasTrigger || transition.To != current;
        if (isAllowed && CanTake(transition, index, previousTime)) return &transition;
    }
    for (const auto& transition : layer.States[current].Next)
        if (CanTake(transition, index, previousTime)) return &transition;
    return nullptr;
}

bool Animator::CanTake(
    const AnimatorDefinition::Transition& transition, size_t index, double previousTime) const {
    const auto& [state, time] = _layers[index].current;
    const bool loops = _definition->Clips[_definition->Layers[index].States[state].Clip].Loop;
    const float after = transition.After;
    // A looping clip passes the time `after` once in each loop, and only then can the transition be taken.
    const bool isPerLoop = loops && after > 0 && after <= 1;
    const bool isLateEnough =
        isPerLoop ? std::floor(time - after) > std::floor(previousTime - after) : time >= after;
    const auto isTrue = [this](const Condition& condition) {
        return IsMet(condition, _parameters[condition.Parameter]);
    };
    return isLateEnough && std::all_of(transition.When.begin(), transition.When.end(), isTrue);
}

void Animator::Take(const AnimatorDefinition::Transition& transition, size_t layer) {
    for (const Condition& condition : transition.When)
        if (_definition->Parameters[condition.Parameter].Type == AnimatorDefinition::ParameterType::Trigger)
            _parameters[condition.Parameter] = 0;
    Enter(layer, transition.To, 0, transition.Blend);
}

void Animator::Enter(size_t index, size_t state, double time, float blendDuration) {
    if (_layers[index].hasEntered) {
        _layers[index].hasEntered = false;
        if (!NotifyBehaviours(index, &StateBehaviour::OnStateExit)) return;
    }
    Layer& layer = _layers[index];
    layer.previous = layer.current;
    layer.blendDuration = blendDuration;
    layer.blendPassed = 0;
    layer.current = {state, time};
    layer.eventsCalledUpTo = std::nextafter(time, -1.);  // so that an event at exactly this time is called
    layer.entryNumber = ++_lastEntryNumber;
    layer.hasEntered = true;
    NotifyBehaviours(index, &StateBehaviour::OnStateEnter);
}

bool Animator::CallEvents(size_t index) {
    Layer& layer = _layers[index];
    const int entryNumber = layer.entryNumber;
    double from = layer.eventsCalledUpTo;
    const double to = layer.current.time;
    layer.eventsCalledUpTo = to;
    const auto& clip = _definition->Clips[_definition->Layers[index].States[layer.current.state].Clip];
    if (clip.Events.empty()) return true;

    const auto keepAlive = _definition;            // an event may set another definition
    if (clip.Loop) from = std::max(from, to - 1);  // after a long frame, call each event only once
    const double lastLoop = clip.Loop ? to : 0;
    for (double loop = std::max(std::floor(from), 0.); loop <= lastLoop; ++loop)
        for (const auto& event : clip.Events) {
            const double time = loop + event.At;
            if (time <= from || time > to) continue;
            CallFromClip(Object(), event);
            if (!IsStillInEntry(index, entryNumber)) return false;
        }
    return true;
}

bool Animator::NotifyBehaviours(size_t index, void (StateBehaviour::*callback)(const AnimatorState&)) {
    const int entryNumber = _layers[index].entryNumber;
    const size_t state = _layers[index].current.state;
    for (size_t i = 0; i < _behaviours.size(); ++i) {
        const AttachedBehaviour& attached = _behaviours[i];
        if (attached.layer != index || attached.state != state || !attached.behaviour) continue;
        try {
            (*attached.behaviour.*callback)(State(index));
        } catch (...) {
            LogUncaught("a state behaviour", Object().Name());
        }
        if (!IsStillInEntry(index, entryNumber)) return false;
    }
    return true;
}

bool Animator::IsStillInEntry(size_t layer, int entryNumber) const {
    return Alive() && layer < _layers.size() && _layers[layer].entryNumber == entryNumber;
}

AnimatorState Animator::Describe(size_t layer, const PlayingState& playing) const {
    const auto& state = _definition->Layers[layer].States[playing.state];
    const auto& clip = _definition->Clips[state.Clip];
    const double normalizedTime = clip.Loop ? playing.time : std::min(playing.time, ClipEnd);
    return {state.Name, clip.Name, normalizedTime, clip.Length, state.Speed};
}

AnimatorState Animator::State(size_t layer) const {
    return layer < _layers.size() ? Describe(layer, _layers[layer].current) : AnimatorState();
}

AnimatorState Animator::FadingState(size_t layer) const {
    return BlendWeight(layer) < 1 ? Describe(layer, _layers[layer].previous) : AnimatorState();
}

float Animator::BlendWeight(size_t layer) const {
    if (layer >= _layers.size() || _layers[layer].blendPassed >= _layers[layer].blendDuration) return 1;
    return _layers[layer].blendPassed / _layers[layer].blendDuration;
}

}  // namespace Orvanta
