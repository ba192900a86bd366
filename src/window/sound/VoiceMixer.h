#pragma once

#include <AL/alc.h>

#include <map>
#include <span>
#include <vector>

#include "sound/AudioSource.h"

namespace Orvanta {

// Mixes the sources that are heard, with OpenAL. Each of them is played by a voice.
class VoiceMixer {
public:
    explicit VoiceMixer(size_t voiceCount);
    ~VoiceMixer();

    // Fills the span with the next samples, which are stereo and have the rate AudioClip::DefaultRate. Can be
    // called by any thread.
    void Render(std::span<int16_t> samples);
    // Called in each frame with the sources that should be heard, the most important one first. Fades out all
    // other sources. If there are more sources than voices, the last ones aren't heard.
    void Play(std::span<AudioSource* const> sources);
    bool HasVoice(const AudioSource& source) const;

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
