#pragma once

#include <vector>

#include "animation/AnimatorDefinition.h"
#include "animation/StateBehaviour.h"

namespace Orvanta {

// Plays an object's animation clips with a state machine. The animator also runs without a window, because
// game rules depend on clip events, lengths and states. A window only draws the clips that the animator
// plays.
//
// Each update takes at most one transition per layer. Transitions from any state are checked first, then
// those of the current state, in the order of the definition. The state changes immediately; only the clips
// can be blended.
//
// Unknown parameters and states are ignored, so that one class can control models with different sets of
// them.
class Animator final : public Component {
public:
    Animator();

    static constexpr int Hash(std::string_view name) { return AnimatorKey(name).Hash; }

    float Speed = 1;
    bool UnscaledTime = false;         // ignore the time scale; a paused game still stops the animator
    bool KeepStateWhenHidden = false;  // don't reset the animator when its object becomes inactive

    void Set(AnimatorKey parameter, float value);
    float Get(AnimatorKey parameter) const;                    // 0 if there is no such parameter
    void SetTrigger(AnimatorKey trigger) { Set(trigger, 1); }  // the next transition that needs it resets it
    void ResetTrigger(AnimatorKey trigger) { Set(trigger, 0); }

    // Enter a state immediately and without blending. The next update takes no transition on this layer. If
    // the state is already the current one, Play continues its clip, and Restart starts it again.
    void Play(AnimatorKey state, size_t layerIndex = 0);
    void Restart(AnimatorKey state, size_t layerIndex = 0, float normalizedTime = 0);

    void Update(float seconds);  // does nothing if the animator is disabled
    void Reset();                // resets parameters and states, without OnStateExit

    AnimatorState State(size_t layerIndex = 0) const;
    // Returns the previous state while its clip is faded out, or an empty state if nothing is blended.
    AnimatorState FadingState(size_t layerIndex = 0) const;
    // Returns the weight of the current clip, which grows to 1 while the previous clip is faded out.
    float BlendWeight(size_t layerIndex = 0) const;

    const AnimatorDefinition& Definition() const { return *_definition; }
    void SetDefinition(Asset<AnimatorDefinition> definition);

private:
    struct PlayingState {
        size_t stateIndex = 0;
        double normalizedTime = 0;  // as a multiple of the clip's length; in a loop it grows beyond 1
    };
    struct Layer {
        PlayingState current, previous;
        double eventsCalledUpTo = -1;  // a normalized time
        float blendDuration = 0, blendPassed = 0;
        int stateEntryNumber = 0;    // a new number whenever a state is entered
        bool hasEntered = false;     // OnStateEnter was called for the current state
        bool wasJustPlayed = false;  // by Play or Restart, after the last update
    };
    struct AddedBehaviour {
        size_t layerIndex, stateIndex;
        Ref<StateBehaviour> component;
    };

    void OnCreated() override { PrepareForDefinition(); }
    void OnUpdate() override;
    void OnDisabled() override;
    void OnDestroyed() override { RemoveBehaviours(); }

    void PrepareForDefinition();  // resets the animator and adds its behaviours if the definition has changed
    void RemoveBehaviours();
    StateBehaviour& AddBehaviour(const AnimatorDefinition::Behaviour& behaviour);
    void UpdateLayer(size_t layerIndex, float seconds);
    void AdvanceClips(size_t layerIndex, float seconds);
    void AdvanceClip(PlayingState& playing, size_t layerIndex, float seconds) const;
    // `previousTime` is the normalized time of the current clip before this update.
    const AnimatorDefinition::Transition* FindTransition(size_t layerIndex, double previousTime) const;
    bool CanTake(
        const AnimatorDefinition::Transition& transition, size_t layerIndex, double previousTime) const;
    bool HasClipReached(float exitTime, size_t layerIndex, double previousTime) const;
    void TakeTransition(const AnimatorDefinition::Transition& transition, size_t layerIndex);
    void EnterState(size_t layerIndex, size_t stateIndex, double normalizedTime, float blendDuration);
    AnimatorState Describe(size_t layerIndex, const PlayingState& playing) const;

    bool CallEvents(size_t layerIndex);
    bool NotifyBehaviours(size_t layerIndex, void (StateBehaviour::*callback)(const AnimatorState&));
    // Returns false if the animator is destroyed, or if the layer has entered a state (even the same one
    // again) since `stateEntryNumber` was read.
    bool IsStillInSameState(size_t layerIndex, int stateEntryNumber) const;

    Asset<AnimatorDefinition> _definition;
    Asset<AnimatorDefinition> _preparedFor;  // the definition at the last call of PrepareForDefinition
    std::vector<float> _parameters;
    std::vector<Layer> _layers;
    std::vector<AddedBehaviour> _behaviours;
    int _lastStateEntryNumber = 0;

    TEMPLATE_FIELDS(_definition, Speed, UnscaledTime, KeepStateWhenHidden)
};

}  // namespace Orvanta
