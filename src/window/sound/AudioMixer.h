#pragma once

#include <memory>
#include <string>
#include <vector>

#include "assets/AssetKind.h"

namespace Orvanta {

// A group of sounds with a common volume, such as music, effects or the interface.
struct AudioMixerGroup {
    std::string Name;
    float Volume = 1;
};

// All groups and their volumes, as a file lists them: { "Music": 0.7, "SFX": 1, "UI": 0.8 }. A volume can be
// changed while sounds of the group play.
struct AudioMixer {
    static constexpr AssetSource Source{.Extension = ".mixer.json"};
    static AudioMixer FromFile(const AssetFile& file);

    std::vector<std::shared_ptr<AudioMixerGroup>> Groups;

    std::shared_ptr<AudioMixerGroup> FindGroup(std::string_view name) const;  // null if there is none
};

}  // namespace Orvanta
