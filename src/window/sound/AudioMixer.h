#pragma once

#include <memory>
#include <string>
#include <vector>

#include "assets/AssetKind.h"

namespace Orvanta {

// Sounds that are turned up and down together: music, effects, the interface.
struct AudioMixerGroup {
    std::string Name;
    float Volume = 1;
};

// The groups and how loud they are next to each other, as the file says: { "Music": 0.7, "SFX": 1, "UI": 0.8 }
// Their volumes can be changed while they play.
struct AudioMixer {
    static constexpr AssetSource Source{.Extension = ".mixer.json"};
    static AudioMixer FromFile(const AssetFile& file);

    std::vector<std::shared_ptr<AudioMixerGroup>> Groups;

    std::shared_ptr<AudioMixerGroup> FindGroup(std::string_view name) const;
};

}  // namespace Orvanta
