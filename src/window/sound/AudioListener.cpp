/*
 * Lists the enabled listeners of each game instance in the order of enabling, so when the last one
 * is disabled, the one before it counts again.
 */
#include "sound/AudioListener.h"

#include "core/GameInstance.h"

namespace Orvanta {

REGISTER_COMPONENT(AudioListener)

namespace {
PerGameInstance<std::vector<AudioListener*>> listeners;
}

AudioListener* AudioListener::Current() {
    return listeners->empty() ? nullptr : listeners->back();
}

void AudioListener::OnEnabled() {
    listeners->push_back(this);
}

void AudioListener::OnDisabled() {
    std::erase(*listeners, this);
}

}  // namespace Orvanta
