#pragma once

#include <AL/alc.h>

#include <map>
#include <span>
#include <vector>

#include "sound/AudioSource.h"

namespace Orvanta {

// An OpenAL device and its voices, each of which plays one source.
class AudioDevice {
public:
    enum class Kind {
        Loudspeakers,
        Loopback,  // can't be heard; Record returns its output
    };
    // Returns null if the device can't be opened.
    static std::unique_ptr<AudioDevice> Open(Kind kind, size_t voiceCount);
    ~AudioDevice();

    bool IsDisconnected() const;
    // Called in each frame with the sources that should be heard, the most important one first. Fades out all
    // other sources. If there are more sources than voices, the last ones aren't heard.
    void Play(std::span<AudioSource* const> sources);
    bool HasVoice(const AudioSource& source) const;
    AudioClip Record(double seconds);  // returns the next seconds of sound; only for Loopback

private:
    struct Voice {
        unsigned Id = 0;
        Ref<AudioSource> Source;
        uint32_t PlayNumber = 0;    // the source's _playNumber at the start; 0 while the voice is free
        Vector3 Position;           // of the source relative to the listener, in the last frame
        int FramesUntilSilent = 0;  // 0 while the voice isn't fading out

        bool IsFree() const { return PlayNumber == 0; }
        bool IsFadingOut() const { return FramesUntilSilent > 0; }
    };

    AudioDevice(ALCdevice* device, ALCcontext* context, size_t voiceCount);
    void MakeCurrent() const;
    Voice* VoiceOf(const AudioSource& source);  // null if the source has no voice
    Voice& TakeLeastImportantVoice();
    void Start(Voice& voice, AudioSource& source);
    static bool MustContinue(const Voice& voice, std::span<AudioSource* const> sources);
    // Passes the source's current volume, pitch and position to OpenAL.
    static void ApplySettings(Voice& voice, const AudioSource& source);
    static void BeginFadeOut(Voice& voice);
    static void ContinueFadeOut(Voice& voice);
    static void Stop(Voice& voice);
    unsigned BufferOf(const Asset<AudioClip>& clip);
    void DeleteUnusedBuffers();

    ALCdevice* _device;
    ALCcontext* _context;
    std::vector<Voice> _voices;
    std::map<std::weak_ptr<const AudioClip>, unsigned, std::owner_less<>> _buffers;  // OpenAL's ids, by clip
};

}  // namespace Orvanta
