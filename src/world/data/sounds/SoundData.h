#pragma once

#include "data/sounds/SoundId.h"
#include "data/tables/Table.h"

namespace Orvanta {

enum class AudioType { Music, Sound, UISound };

struct SoundData {
    int ID = Column("id");
    SoundName Name = Column("name").Default(SoundName::None);  // for sounds that code plays by name
    AudioType Type = Column("type");
    std::string Key = Column("key");  // the asset key of the clip
    bool Loop = Column("loop");
    float Volume = Column("volume");
    float Delay = Column("delay");
    // If true, the sound begins where it stopped when it was last played. Meant for long music.
    bool ResumesAtLastPosition = Column("goes_on").Default(false);
    bool AudibleEverywhere = Column("everywhere").Default(false);  // quieter with distance, but never silent
    // The maximum random change of the pitch, for sounds that are often repeated. 0.05 is 5 % up or down.
    float PitchVariation = Column("pitch_variation").Default(0.f);
    float VolumeOfOthers = Column("of_others").Default(1.f);   // factor for sounds of other players' runners
    bool CommonSound = Column("common_sound").Default(false);  // loaded first, because each race needs it

    // Returns true for the sounds of the game's world, and false for music and for clicks in menus.
    bool IsEffect() const { return Type == AudioType::Sound; }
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
