/*
 * Follows the position of a source in its clip by the clock rather than by rendered samples, so it
 * advances even without a voice. PlayDelayed() sets the clip and the timing, OnLateUpdate() moves
 * them on, and Stop() ends playback by dropping the clip. Loudness() is calculated anew in each
 * call.
 */
#include "sound/AudioSource.h"

#include "core/Clock.h"
#include "objects/GameObject.h"
#include "sound/AudioListener.h"
#include "sound/AudioMixer.h"
#include "sound/AudioOutput.h"

namespace Orvanta {

REGISTER_COMPONENT(AudioSource)

void AudioSource::PlayDelayed(double delay, double startPosition) {
    // Even if nothing can be started below, the previous sound ends.
    Stop();
    if (!Clip || !Active()) return;
    _currentClip = Clip;
    _position = startPosition;
    _delay = delay;
    _lastUpdateTime = Time().UnscaledNow();
    ++_playNumber;
    Sound().AddPlaying(*this);
}

void AudioSource::Stop() {
    _currentClip = nullptr;
    _paused = _hasReachedEnd = _hasHadVoice = false;
}

void AudioSource::OnLateUpdate() {
    const double now = Time().UnscaledNow(), passedSeconds = now - _lastUpdateTime;
    // Also updated during a pause, which would otherwise be skipped over in the clip afterwards.
    _lastUpdateTime = now;
    if (!_currentClip || _paused) return;
    // If 0.4 seconds have passed and the delay was 0.25, the position advances by the remaining
    // 0.15, times the pitch.
    const double waitedSeconds = std::min(passedSeconds, _delay);
    _delay -= waitedSeconds;
    _position += (passedSeconds - waitedSeconds) * std::max(Pitch, 0.f);

    const double length = _currentClip->Length();
    if (_position < length) return;
    if (Loop) {
        // Keeps the overshoot: in a clip of 2 seconds, 2.1 becomes 0.1.
        _position = std::fmod(_position, length);
        return;
    }
    Stop();
    // Must follow Stop(), which clears this flag.
    _hasReachedEnd = true;
}

float AudioSource::Loudness() const {
    if (Mute) return 0;
    float loudness = std::clamp(Volume, 0.f, 1.f);
    if (Output) loudness *= std::clamp(Output->Volume, 0.f, 1.f);
    const AudioListener* listener = AudioListener::Current();
    if (!Spatial || !listener) return loudness;

    const float distance = Distance(Object().Position(), listener->Object().Position());
    if (distance <= MinDistance) return loudness;
    if (Rolloff == AudioRolloff::InverseDistance) {
        const float quietestDistance = std::max(MinDistance, MaxDistance);
        // With a MinDistance of 2, a distance of 8 leaves a quarter. Beyond MaxDistance, it gets
        // no quieter.
        return loudness * MinDistance / std::min(distance, quietestDistance);
    }
    if (distance >= MaxDistance) return 0;
    // From 2 to 10, a distance of 4 gives 6 / 8 = 0.75. The divisor is positive, since the
    // distance lies between the two limits here.
    return loudness * (MaxDistance - distance) / (MaxDistance - MinDistance);
}

}  // namespace Orvanta
