#pragma once

#include "data/buffs/BuffType.h"
#include "data/buffs/StatType.h"
#include "data/tables/Table.h"

namespace Orvanta {

// Buffs with the role Shield block those with the role Harm.
enum class BuffRole { None, Harm, Shield };

// A temporary effect on a runner or an NPC, which helps or hinders.
struct BuffData {
    int ID = Column("id");
    BuffType Type = Column("type");
    BuffRole Role = Column("role").Default(BuffRole::None);
    int Priority = Column("priority");  // the highest priority of buffs that this buff can block
    bool OnlyForRunners = Column("only_for_runners");  // an NPC stumbles instead
    bool IsBlockInput = Column("is_block_input");
    bool IsBlockDamage = Column("is_block_damage");
    std::vector<int> BuffStatIDs = Column("buff_stat_ids").SplitAt('|').In("BuffStats");
    // This buff blocks buffs of these types, whatever the roles of the two buffs are.
    std::vector<BuffType> BlockTypes = Column("block_types").SplitAt('|');
    // This buff ends when its target is hit by a buff of one of these types, even if the new buff is blocked.
    std::vector<BuffType> EraseTypes = Column("erase_types").SplitAt('|');
    bool EraseByDamage = Column("erase_by_damage");
    std::string BuffEffectPath = Column("buff_effect_path");
    std::string OtherBuffEffectPath = Column("other_buff_effect_path");
    int BuffSoundId = Column("buff_sound_id").Default(-1).In("Sounds");

    // Returns true if BuffEffectPath names a template. Blind and Silence need no template, because
    // ScreenEffects shows them.
    bool HasEffectTemplate() const {
        const bool isScreenEffect = Type == BuffType::Blind || Type == BuffType::Silence;
        return !BuffEffectPath.empty() && !isScreenEffect;
    }
};

// The amount that a buff adds to a stat.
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
