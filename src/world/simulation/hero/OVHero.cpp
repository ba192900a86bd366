#include "simulation/hero/OVHero.h"

#include <utility>

#include "data/heroes/HeroData.h"
#include "data/skills/SkillData.h"
#include "simulation/skills/SkillAbility.h"
#include "simulation/skills/SkillManager.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(OVHero)

void OVHero::InitData(int heroId) {
    OVObject::InitData(heroId);
    const HeroData* hero = DataManager::GetHero(heroId);
    if (!hero) return;
    if (auto* trigger = Object().GetInChildren<SkillTrigger>())
        SkillManager::ConnectTrigger(PlayerID, *trigger);
    _originalSkillData = DataManager::Skills.Find(hero->SkillId);  // the first one of a combo
    _selectedSkill = _originalSkillData;
    _isSkillAction = false;
    CreateSkills(hero->SkillId);
}

// Adds the hero's skills to SkillManager, one per frame.
Routine OVHero::CreateSkills(int skillId) {
    for (int i = 0; i < SkillTrigger::MaxComboLength && skillId != 0; ++i) {
        co_await NextFrame();
        if (!Agent().IsValid()) co_return;
        SkillManager::AddSkill(GetPlayerRef(), skillId);
        skillId = DataManager::Skills[skillId].NextId;
    }
}

void OVHero::EveryFrame() {
    OVObject::EveryFrame();
    UpdateSkillData();
}

// ------------------------------------------------------------------------------------ button presses

// Called when a button is pressed. Returns true if the selected skill was used, or the next one was selected.
bool OVHero::SkillAction(GameplayInput::GameplayAction action) {
    if (action != GameplayInput::GameplayAction::UseSkill || !_selectedSkill) return false;
    _isSkillAction = true;
    if (_selectedSkill->StateType == SkillStateType::Combo) return UseComboSkill(*_selectedSkill);
    return UseSkill(*_selectedSkill);
}

// Uses a skill. Returns false if its cooldown or the gauge doesn't allow that, or if CreateSkills hasn't
// added the skill yet.
bool OVHero::UseSkill(const SkillData& skill) {
    if (!SkillManager::HasSkill(PlayerID, skill.ID)) return false;
    if (!SkillManager::StartComboCooldown(PlayerID, skill)) return false;
    FindAbility<SkillAbility>()->Use(skill.ID);
    return true;
}

// Uses `skill`, which is a part of a combo. If that isn't possible, selects the next skill of the combo and
// tries to use it. Does nothing while the next skill is cooling down. Returns false if no skill was used or
// selected.
bool OVHero::UseComboSkill(const SkillData& skill) {
    const bool hasNextSkill = skill.StateType == SkillStateType::Combo;
    if (hasNextSkill && !SkillManager::IsSkillReady(PlayerID, skill.NextId)) return false;
    return UseSkill(skill) || UpdateNextSkillData(skill.NextId);
}

// Selects the skill with the id `nextId`, and uses it if possible. Returns false if `nextId` is 0, which
// means that the combo has no more skills.
bool OVHero::UpdateNextSkillData(int nextId) {
    if (nextId == 0) return false;
    _selectedSkill = &DataManager::Skills[nextId];
    UseComboSkill(*_selectedSkill);
    SkillManager::ResetCooldownParentSkillAll(PlayerID, _selectedSkill->ID);
    return true;
}

// Called when the player uses an item, if the parameter use_skill_after_use_item of the hero's skill is set.
// If a combo has begun, continues with its next skill.
void OVHero::SkillComboAction() {
    const bool canContinueCombo = _selectedSkill && _isSkillAction && IsSelectedSkillCoolingDown();
    if (canContinueCombo) UpdateNextSkillData(_selectedSkill->NextId);
}

// ----------------------------------------------------------------------------------------- each tick

bool OVHero::IsSelectedSkillCoolingDown() const {
    return !SkillManager::GetSkillCooldown(PlayerID, _selectedSkill->ID).IsReady();
}

// Selects the first skill of the combo again when the selected skill has cooled down. From then on, the
// player can't continue the combo.
void OVHero::UpdateSkillData() {
    if (!_originalSkillData || !_selectedSkill || IsSelectedSkillCoolingDown()) return;
    const bool wasButtonPressed = std::exchange(_isSkillAction, false);
    const bool wasFirstSkillUsed = wasButtonPressed && _selectedSkill == _originalSkillData;
    const bool hasSecondSkill = _originalSkillData->NextId > 0;
    _selectedSkill = _originalSkillData;
    if (wasFirstSkillUsed && hasSecondSkill) EndIncompleteCombo();
}

// Called when the player hasn't used the second skill of a combo in time. Some heroes then use it
// automatically.
void OVHero::EndIncompleteCombo() {
    const int secondId = _originalSkillData->NextId;
    const bool isUsedAutomatically = DataManager::Skills[secondId].CooldownDoneAutoUse;
    if (isUsedAutomatically) UpdateNextSkillData(secondId);  // selects and uses the skill
    SkillManager::StartLastSkillCooldown(PlayerID);          // as after a complete combo
}

}  // namespace Orvanta
