#pragma once

#include <vector>

#include "animation/AnimatorDefinition.h"
#include "animation/StateBehaviour.h"

namespace Orvanta {

// Plays an object's clips by a state machine. It runs with and without a window, because rules hang on clip
// events, lengths and states; the window shows what it finds here.
//
// An update moves each layer on by at most one transition. Those from any state come first, then the state's own,
// in the order of the definition. The old state is left at once; only its clip may fade.
//
// What the definition doesn't know is ignored, so one class can drive models with more and with fewer states.
class Animator final : public Component {
public:
    Animator();

    static constexpr int Hash(std::string_view name) { return AnimatorKey(name).Hash; }

    float Speed = 1;
    bool UnscaledTime = false;         // goes on in slow motion and while the game stands still
    bool KeepStateWhenHidden = false;  // else it starts afresh when its object is shown again

    void Set(AnimatorKey parameter, float value);
    float Get(AnimatorKey parameter) const;                    // 0 if there is none
    void SetTrigger(AnimatorKey trigger) { Set(trigger, 1); }  // until a transition has used it
    void ResetTrigger(AnimatorKey trigger) { Set(trigger, 0); }

    // Cuts to a state before it returns. It stays there through the next update, whatever its parameters say. If
    // it is there already, Play lets the clip go on and Restart takes it back.
    void Play(AnimatorKey state, size_t layer = 0);
    void Restart(AnimatorKey state, size_t layer = 0, float normalizedTime = 0);

    void Update(float seconds);  // a disabled animator stands still
    void Reset();                // to how it was made; its behaviours hear nothing

    AnimatorState State(size_t layer = 0) const;
    // The state whose clip still fades, and how much of the present one shows: 1 if nothing fades.
    AnimatorState Fading(size_t layer = 0) const;
    float Blend(size_t layer = 0) const;

    const AnimatorDefinition& Definition() const { return *_definition; }
    void SetDefinition(Asset<AnimatorDefinition> definition);

private:
    struct Playing {
        size_t state = 0;
        double time = 0;  // in clips
    };
    struct Layer {
        Playing now, fading;
        double heard = -1;  // up to where the clip's events were called
        float blended = 0, blend = 0;
        int stay = 0;  // a number for each time that a state is entered
        bool entered = false;
        bool held = false;
    };
    struct Attached {
        size_t layer, state;
        Ref<StateBehaviour> behaviour;
    };

    void OnCreated() override { Prepare(); }
    void OnUpdate() override;
    void OnDisabled() override;
    void OnDestroyed() override { RemoveBehaviours(); }

    void Prepare();  // for its definition, if that is new
    void RemoveBehaviours();
    StateBehaviour& Attach(const AnimatorDefinition::Behaviour& behaviour);
    void Step(size_t layer, float seconds);
    void Advance(Playing& playing, size_t layer, float seconds) const;
    const AnimatorDefinition::Transition* Due(size_t layer, double before) const;
    void Enter(size_t layer, size_t state, double time, float blend);
    AnimatorState Describe(size_t layer, const Playing& playing) const;

    // These call the game, which may destroy the animator or send it elsewhere. False if it did.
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
