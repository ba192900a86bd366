#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// The parry of a hero.
struct HeroParryData {
    int HeroId = Column("id").In("Heroes");
    int BuffId = Column("buff_id").In("Buffs");  // active during the parry
    float Duration = Column("duration");         // of the parry, in seconds
    int EffectId = Column("effect_id").In("EffectData");
    int AdditionalBuffId = Column("additional_buff_id").In("Buffs");  // begins with a successful parry
    float AdditionalBuffDuration = Column("additional_buff_duration");
    int AdditionalEffectId = Column("additional_effect_id").In("EffectData");
    float BoostSpeed = Column("boost_speed");  // after a successful parry, in cells per second

    // The initial values of the runner's parry stats
    float MaxGauge = Column("max_gauge");
    float Cost = Column("cost");
    float InitialGauge = Column("initial_gauge");
    float Recovery = Column("recovery");  // per second
    float Cooldown = Column("cooldown");  // seconds
};

namespace DataManager {
inline const Table<HeroParryData, &HeroParryData::HeroId> HeroesParryData{"HeroesParryData"};
}

}  // namespace Orvanta
