#pragma once

#include <memory>
#include <optional>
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
    // Returns true while a device is open or lost, since a lost device may return.
    bool IsOpen() const { return _device || _nextAttemptTime; }
    // Opens a virtual device instead of the loudspeakers, for tests.
    void OpenForRecording();
    AudioClip Record(double seconds);  // returns the next seconds of the virtual device's output

    // Passes the current state of all sources to the device. Called at the end of each frame of the window.
    // If the device is lost, for example unplugged, opens the system's current one. If there is none, tries
    // again every few seconds.
    void Update();

    // Returns the sources that are playing, including paused, delayed and silent ones, in the order in which
    // they were started.
    std::vector<AudioSource*> Playing() const;
    bool IsHeard(const AudioSource& source) const;  // whether the source has a voice

private:
    friend class AudioSource;
    void OnEvent(const FrameEndedEvent&) override { Update(); }
    void AddPlaying(AudioSource& newSource);
    void ReopenIfLost();

    std::vector<Ref<AudioSource>> _playing;  // may also contain sources that have ended
    std::unique_ptr<AudioDevice> _device;
    // When the game next tries to open a device, by the unscaled clock. Only set while the device is lost.
    std::optional<double> _nextAttemptTime;
};

// Returns the audio output of the current game instance.
AudioOutput& Sound();

}  // namespace Orvanta
