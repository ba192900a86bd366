#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// How a hero parries. The gauge values are where the runner's parry stats start.
struct HeroParryData {
    int HeroId = Column("id").In("Heroes");
    int BuffId = Column("buff_id").In("Buffs");  // while it lasts,
    float Duration = Column("duration");         // seconds
    int EffectId = Column("effect_id").In("EffectData");
    int AdditionalBuffId = Column("additional_buff_id").In("Buffs");  // and once something was parried
    float AdditionalBuffDuration = Column("additional_buff_duration");
    int AdditionalEffectId = Column("additional_effect_id").In("EffectData");
    float BoostSpeed = Column("boost_speed");  // after a parry, cells a second
    float MaxGauge = Column("max_gauge");
    float Cost = Column("cost");
    float InitialGauge = Column("initial_gauge");
    float Recovery = Column("recovery");  // a second
    float Cooldown = Column("cooldown");  // seconds
};

namespace DataManager {
inline const Table<HeroParryData, &HeroParryData::HeroId> HeroesParryData{"HeroesParryData"};
}

}  // namespace Orvanta
