/*
 * Carries updates for a skill button over the event bus. One Trigger names the button and the
 * player, the other sends only a type and leaves the other fields at their defaults.
 */
#pragma once

#include <string>

#include "events/EventBus.h"
#include "network/PlayerRef.h"
#include "simulation/input/GameplayInput.h"

namespace Orvanta {

struct SkillData;

// What the button of a runner's skill shows.
struct ActiveSkillUIEvent {
    enum class ActiveSkillUIEventTypes { Init, RefreshBindingKey, ClearSkillData };
    ActiveSkillUIEventTypes EventType = ActiveSkillUIEventTypes::Init;
    GameplayInput::GameplayAction UIType = GameplayInput::GameplayAction::UseSkill;
    // Qualified, because the member has the same name as its type.
    Orvanta::PlayerRef PlayerRef;
    std::string Guid;  // the player's text, the key of his skills
    // The event only points to the skill, so the skill must stay alive while listeners use it.
    const Orvanta::SkillData* SkillData = nullptr;

    static void Trigger(GameplayInput::GameplayAction button, ActiveSkillUIEventTypes type,
        Orvanta::PlayerRef player, std::string guid, const Orvanta::SkillData* skill = nullptr) {
        Post(ActiveSkillUIEvent{type, button, player, std::move(guid), skill});
    }
    // UIType stays UseSkill here, although the sender named no button.
    static void Trigger(ActiveSkillUIEventTypes type) { Post(ActiveSkillUIEvent{type}); }
};

}  // namespace Orvanta
