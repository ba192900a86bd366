#pragma once

#include <string>

#include "core/Color.h"
#include "core/Vector.h"
#include "events/EventBus.h"
#include "network/PlayerRef.h"

namespace Orvanta {

// Shows a text that floats in the level for a while, such as "-20" over a runner who was hit.
struct WorldEffectTextUIEvent {
    enum class E { Show, HideAll };
    E EventType = E::Show;
    Vector3 WorldPosition;
    std::string Text;
    Orvanta::Color Color;
    float Duration = 0;  // seconds

    static void Trigger(E type, Vector3 at, std::string text, Orvanta::Color color, float duration) {
        auto& event = ReusedEvent<WorldEffectTextUIEvent>();
        event = {type, at, std::move(text), color, duration};
        Post(event);
    }
    // For HideAll, which ignores the other fields.
    static void Trigger(E type) {
        auto& event = ReusedEvent<WorldEffectTextUIEvent>();
        event.EventType = type;
        Post(event);
    }
};

// Posted when a player has collected an orb or a coin.
struct OrbAcquireEffectUIEvent {
    enum class E { SkillGaugeRecovered, LifeGaugeRecovered, SuperCoinFound };
    E EventType = E::SkillGaugeRecovered;
    Orvanta::PlayerRef PlayerRef;
    Vector3 WorldPosition;
    float Duration = 0;  // seconds

    static void Trigger(E type, Orvanta::PlayerRef player, Vector3 at, float duration) {
        Post(OrbAcquireEffectUIEvent{type, player, at, duration});
    }
};

}  // namespace Orvanta
