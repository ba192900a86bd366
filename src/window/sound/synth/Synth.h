#pragma once

#include "sound/AudioClip.h"

namespace Orvanta {

struct SoundText;

AudioClip Synthesise(const AssetFile& file);  // of a .sound.json file
AudioClip Synthesise(const SoundText& sound);

}  // namespace Orvanta
