#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// How a hero parries. The gauge values are where the runner's parry stats start.
struct HeroParryData {
    int HeroId = Column("id").In("Heroes");
    int BuffId = Column("buff_id").In("Buffs");
    float Duration = Column("duration");
    int EffectId = Column("effect_id").In("EffectData");
    int AdditionalBuffId = Column("additional_buff_id").In("Buffs");
    float AdditionalBuffDuration = Column("additional_buff_duration");
    int AdditionalEffectId = Column("additional_effect_id").In("EffectData");
    float BoostSpeed = Column("boost_speed");
    float MaxGauge = Column("max_gauge");
    float Cost = Column("cost");
    float InitialGauge = Column("initial_gauge");
    float Recovery = Column("recovery");
    float Cooldown = Column("cooldown");
};

namespace DataManager {
inline const Table<HeroParryData, &HeroParryData::HeroId> HeroesParryData{"HeroesParryData"};
}

}  // namespace Orvanta
