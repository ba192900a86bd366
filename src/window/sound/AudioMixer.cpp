/*
 * Reads the groups of a mixer file and finds them by their exact names. They are shared, so
 * whoever holds a group sees later changes of its volume.
 */
#include "sound/AudioMixer.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "core/Json.h"
#include "core/Text.h"

namespace Orvanta {

AudioMixer AudioMixer::FromFile(const AssetFile& file) {
    const Json volumes = ParseJson(file.Content, file.Path);
    AudioMixer mixer;
    for (const auto& [name, volume] : volumes.items()) {
        // Both 0 and 1 are valid. One wrong entry rejects the whole file.
        if (!volume.is_number() || volume < 0 || volume > 1)
            throw std::runtime_error(Format("the volume of '{0}' should be a number from 0 to 1", name));
        mixer.Groups.push_back(std::make_shared<AudioMixerGroup>(AudioMixerGroup{name, volume.get<float>()}));
    }
    return mixer;
}

std::shared_ptr<AudioMixerGroup> AudioMixer::FindGroup(std::string_view name) const {
    for (const auto& group : Groups)
        if (group->Name == name) return group;
    return nullptr;
}

}  // namespace Orvanta
