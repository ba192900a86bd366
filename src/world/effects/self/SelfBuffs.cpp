#include "effects/OVNetworkEffect.h"

namespace Orvanta {

// Gives its owner the skill's buffs; all else is a matter of looks.
class SelfBuff : public OVNetworkEffect {
    void Begin() override { BuffOwner("buff_id", "buff_duration"); }
};

class RunningBoots final : public SelfBuff {};  // and other things that one has from then on
REGISTER_COMPONENT(RunningBoots)

class ZivorActiveSkill final : public SelfBuff {};
REGISTER_COMPONENT(ZivorActiveSkill)

// What its skill has for others is done by others.
class OwnerBuff : public OVNetworkEffect {
    void Begin() override { BuffOwner(); }
};

class Stealth final : public OwnerBuff {};
REGISTER_COMPONENT(Stealth)

class ZuziruActiveSkill final : public OwnerBuff {};  // her fire has buffs for others
REGISTER_COMPONENT(ZuziruActiveSkill)

class ReruActiveSkillA final : public OwnerBuff {};
REGISTER_COMPONENT(ReruActiveSkillA)

}  // namespace Orvanta
