#pragma once

#include <vector>

#include "animation/AnimatorDefinition.h"
#include "animation/StateBehaviour.h"

namespace Orvanta {

// Plays an object's animation clips with a state machine. It also runs without a window, because game rules
// depend on clip events, lengths and states. The window reads from here which clips to show.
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
    void Play(AnimatorKey state, size_t layer = 0);
    void Restart(AnimatorKey state, size_t layer = 0, float normalizedTime = 0);

    void Update(float seconds);  // does nothing if the animator is disabled
    void Reset();                // resets parameters and states, without OnStateExit

    AnimatorState State(size_t layer = 0) const;
    // The previous state while its clip is faded out, and the weight of the current clip: 1 if nothing is
    // blended.
    AnimatorState Fading(size_t layer = 0) const;
    float Blend(size_t layer = 0) const;

    const AnimatorDefinition& Definition() const { return *_definition; }
    void SetDefinition(Asset<AnimatorDefinition> definition);

private:
    struct Playing {
        size_t state = 0;
        double time = 0;  // as a multiple of the clip's length
    };
    struct Layer {
        Playing now, fading;
        double heard = -1;             // the time up to which the clip's events were called
        float blended = 0, blend = 0;  // seconds of the blend that have passed, and its duration
        int stay = 0;                  // a new number each time that a state is entered
        bool entered = false;          // OnStateEnter was called
        bool held = false;             // the next update takes no transition
    };
    struct Attached {
        size_t layer, state;
        Ref<StateBehaviour> behaviour;
    };

    void OnCreated() override { Prepare(); }
    void OnUpdate() override;
    void OnDisabled() override;
    void OnDestroyed() override { RemoveBehaviours(); }

    void Prepare();  // resets the animator and adds its behaviours if the definition has changed
    void RemoveBehaviours();
    StateBehaviour& Attach(const AnimatorDefinition::Behaviour& behaviour);
    void Step(size_t layer, float seconds);
    void Advance(Playing& playing, size_t layer, float seconds) const;
    const AnimatorDefinition::Transition* Due(size_t layer, double before) const;
    void Enter(size_t layer, size_t state, double time, float blend);
    AnimatorState Describe(size_t layer, const Playing& playing) const;

    // These call game code, which may destroy the animator or change its state. They return false then.
    bool CallEvents(size_t layer);
    bool Tell(size_t layer, void (StateBehaviour::*step)(const AnimatorState&));
    bool StillIn(size_t layer, int stay) const;

    Asset<AnimatorDefinition> _definition, _preparedFor;
    std::vector<float> _parameters;
    std::vector<Layer> _layers;
    std::vector<Attached> _behaviours;
    int _stays = 0;

    TEMPLATE_FIELDS(_definition, Speed, UnscaledTime, KeepStateWhenHidden)
};

}  // namespace Orvanta
