#pragma once

#include "data/sounds/SoundId.h"
#include "data/tables/Table.h"

namespace Orvanta {

enum class AudioType { Music, Sound, UISound };

struct SoundData {
    int ID = Column("id");
    SoundName Name = Column("name").Default(SoundName::None);  // by which code plays it
    AudioType Type = Column("type");
    std::string Key = Column("key");  // the clip
    bool Loop = Column("loop");
    float Volume = Column("volume");
    float Delay = Column("delay");
    bool GoesOn = Column("goes_on").Default(false);         // begins where it last was, for long music
    bool Everywhere = Column("everywhere").Default(false);  // softer from afar, but never silent
    float PitchVariation =
        Column("pitch_variation").Default(0.f);  // for what is heard all the time: 0.05 is 5 % up or down
    float OfOthers = Column("of_others").Default(1.f);         // as much of it as is heard of a rival
    bool CommonSound = Column("common_sound").Default(false);  // each race needs it, so it is ready first
};

namespace DataManager {

inline const Table<SoundData, &SoundData::ID> Sounds{"Sounds"};

inline const SoundData* GetSound(SoundId sound) {
    if (sound.Name == SoundName::None) return Sounds.Find(sound.Id);
    for (const auto& [id, row] : Sounds)
        if (row.Name == sound.Name) return &row;
    return nullptr;
}

}  // namespace DataManager

}  // namespace Orvanta
