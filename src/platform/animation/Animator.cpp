#include "animation/Animator.h"

#include <functional>

#include "animation/ClipCall.h"
#include "core/Clock.h"
#include "events/UncaughtError.h"
#include "objects/GameObject.h"

namespace Orvanta {

namespace {

using Condition = AnimatorDefinition::Condition;

// Normalized times of a clip. In a loop, ClipEnd is already the start of the next repetition.
constexpr double ClipStart = 0, ClipEnd = 1;
constexpr double JustBeforeClipEnd = 1 - 0x1p-24;  // less than ClipEnd, also as a float

const Asset<AnimatorDefinition>& NoDefinition() {
    static const Asset<AnimatorDefinition> none = std::make_shared<const AnimatorDefinition>();
    return none;
}

// Returns the index of the parameter or state with this key, or None.
template <class Element>
size_t IndexOf(const std::vector<Element>& list, AnimatorKey key) {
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
    PrepareForDefinition();
}

void Animator::PrepareForDefinition() {
    if (_preparedFor == _definition) return;
    _preparedFor = _definition;
    Reset();
    RemoveBehaviours();
    for (size_t layerIndex = 0; layerIndex < _definition->Layers.size(); ++layerIndex) {
        const auto& states = _definition->Layers[layerIndex].States;
        for (size_t stateIndex = 0; stateIndex < states.size(); ++stateIndex)
            for (const auto& behaviour : states[stateIndex].Behaviours)
                _behaviours.push_back({layerIndex, stateIndex, &AddBehaviour(behaviour)});
    }
}

void Animator::RemoveBehaviours() {
    for (const AddedBehaviour& removed : std::exchange(_behaviours, {}))
        if (removed.component) removed.component->Destroy();
}

StateBehaviour& Animator::AddBehaviour(const AnimatorDefinition::Behaviour& behaviour) {
    StateBehaviour& component = dynamic_cast<StateBehaviour&>(behaviour.Type->Make());
    for (const auto& [field, value] : behaviour.Fields)
        field->Functions->Set(field->AddressIn(component), value.get());
    component._animator = this;
    Object().Attach(component);
    return component;
}

void Animator::Reset() {
    _parameters.clear();
    for (const auto& parameter : _definition->Parameters) _parameters.push_back(parameter.InitialValue);
    _layers.assign(_definition->Layers.size(), {});
    for (Layer& layer : _layers) layer.stateEntryNumber = ++_lastStateEntryNumber;
}

void Animator::Set(AnimatorKey parameter, float value) {
    PrepareForDefinition();
    const size_t index = IndexOf(_definition->Parameters, parameter);
    if (index != AnimatorDefinition::None) _parameters[index] = value;
}

float Animator::Get(AnimatorKey parameter) const {
    const size_t index = IndexOf(_definition->Parameters, parameter);
    return index < _parameters.size() ? _parameters[index] : 0;
}

void Animator::Play(AnimatorKey state, size_t layerIndex) {
    PrepareForDefinition();
    if (layerIndex >= _layers.size()) return;
    const size_t currentState = _layers[layerIndex].current.stateIndex;
    const bool isCurrentState = _definition->Layers[layerIndex].States[currentState].Key == state;
    if (isCurrentState)
        _layers[layerIndex].wasJustPlayed = true;
    else
        Restart(state, layerIndex);
}

void Animator::Restart(AnimatorKey state, size_t layerIndex, float normalizedTime) {
    PrepareForDefinition();
    if (layerIndex >= _layers.size()) return;
    const size_t stateIndex = IndexOf(_definition->Layers[layerIndex].States, state);
    if (stateIndex == AnimatorDefinition::None) return;
    _layers[layerIndex].wasJustPlayed = true;
    constexpr float noBlend = 0;
    EnterState(layerIndex, stateIndex, normalizedTime, noBlend);
}

void Animator::OnUpdate() {
    const bool usesRealTime = UnscaledTime && !Time().IsPaused;
    Update(usesRealTime ? Time().UnscaledDelta() : Time().Delta());
}

void Animator::OnDisabled() {
    const bool isObjectHidden = Enabled();  // otherwise only the animator itself was disabled
    if (isObjectHidden && !KeepStateWhenHidden) Reset();
}

void Animator::Update(float seconds) {
    if (!Enabled()) return;
    Pin();  // clip events and behaviours may destroy the animator
    for (size_t layerIndex = 0; Alive() && layerIndex < _layers.size(); ++layerIndex)
        UpdateLayer(layerIndex, seconds * Speed);
    Unpin();
}

void Animator::UpdateLayer(size_t layerIndex, float seconds) {
    Layer& layer = _layers[layerIndex];
    if (!layer.hasEntered) {  // only for the initial state after a Reset
        layer.hasEntered = true;
        const bool staysInState = NotifyBehaviours(layerIndex, &StateBehaviour::OnStateEnter);
        if (!staysInState) return;
    }
    const double previousTime = layer.current.normalizedTime;
    AdvanceClips(layerIndex, seconds);
    const bool staysInState = CallEvents(layerIndex);
    if (!staysInState) return;

    // A state for which Play or Restart was called stays for at least one update, even if the parameters
    // would lead to another state.
    const bool mustStay = std::exchange(layer.wasJustPlayed, false);
    // A transition can wait until the clip passes a certain point, so FindTransition needs the previous time.
    const auto* transition = mustStay ? nullptr : FindTransition(layerIndex, previousTime);
    if (transition)
        TakeTransition(*transition, layerIndex);
    else
        NotifyBehaviours(layerIndex, &StateBehaviour::OnStateUpdate);
}

void Animator::AdvanceClips(size_t layerIndex, float seconds) {
    Layer& layer = _layers[layerIndex];
    AdvanceClip(layer.current, layerIndex, seconds);
    const bool isBlending = layer.blendPassed < layer.blendDuration;
    if (!isBlending) return;
    AdvanceClip(layer.previous, layerIndex, seconds);
    layer.blendPassed += seconds;
}

void Animator::AdvanceClip(PlayingState& playing, size_t layerIndex, float seconds) const {
    const auto& state = _definition->Layers[layerIndex].States[playing.stateIndex];
    const auto& clip = _definition->Clips[state.Clip];
    const bool isTimeSetByParameter = state.TimeParameter != AnimatorDefinition::None;
    if (isTimeSetByParameter) {
        const double timeFromParameter = _parameters[state.TimeParameter];
        // Stop just before ClipEnd, where a looping clip would start again.
        playing.normalizedTime = std::clamp(timeFromParameter, ClipStart, JustBeforeClipEnd);
        return;
    }
    const bool isStillPicture = clip.Length == 0;
    if (isStillPicture) {
        playing.normalizedTime = ClipEnd;  // a still picture has no length, so its end is reached at once
        return;
    }
    const bool hasSpeedParameter = state.SpeedParameter != AnimatorDefinition::None;
    const float speedFactor = hasSpeedParameter ? _parameters[state.SpeedParameter] : 1;
    const float speed = std::max(state.Speed * speedFactor, 0.f);
    playing.normalizedTime += seconds * speed / clip.Length;
    if (!clip.Loop) playing.normalizedTime = std::min(playing.normalizedTime, ClipEnd);
}

const AnimatorDefinition::Transition* Animator::FindTransition(size_t layerIndex, double previousTime) const {
    const auto& layer = _definition->Layers[layerIndex];
    const size_t currentState = _layers[layerIndex].current.stateIndex;
    for (const auto& transition : layer.FromAny) {
        // Only a trigger can restart the current state. Other conditions may stay true and would restart it
        // in every frame.
        const bool isAllowed = transition.HasTrigger || transition.To != currentState;
        if (isAllowed && CanTake(transition, layerIndex, previousTime)) return &transition;
    }
    const auto& transitionsFromState = layer.States[currentState].Next;
    for (const auto& transition : transitionsFromState)
        if (CanTake(transition, layerIndex, previousTime)) return &transition;
    return nullptr;
}

bool Animator::CanTake(
    const AnimatorDefinition::Transition& transition, size_t layerIndex, double previousTime) const {
    const auto isTrue = [this](const Condition& condition) {
        return IsMet(condition, _parameters[condition.Parameter]);
    };
    return HasClipReached(transition.After, layerIndex, previousTime) &&
           std::ranges::all_of(transition.When, isTrue);
}

bool Animator::HasClipReached(float exitTime, size_t layerIndex, double previousTime) const {
    const auto& [stateIndex, normalizedTime] = _layers[layerIndex].current;
    const auto& state = _definition->Layers[layerIndex].States[stateIndex];
    const bool isPerLoop = _definition->Clips[state.Clip].Loop && exitTime > 0 && exitTime <= 1;
    if (!isPerLoop) return normalizedTime >= exitTime;
    // The clip passes the exit time again in each loop. Return true only in the update in which that happens.
    return std::floor(normalizedTime - exitTime) > std::floor(previousTime - exitTime);
}

void Animator::TakeTransition(const AnimatorDefinition::Transition& transition, size_t layerIndex) {
    for (const Condition& condition : transition.When)
        if (_definition->Parameters[condition.Parameter].Type == AnimatorDefinition::ParameterType::Trigger)
            _parameters[condition.Parameter] = 0;
    EnterState(layerIndex, transition.To, ClipStart, transition.Blend);
}

void Animator::EnterState(size_t layerIndex, size_t stateIndex, double normalizedTime, float blendDuration) {
    if (_layers[layerIndex].hasEntered) {
        // OnStateExit may itself call Restart, and so this function again. Then the state of that nested call
        // is kept, and this call returns early. Clear hasEntered first, so that the nested call doesn't call
        // OnStateExit again.
        _layers[layerIndex].hasEntered = false;
        const bool isStillInOldState = NotifyBehaviours(layerIndex, &StateBehaviour::OnStateExit);
        if (!isStillInOldState) return;
    }
    Layer& layer = _layers[layerIndex];
    layer.previous = layer.current;
    layer.blendDuration = blendDuration;
    layer.blendPassed = 0;
    layer.current = {stateIndex, normalizedTime};
    // Use a slightly earlier time, so that an event at exactly `normalizedTime` is called too.
    layer.eventsCalledUpTo = std::nextafter(normalizedTime, -1.);
    layer.stateEntryNumber = ++_lastStateEntryNumber;
    layer.hasEntered = true;
    NotifyBehaviours(layerIndex, &StateBehaviour::OnStateEnter);
}

// Calls the events that the layer's current clip has passed since the last update. Returns false if one of
// them has destroyed the animator or changed the layer's state.
bool Animator::CallEvents(size_t layerIndex) {
    Layer& layer = _layers[layerIndex];
    const int stateEntryNumber = layer.stateEntryNumber;
    const double currentTime = layer.current.normalizedTime;
    const double previousTime = layer.eventsCalledUpTo;
    layer.eventsCalledUpTo = currentTime;
    const auto& state = _definition->Layers[layerIndex].States[layer.current.stateIndex];
    const auto& clip = _definition->Clips[state.Clip];
    if (clip.Events.empty()) return true;

    const auto keepAlive = _definition;  // an event may set another definition
    // The time of a looping clip grows by 1 in each loop, so an event at 0.2 is called at 0.2, 1.2, 2.2 ...
    // A long frame can pass several loops, but calls each event only once.
    const double oneLoopAgo = currentTime - 1;
    const double searchStart = clip.Loop ? std::max(previousTime, oneLoopAgo) : previousTime;
    const double firstLoop = std::max(std::floor(searchStart), 0.);  // searchStart can be below 0 at first
    const double lastLoop = clip.Loop ? std::floor(currentTime) : 0;
    for (double loop = firstLoop; loop <= lastLoop; ++loop)
        for (const auto& event : clip.Events) {
            const double eventTime = loop + event.At;
            if (eventTime <= searchStart || eventTime > currentTime) continue;
            CallFromClip(Object(), event);
            if (!IsStillInSameState(layerIndex, stateEntryNumber)) return false;
        }
    return true;
}

// Calls the callback for all behaviours of the layer's current state. Returns false if one of them has
// destroyed the animator or changed the layer's state.
bool Animator::NotifyBehaviours(size_t layerIndex, void (StateBehaviour::*callback)(const AnimatorState&)) {
    const int stateEntryNumber = _layers[layerIndex].stateEntryNumber;
    const size_t stateIndex = _layers[layerIndex].current.stateIndex;
    for (size_t i = 0; i < _behaviours.size(); ++i) {
        const AddedBehaviour& behaviour = _behaviours[i];
        const bool isOfState = behaviour.layerIndex == layerIndex && behaviour.stateIndex == stateIndex;
        if (!isOfState || !behaviour.component) continue;
        try {
            std::invoke(callback, *behaviour.component, State(layerIndex));
        } catch (...) {
            LogUncaught("a state behaviour", Object().Name());
        }
        if (!IsStillInSameState(layerIndex, stateEntryNumber)) return false;
    }
    return true;
}

bool Animator::IsStillInSameState(size_t layerIndex, int stateEntryNumber) const {
    return Alive() && layerIndex < _layers.size() && _layers[layerIndex].stateEntryNumber == stateEntryNumber;
}

AnimatorState Animator::Describe(size_t layerIndex, const PlayingState& playing) const {
    const auto& state = _definition->Layers[layerIndex].States[playing.stateIndex];
    const auto& clip = _definition->Clips[state.Clip];
    return {.Name = state.Name,
        .Clip = clip.Name,
        .NormalizedTime =
            clip.Loop ? playing.normalizedTime : std::min(playing.normalizedTime, JustBeforeClipEnd),
        .Length = clip.Length,
        .Speed = state.Speed};
}

AnimatorState Animator::State(size_t layerIndex) const {
    if (layerIndex >= _layers.size()) return {};
    return Describe(layerIndex, _layers[layerIndex].current);
}

AnimatorState Animator::FadingState(size_t layerIndex) const {
    const bool isBlending = BlendWeight(layerIndex) < 1;
    if (!isBlending) return {};
    return Describe(layerIndex, _layers[layerIndex].previous);
}

float Animator::BlendWeight(size_t layerIndex) const {
    if (layerIndex >= _layers.size()) return 1;
    const Layer& layer = _layers[layerIndex];
    return layer.blendPassed < layer.blendDuration ? layer.blendPassed / layer.blendDuration : 1;
}

}  // namespace Orvanta
