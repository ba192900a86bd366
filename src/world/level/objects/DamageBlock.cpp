#include "collision/Collider.h"
#include "data/skills/SkillLevelData.h"
#include "effects/status/BuffList.h"
#include "foundations/Parameters.h"
#include "level/format/InteractionSaves.h"
#include "level/objects/PlatformObject.h"
#include "match/pools/ShowEffect.h"
#include "objects/GameObject.h"
#include "ports/Sounds.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

// Hurts whoever is in it, until a buff protects him.
class DamageBlock final : public PlatformObject, public IFromInteractionSave<UserDamageBlockSave> {
    void SetUserData(const UserDamageBlockSave& save) override {
        Object().SetLocalScale({save.Scale, save.Scale, 1});
    }
    void OnTriggerStay(Collider& other) override;

    int _collisionSkillId = 0;
    TEMPLATE_FIELDS(_collisionSkillId)
};
REGISTER_COMPONENT(DamageBlock)

void DamageBlock::OnTriggerStay(Collider& other) {
    Agent* agent = AgentOf(other);
    if (!agent || !IsRunning() || agent->IsDead() || agent->HasNetworkBuff(BuffType::Invincible)) return;
    const Vector3 place = agent->Object().Position();
    ShowEffect("vp_vfx_wire_hit", place);
    Sounds->Play(96, place, SameClipPlayType::MultiPlay);
    if (!agent->HasStateAuthority()) return;
    BuffList buffs = BuffsOfSkill(_collisionSkillId, 1, agent->GetNetworkId(), agent->GetNetworkId());
    for (auto& [buff, data] : buffs) data.HitPosition = Object().Position();
    const float damage = GetFloat(DataManager::GetSkillParameters(_collisionSkillId, 1), "target_damage");
    agent->ApplyEffects(buffs, agent->GetPlayerRef(), damage, agent->Object().GetLayer().Number());
}

}  // namespace Orvanta
