#pragma once

#include <AL/alc.h>

#include <map>
#include <span>
#include <vector>

#include "sound/AudioSource.h"

namespace Orvanta {

// An OpenAL device and its voices.
class AudioDevice {
public:
    enum class Kind { Loudspeakers, Recorder };
    static std::unique_ptr<AudioDevice> Open(Kind kind, size_t voices);  // none if the machine has none
    ~AudioDevice();

    bool Lost() const;  // unplugged
    // Lets the first of these be heard, as many as it has voices, and nothing else.
    void Play(std::span<AudioSource* const> sources);
    bool Plays(const AudioSource& source) const;
    AudioClip Record(double seconds);

private:
    struct Voice {
        unsigned Id = 0;
        Ref<AudioSource> Source;
        uint32_t Play = 0;  // of the source; 0 while the voice is free
        Vector3 Place;      // as seen by the listener
        int Fading = 0;     // frames until what was cut off is silent
    };

    AudioDevice(ALCdevice* device, ALCcontext* context, size_t voices);
    void MakeCurrent() const;
    Voice* VoiceOf(const AudioSource& source);
    Voice& FreeVoice();
    void Start(Voice& voice, AudioSource& source);
    static void Adjust(Voice& voice, const AudioSource& source);
    static void FadeOut(Voice& voice);
    static void Stop(Voice& voice);
    unsigned BufferOf(const Asset<AudioClip>& clip);

    ALCdevice* _device;
    ALCcontext* _context;
    std::vector<Voice> _voices;
    std::map<std::weak_ptr<const AudioClip>, unsigned, std::owner_less<>> _buffers;
};

}  // namespace Orvanta
