#include "level/format/InteractionSaves.h"
#include "level/objects/PlatformObject.h"
#include "objects/GameObject.h"

namespace Orvanta {

// A block that hurts runners and creatures when they touch it. After each hit, they are invincible for a
// moment.
class DamageBlock final : public PlatformObject, public IFromInteractionSave<UserDamageBlockSave> {
    void SetUserData(const UserDamageBlockSave& save) override {
        Object().SetLocalScale({save.Scale, save.Scale, 1});
    }
    void OnTriggerStay(Collider& other) override {
        if (Agent* agent = AgentOf(other)) Hurt(*agent, _collisionSkillId);
    }

    int _collisionSkillId = 0;
    TEMPLATE_FIELDS(_collisionSkillId)
};
REGISTER_COMPONENT(DamageBlock)

}  // namespace Orvanta
