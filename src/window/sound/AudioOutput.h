#pragma once

#include <memory>
#include <vector>

#include "app/GameWindow.h"
#include "events/EventBus.h"
#include "sound/AudioSource.h"

namespace Orvanta {

class AudioDevice;

// Plays the AudioSources of a game instance on a sound device. If more sources play than there are voices,
// those with the lowest Priority numbers are heard, then the loudest. The others continue silently, and are
// heard from their current position on once a voice is free.
class AudioOutput final : Listener<FrameEndedEvent> {
public:
    static constexpr size_t Voices = 32;

    AudioOutput();
    ~AudioOutput();

    // Opens the player's loudspeakers. If there is no sound device, a warning is logged and the game is
    // silent.
    void Open();
    bool IsOpen() const { return bool(_device); }
    // Opens a virtual device instead, for tests. Record returns the next seconds of its output.
    void OpenForRecording();
    AudioClip Record(double seconds);

    // Passes the current state of all sources to the device. Called at the end of each frame of the window.
    void Update();

    // Returns the sources that are playing, also those that are paused, delayed or silent. The one that
    // started first comes first.
    std::vector<AudioSource*> Playing() const;
    bool IsHeard(const AudioSource& source) const;  // whether the source has a voice

private:
    friend class AudioSource;
    void OnEvent(const FrameEndedEvent&) override { Update(); }
    void AddPlaying(AudioSource& source);

    std::vector<Ref<AudioSource>> _playing;  // may also have sources that have ended
    std::unique_ptr<AudioDevice> _device;
};

// Returns the audio output of the current game instance.
AudioOutput& Sound();

}  // namespace Orvanta
