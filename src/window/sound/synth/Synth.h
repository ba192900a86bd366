#pragma once

#include "sound/AudioClip.h"

namespace Orvanta {

struct SoundText;

AudioClip Synthesise(const AssetFile& file);  // with a SoundText in it
AudioClip Synthesise(const SoundText& sound);

}  // namespace Orvanta
