#pragma once

#include <string>
#include <vector>

#include "objects/GameObject.h"
#include "simulation/actor/Ability.h"
#include "simulation/actor/Agent.h"
#include "simulation/input/GameplayInput.h"

namespace Orvanta {

class ObjectOrientation;

// The component that has an agent's abilities and its model, also called the agent's actor. It is on a child
// of the agent's object.
class OVObject : public Component {
public:
    std::string PlayerID;  // the player's id as text, the key for SkillManager
    Ref<ObjectOrientation> Orientation;

    Orvanta::Agent& Agent() const;
    PlayerRef GetPlayerRef() const { return Agent().GetPlayerRef(); }
    bool IsActivated() const { return Agent().IsActivated(); }
    bool IsDead() const { return Agent().IsDead(); }
    GameObject* Model() const { return _model.Get(); }
    Animator* GetAnimator() const;

    template <class T>
    T* FindAbility() {
        CacheAbilitiesAtInit();
        for (const Ref<Ability>& ability : _abilities)
            if (T* wanted = dynamic_cast<T*>(ability.Get())) return wanted;
        return nullptr;
    }

    virtual void EveryFrame();   // called in each tick
    virtual void EveryRender();  // called in each frame
    virtual void InitData(int dataId);
    virtual bool SkillAction(GameplayInput::GameplayAction) { return false; }  // true if a skill was used
    virtual void SkillComboAction() {}  // called when an item is used, which can also use a skill

protected:
    void OnCreated() override { PreInitialization(); }
    virtual void PreInitialization();

private:
    void CacheAbilitiesAtInit();
    void CallOnReadyAbilities(void (Ability::*function)());

    std::vector<Ref<GameObject>> _additionalAbilityNodes;  // further objects that have abilities
    Ref<GameObject> _model;
    std::vector<Ref<Ability>> _abilities;
    bool _abilitiesCachedOnce = false;
    mutable Orvanta::Agent* _agent = nullptr;

    TEMPLATE_FIELDS(_additionalAbilityNodes, _model)
};

}  // namespace Orvanta
