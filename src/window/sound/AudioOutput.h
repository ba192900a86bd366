#pragma once

#include <memory>
#include <vector>

#include "app/GameWindow.h"
#include "events/EventBus.h"
#include "sound/AudioSource.h"

namespace Orvanta {

class AudioDevice;
class VoiceMixer;

// Plays the AudioSources of a game instance on a sound device. If more sources play than there are voices,
// only the most important ones are heard: those with the lowest Priority numbers and, among equal numbers,
// the loudest. The other sources continue silently. Once a voice is free, they are heard from their current
// position on.
class AudioOutput final : Listener<FrameEndedEvent> {
public:
    static constexpr size_t Voices = 32;

    AudioOutput();
    ~AudioOutput();

    // Opens the player's sound device. While there is none, the game is silent.
    void Open();
    // Opens a virtual device instead, for tests.
    void OpenForRecording();
    AudioClip Record(double seconds);  // returns the next seconds of the virtual device's output
    bool IsOpen() const;               // false while there is no sound device

    // Passes the current state of all sources to the mixer. Called at the end of each frame of the window.
    void Update();

    // Returns the sources that are playing, including paused, delayed and silent ones, in the order in which
    // they were started.
    std::vector<AudioSource*> Playing() const;
    bool IsHeard(const AudioSource& source) const;  // whether the source has a voice

private:
    friend class AudioSource;
    void OnEvent(const FrameEndedEvent&) override { Update(); }
    void AddPlaying(AudioSource& newSource);
    void WarnIfDeviceIsMissing();

    std::vector<Ref<AudioSource>> _playing;  // may also contain sources that have ended
    std::unique_ptr<VoiceMixer> _mixer;
    std::unique_ptr<AudioDevice> _device;  // plays what _mixer renders; null for a virtual device
    bool _wasDeviceMissing = false;        // in the last frame
};

// Returns the audio output of the current game instance.
AudioOutput& Sound();

}  // namespace Orvanta
