#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

enum class AudioType { Music, Sound, UISound };

struct SoundData {
    int ID = Column("id");
    AudioType Type = Column("type");
    std::string Key = Column("key");  // the clip
    bool Loop = Column("loop");
    float Volume = Column("volume");
    float Delay = Column("delay");
    bool CommonSound = Column("common_sound").Default(false);  // loaded before the race; others when needed
};

namespace DataManager {
inline const Table<SoundData, &SoundData::ID> Sounds{"Sounds"};
}

}  // namespace Orvanta
