#pragma once

#include <string>
#include <vector>

#include "objects/GameObject.h"
#include "simulation/actor/Ability.h"
#include "simulation/actor/Agent.h"
#include "simulation/input/GameplayInput.h"

namespace Orvanta {

class ObjectOrientation;

// The actor of an agent: its body with what it can do. Sits on a child of the agent's object.
class OVObject : public Component {
public:
    std::string PlayerID;  // the text of its player, the key of its skills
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

    virtual void EveryFrame();   // each tick
    virtual void EveryRender();  // each frame
    virtual void InitData(int dataId);
    virtual bool SkillAction(GameplayInput::GameplayAction) { return false; }
    virtual void SkillComboAction() {}

protected:
    void OnCreated() override { PreInitialization(); }
    virtual void PreInitialization();

private:
    void CacheAbilitiesAtInit();
    void ForEachReady(void (Ability::*step)());

    std::vector<Ref<GameObject>> _additionalAbilityNodes;  // further places with abilities
    Ref<GameObject> _model;
    std::vector<Ref<Ability>> _abilities;
    bool _abilitiesCachedOnce = false;
    mutable Orvanta::Agent* _agent = nullptr;

    TEMPLATE_FIELDS(_additionalAbilityNodes, _model)
};

}  // namespace Orvanta
