#include "effects/OVNetworkEffect.h"

namespace Orvanta {

// Gives its owner the buffs that the skill has under "buff_id".
class SelfBuff : public OVNetworkEffect {
    void Begin() override { GiveBuffsToOwner("buff_id", "buff_duration"); }
};

// The running boots. Other items that only buff their owner also use this effect, such as the gecko gloves.
class RunningBoots final : public SelfBuff {};
REGISTER_COMPONENT(RunningBoots)

class ZivorActiveSkill final : public SelfBuff {};
REGISTER_COMPONENT(ZivorActiveSkill)

// Gives its owner the buffs that the skill has under "owner_buff_id". Those under "buff_id" are for the
// targets of the skill's other effects.
class OwnerBuff : public OVNetworkEffect {
    void Begin() override { GiveBuffsToOwner(); }
};

class Stealth final : public OwnerBuff {};
REGISTER_COMPONENT(Stealth)

class ZuziruActiveSkill final : public OwnerBuff {};
REGISTER_COMPONENT(ZuziruActiveSkill)

class ReruActiveSkillA final : public OwnerBuff {};
REGISTER_COMPONENT(ReruActiveSkillA)

}  // namespace Orvanta
