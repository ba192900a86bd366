#include "animation/Animator.h"
#include "interfaces/Sounds.h"
#include "match/pools/ShowEffect.h"
#include "objects/GameObject.h"

namespace Orvanta {

// An action on an object of the template: shows or hides the object, triggers its animator, or plays an
// effect or sound at its position.
struct GameObjectAction {
    Ref<GameObject> Target;  // if null, the object with the GameObjectEvents
    std::string Does;        // the name of a trigger, which is set in the target's animator
    std::string Effect;
    int Sound = -1;  // negative for none
    bool Shows = false, Hides = false;
    TEMPLATE_FIELDS(Target, Does, Effect, Sound, Shows, Hides)

    void Run(GameObject& self) const {
        GameObject& object = Target ? *Target : self;
        if (Shows || Hides) object.SetActive(Shows);
        if (Animator* animator = object.Get<Animator>(); animator && !Does.empty())
            animator->SetTrigger(Does);
        if (!Effect.empty()) ShowEffect(Effect, object.Position());
        if (Sound >= 0) Sounds->Play(Sound, object.Position(), SameClipPlayType::MultiPlay);
    }
};

// Runs the actions that a template defines for the creation, activation and deactivation of its object.
class GameObjectEvents final : public Component {
    void OnCreated() override { Run(_onAwake); }
    void OnEnabled() override { Run(_onEnable); }
    void OnDisabled() override { Run(_onDisable); }
    void Run(const std::vector<GameObjectAction>& actions) {
        for (const GameObjectAction& action : actions) action.Run(Object());
    }

    std::vector<GameObjectAction> _onAwake, _onEnable, _onDisable;
    TEMPLATE_FIELDS(_onAwake, _onEnable, _onDisable)
};
REGISTER_COMPONENT(GameObjectEvents)

}  // namespace Orvanta
