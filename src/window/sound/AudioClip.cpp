/*
 * Loads a clip according to the ending of its path, and treats files other than .ogg and .wav as
 * descriptions to synthesise.
 */
#include "sound/AudioClip.h"

#include "sound/files/SoundFiles.h"
#include "sound/synth/Synth.h"

namespace Orvanta {

static AudioClip ReadClip(const AssetFile& file) {
    if (file.Path.ends_with(".ogg")) return ReadOgg(file.Content);
    if (file.Path.ends_with(".wav")) return ReadWav(file.Content);
    return Synthesise(file);
}

AudioClip AudioClip::FromFile(const AssetFile& file) {
    AudioClip clip = ReadClip(file);
    if (clip.Samples.empty()) throw std::runtime_error("the file contains no sound");
    // "sounds/jump" becomes "jump". Without a slash, npos + 1 is 0, which keeps the whole key.
    clip.Name = file.Key.substr(file.Key.rfind('/') + 1);
    return clip;
}

}  // namespace Orvanta
