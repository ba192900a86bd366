#include "animation/Animator.h"
#include "interfaces/Sounds.h"
#include "match/pools/ShowEffect.h"
#include "objects/GameObject.h"

namespace Orvanta {

// What becomes of an object of the same template, or is seen and heard where it stands.
struct GameObjectAction {
    Ref<GameObject> Target;  // itself, if the template names none
    std::string Does;        // a trigger of its animator
    std::string Effect;
    int Sound = -1;
    bool Shows = false, Hides = false;
    TEMPLATE_FIELDS(Target, Does, Effect, Sound, Shows, Hides)

    void Run(GameObject& self) const {
        GameObject& object = Target ? *Target : self;
        if (Shows || Hides) object.SetActive(Shows);
        if (Animator* body = object.Get<Animator>(); body && !Does.empty()) body->SetTrigger(Does);
        if (!Effect.empty()) ShowEffect(Effect, object.Position());
        if (Sound >= 0) Sounds->Play(Sound, object.Position(), SameClipPlayType::MultiPlay);
    }
};

// A template says what happens when its object is made, and whenever it is shown or hidden.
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
