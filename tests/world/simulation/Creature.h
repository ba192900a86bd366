/*
 * Provides a creature whose stats are fixed here instead of coming from game data. Spawn registers
 * a template and lets the host spawn it, after which Spawned fills in the stats and Tick runs the
 * creature while Moves is set. Contacts with runners are only counted, so tests can read them from
 * Hurt.
 */
#pragma once

#include "agents/npcs/BaseNpc.h"
#include "collision/CapsuleMover.h"
#include "simulation/Track.h"
#include "simulation/movement/NetworkNpcController.h"
#include "simulation/stats/StatsManager.h"

namespace Orvanta {

// A creature for tests, a cell high and with 1000 points of health. `body` can add components to it.
struct Creature final : BaseNpc {
    bool Moves = true;
    int Hurt = 0;  // number of collisions with runners

    // The template keeps its own copy of `body`, because it outlives this call. `body` runs after
    // the three components are added, so it can fetch and change them.
    static Creature* Spawn(Track& track, Vector3 at, const std::function<void(GameObject&)>& body = {}) {
        track.Session().AddTemplate("Creature", [body](GameObject& object) {
            object.Add<NetworkNpcController>();
            object.Add<CapsuleMover>();
            object.Add<Creature>();
            if (body) body(object);
        });
        return track.OnHost([&] {
            NetworkRunner& host = track.Session().Host();
            return host.Spawn("Creature", at, {}, PlayerRef::FromId(100))->Object().Get<Creature>();
        });
    }

    NetworkNpcController& Mover() const { return static_cast<NetworkNpcController&>(NetworkCC()); }

private:
    void Spawned() override {
        BaseNpc::Spawned();
        const auto stats = StatsManager::MakeStats<StatsStorage>(GetPlayerRef(), 1, 1);
        using enum StatType;
        for (const auto& [stat, value] : {std::pair(MaxHp, 1000), {GroundMaxSpeed, 15}, {AirMaxSpeed, 15},
                 {GroundAccel, 10}, {AirAccel, 10}, {GravityRatio, 1}, {Endurance, 50}})
            stats->SetValue(stat, float(value));
        SetStats(stats);
        // Has to follow SetStats, because the full health of 1000 is read from the new stats.
        CurrentHp = Stats().GetValue(MaxHp);
        StateType = NpcStateType::Run;
    }
    void Tick() override {
        TickStatusEffects();
        if (Moves) Mover().Run();
    }
    Vector3 HitBoxTopPosition() const override { return Object().Position() + Vector3::Up() * 0.5f; }
    void CollisionWithHero(OVHeroController&) override { ++Hurt; }
};

}  // namespace Orvanta
