#pragma once

#include <ranges>

#include "core/Vector.h"
#include "data/RarityType.h"
#include "data/tables/Table.h"

namespace Orvanta {

// A hero, whom players can unlock and choose as their runner.
struct HeroData {
    int ID = Column("id");
    int Order = Column("order").Signed();  // position in lists; negative: hidden
    bool Playable = Column("playable");
    Orvanta::RarityType RarityType = Column("rarity_type");
    int UnlockCardCost = Column("unlock_card_cost");
    std::string FullNameKey = Column("fullname_key").In(Texts);
    std::string NicknameKey = Column("nickname_key").In(Texts);
    std::string DescKey = Column("desc_key").In(Texts);
    std::string SelectSlot_PortraitPath = Column("selectslot_portrait_path");
    std::string IngameRacePosition_PortraitPath = Column("ingameraceposition_portrait_path");
    std::string HitActionText = Column("hit_action_text");  // key and colour of a text: "ouch_key|#ff8800"
    std::string HitActionEmojiPath = Column("hit_action_emoji_path");
    Vector3 GalleryPosition = Column("gallery_position");
    int SkillId = Column("skill_id").In("Skills");
    int DefaultSkin = Column("default_skin").In("SkinData");
    float JumpAttackDamage = Column("jump_attack_damage");  // to an NPC on which the hero lands

    std::string FullName() const;
    std::string Nickname() const;
    std::string Desc() const;
    bool ShouldDisplay() const { return Order >= 0; }
};

namespace DataManager {

inline const Table<HeroData, &HeroData::ID> Heroes{"Heroes"};

inline auto AllHeroes() {
    return std::views::values(*Heroes);
}
inline const HeroData* GetHero(int id) {
    return Heroes.Find(id);
}

}  // namespace DataManager
}  // namespace Orvanta
