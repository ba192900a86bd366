#pragma once

#include <memory>
#include <vector>

#include "app/GameWindow.h"
#include "events/EventBus.h"
#include "sound/AudioSource.h"

namespace Orvanta {

class AudioDevice;

// Plays the AudioSources of a game instance on a sound device. If more sources play than there are voices,
// only the most important ones are heard: those with the lowest Priority numbers and, among equal numbers,
// the loudest. The other sources continue silently. Once a voice is free, they are heard from their current
// position on.
class AudioOutput final : Listener<FrameEndedEvent> {
public:
    static constexpr size_t Voices = 32;

    AudioOutput();
    ~AudioOutput();

    // Opens the player's loudspeakers. If there is no sound device, a warning is logged and the game is
    // silent.
    void Open();
    bool IsOpen() const { return bool(_device); }
    // Opens a virtual device instead of the loudspeakers, for tests.
    void OpenForRecording();
    AudioClip Record(double seconds);  // returns the next seconds of the virtual device's output

    // Passes the current state of all sources to the device. Called at the end of each frame of the window.
    void Update();

    // Returns the sources that are playing, including paused, delayed and silent ones, in the order in which
    // they were started.
    std::vector<AudioSource*> Playing() const;
    bool IsHeard(const AudioSource& source) const;  // whether the source has a voice

private:
    friend class AudioSource;
    void OnEvent(const FrameEndedEvent&) override { Update(); }
    void AddPlaying(AudioSource& newSource);

    std::vector<Ref<AudioSource>> _playing;  // may also contain sources that have ended
    std::unique_ptr<AudioDevice> _device;
};

// Returns the audio output of the current game instance.
AudioOutput& Sound();

}  // namespace Orvanta
