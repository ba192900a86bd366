#pragma once

#include "sound/AudioClip.h"

namespace Orvanta {

struct SoundDescription;

AudioClip Synthesise(const AssetFile& file);  // of a .sound.json file
AudioClip Synthesise(const SoundDescription& sound);

}  // namespace Orvanta
