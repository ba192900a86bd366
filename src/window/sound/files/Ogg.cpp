#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

#include <cstring>
#include <stdexcept>

#include "sound/files/SoundFiles.h"

namespace Orvanta {

namespace {

// Lets libvorbisfile read from memory.
struct Reader {
    std::string_view Content;
    size_t Position = 0;

    // Works like std::fread: reads up to `count` elements of `size` bytes, and returns how many it has read.
    static size_t Read(void* target, size_t size, size_t count, void* self) {
        Reader& reader = *static_cast<Reader*>(self);
        const size_t bytes = std::min(size * count, reader.Content.size() - reader.Position);
        std::memcpy(target, reader.Content.data() + reader.Position, bytes);
        reader.Position += bytes;
        return bytes / size;
    }
};

}  // namespace

AudioClip ReadOgg(std::string_view content) {
    Reader reader{content};
    const ov_callbacks callbacks{
        .read_func = Reader::Read, .seek_func = nullptr, .close_func = nullptr, .tell_func = nullptr};
    const char* const noInitialBytes = nullptr;
    constexpr long initialByteCount = 0;
    OggVorbis_File file;
    if (ov_open_callbacks(&reader, &file, noInitialBytes, initialByteCount, callbacks) < 0)
        throw std::runtime_error("the file isn't Ogg Vorbis");
    const std::unique_ptr<OggVorbis_File, int (*)(OggVorbis_File*)> fileCloser(&file, ov_clear);

    AudioClip clip;
    clip.Channels = file.vi->channels;
    clip.Rate = int(file.vi->rate);
    RequireSupportedFormat(clip.Channels, clip.Rate);
    constexpr int littleEndian = 0, bytesPerSample = 2, isSigned = 1;
    for (;;) {
        int16_t samples[4096];
        int streamIndex = 0;  // set by ov_read
        const long bytes = ov_read(&file, reinterpret_cast<char*>(samples), sizeof samples, littleEndian,
            bytesPerSample, isSigned, &streamIndex);
        if (bytes == 0) return clip;
        if (bytes < 0) throw std::runtime_error("the file is damaged");
        // A small file can contain hours of silence, which would fill the memory.
        if (clip.Length() > AudioClip::MaxSeconds)
            throw std::runtime_error("the sound is longer than 10 minutes");
        clip.Samples.insert(clip.Samples.end(), samples, samples + size_t(bytes) / sizeof *samples);
    }
}

}  // namespace Orvanta
