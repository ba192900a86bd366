#pragma once

#include <memory>
#include <vector>

#include "app/GameWindow.h"
#include "events/EventBus.h"
#include "sound/AudioSource.h"

namespace Orvanta {

class AudioDevice;

// Makes heard what a peer's sources play. It has a limited number of voices; when more plays at once, those with
// the lowest priority numbers get them, then the loudest. The others run on unheard and come in where they are as
// soon as a voice is free.
class AudioOutput final : Listener<FrameEndedEvent> {
public:
    static constexpr size_t Voices = 32;

    AudioOutput();
    ~AudioOutput();

    // On the player's loudspeakers. Without a sound device the game goes on in silence, and the log says so.
    void Open();
    bool IsOpen() const { return bool(_device); }
    // Into a clip, to test and to keep what a scene sounds like: Record returns the next seconds.
    void OpenForRecording();
    AudioClip Record(double seconds);

    // Lets it be heard as things are now. The window's frames end with it.
    void Update();

    // What plays at this moment, the oldest first.
    std::vector<AudioSource*> Playing() const;
    bool IsHeard(const AudioSource& source) const;  // has a voice

private:
    friend class AudioSource;
    void OnEvent(const FrameEndedEvent&) override { Update(); }
    void Join(AudioSource& source);

    std::vector<Ref<AudioSource>> _playing;
    std::unique_ptr<AudioDevice> _device;
};

AudioOutput& Sound();

}  // namespace Orvanta
