#pragma once

#include "simulation/actor/OVObject.h"
#include "tasks/Routine.h"

namespace Orvanta {

struct SkillData;

// The component that has a hero's abilities and model. It selects the skill that the skill button uses. A
// combo is a chain of skills: a press during the cooldown of one skill uses the next one. After the cooldown,
// the first skill is selected again.
class OVHero final : public OVObject {
public:
    void EveryFrame() override;
    void InitData(int heroId) override;
    bool SkillAction(GameplayInput::GameplayAction action) override;
    void SkillComboAction() override;

    const SkillData* BoundSkill() const { return _selectedSkill; }  // the selected skill

private:
    Routine CreateSkills(int skillId);
    bool UseSkill(const SkillData& skill);
    bool UseComboSkill(const SkillData& skill);
    bool UpdateNextSkillData(int nextId);
    void UpdateSkillData();
    void EndIncompleteCombo();
    bool IsSelectedSkillCoolingDown() const;

    const SkillData* _selectedSkill = nullptr;
    const SkillData* _originalSkillData = nullptr;  // the first skill of the combo
    bool _isSkillAction = false;                    // the button was pressed since the skill was last ready
};

}  // namespace Orvanta
