#include "sound/AudioClip.h"

#include "sound/files/SoundFiles.h"
#include "sound/synth/Synth.h"

namespace Orvanta {

AudioClip AudioClip::FromFile(const AssetFile& file) {
    const auto is = [&file](std::string_view extension) { return file.Path.ends_with(extension); };
    AudioClip clip = is(".ogg")   ? ReadOgg(file.Content)
                     : is(".wav") ? ReadWav(file.Content)
                                  : Synthesise(file);
    if (clip.Samples.empty()) throw std::runtime_error("there is no sound in it");
    clip.Name = file.Key.substr(file.Key.rfind('/') + 1);
    return clip;
}

}  // namespace Orvanta
