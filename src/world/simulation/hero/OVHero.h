#pragma once

#include "simulation/actor/OVObject.h"
#include "tasks/Routine.h"

namespace Orvanta {

struct SkillData;

// The actor of a hero: knows which skill a press uses. Skills can follow each other in a chain. A press while one
// cools down takes the next; when that time is over, it is the first one's turn again.
class OVHero final : public OVObject {
public:
    void EveryFrame() override;
    void InitData(int heroId) override;
    bool SkillAction(GameplayInput::GameplayAction action) override;
    void SkillComboAction() override;

    const SkillData* BoundSkill() const { return _inputSkill; }  // what a press uses now

private:
    Routine CreateSkills(int skillId);
    bool UseSkill(const SkillData& skill);
    bool UseComboSkill(const SkillData& skill);
    bool UpdateNextSkillData(int nextId);
    void UpdateSkillData();
    bool IsCoolingDown() const;

    const SkillData* _inputSkill = nullptr;
    const SkillData* _originalSkillData = nullptr;  // the first of the chain
    bool _isSkillAction = false;                    // a press came since the skill was last ready
};

}  // namespace Orvanta
