#pragma once

#include "data/buffs/BuffType.h"
#include "data/buffs/StatType.h"
#include "data/tables/Table.h"

namespace Orvanta {

// Shields stop harm.
enum class BuffRole { None, Harm, Shield };

// Something that holds a runner up or helps him on for a while.
struct BuffData {
    int ID = Column("id");
    BuffType Type = Column("type");
    BuffRole Role = Column("role").Default(BuffRole::None);
    int Priority = Column("priority");                 // blocks only buffs up to its own
    bool OnlyForRunners = Column("only_for_runners");  // creatures trip over it instead
    bool IsBlockInput = Column("is_block_input");
    bool IsBlockDamage = Column("is_block_damage");
    std::vector<int> BuffStatIDs = Column("buff_stat_ids").SplitAt('|').In("BuffStats");
    std::vector<BuffType> BlockTypes = Column("block_types").SplitAt('|');  // also these, whatever their role
    std::vector<BuffType> EraseTypes = Column("erase_types").SplitAt('|');  // end this buff when they come
    bool EraseByDamage = Column("erase_by_damage");
    std::string BuffEffectPath = Column("buff_effect_path");
    std::string OtherBuffEffectPath = Column("other_buff_effect_path");
    int BuffSoundId = Column("buff_sound_id").Default(-1).In("Sounds");
};

// How far a buff moves a stat.
struct BuffStatData {
    int ID = Column("id");
    StatType Type = Column("type");
    float Value = Column("value").Signed();
};

namespace DataManager {
inline const Table<BuffData, &BuffData::ID> Buffs{"Buffs"};
inline const Table<BuffStatData, &BuffStatData::ID> BuffStats{"BuffStats"};
}  // namespace DataManager

}  // namespace Orvanta
