#include "sound/AudioClip.h"

#include "sound/files/SoundFiles.h"
#include "sound/synth/Synth.h"

namespace Orvanta {

AudioClip AudioClip::FromFile(const AssetFile& file) {
    const bool isOgg = file.Path.ends_with(".ogg"), isWav = file.Path.ends_with(".wav");
    AudioClip clip = isOgg ? ReadOgg(file.Content) : isWav ? ReadWav(file.Content) : Synthesise(file);
    if (clip.Samples.empty()) throw std::runtime_error("the file contains no sound");
    clip.Name = file.Key.substr(file.Key.rfind('/') + 1);
    return clip;
}

}  // namespace Orvanta
