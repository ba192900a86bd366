#pragma once

#include <cmath>
#include <numbers>

#include "sound/AudioClip.h"

namespace Orvanta {

// Returns a sine tone, whose pitch and loudness can be measured in recordings.
inline Asset<AudioClip> Tone(double seconds, float hertz = 480) {
    AudioClip clip;
    clip.Name = "tone";
    for (int i = 0; i < int(seconds * clip.Rate); ++i)
        clip.Samples.push_back(int16_t(16000 * std::sin(2 * std::numbers::pi * hertz * i / clip.Rate)));
    return std::make_shared<const AudioClip>(std::move(clip));
}

// Returns the highest amplitude in a channel, from 0 to 1.
inline float PeakAmplitude(const AudioClip& clip, int channel = 0) {
    int peak = 0;
    for (size_t i = size_t(channel); i < clip.Samples.size(); i += size_t(clip.Channels))
        peak = std::max(peak, std::abs(clip.Samples[i]));
    return float(peak) / 32767;
}

// Returns the largest difference between two successive samples. Where a sound clicks, the difference is
// larger than in the rest of the sound.
inline float LargestStep(const AudioClip& clip) {
    int largest = 0;
    const size_t channels = size_t(clip.Channels);
    for (size_t i = channels; i < clip.Samples.size(); ++i)
        largest = std::max(largest, std::abs(clip.Samples[i] - clip.Samples[i - channels]));
    return float(largest) / 32767;
}

// Returns the frequency of a tone. Ignores faint noise.
inline double MeasureFrequency(const AudioClip& clip) {
    constexpr int faint = 300;
    int upwardCrossings = 0;
    bool wasBelowZero = false;
    for (size_t i = 0; i < clip.Samples.size(); i += size_t(clip.Channels)) {
        upwardCrossings += wasBelowZero && clip.Samples[i] > faint;
        wasBelowZero = clip.Samples[i] < -faint || (wasBelowZero && clip.Samples[i] <= faint);
    }
    return upwardCrossings / clip.Length();
}

}  // namespace Orvanta
