#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

#include <cstring>
#include <stdexcept>

#include "sound/files/SoundFiles.h"

namespace Orvanta {

namespace {

struct Reader {
    std::string_view Content;
    size_t At = 0;

    static size_t Read(void* into, size_t size, size_t count, void* self) {
        Reader& reader = *static_cast<Reader*>(self);
        const size_t bytes = std::min(size * count, reader.Content.size() - reader.At);
        std::memcpy(into, reader.Content.data() + reader.At, bytes);
        reader.At += bytes;
        return bytes / size;
    }
};

}  // namespace

AudioClip ReadOgg(std::string_view content) {
    Reader reader{content};
    OggVorbis_File file;
    if (ov_open_callbacks(&reader, &file, nullptr, 0, {Reader::Read, nullptr, nullptr, nullptr}) < 0)
        throw std::runtime_error("this is no Ogg Vorbis file");
    const std::unique_ptr<OggVorbis_File, int (*)(OggVorbis_File*)> closed(&file, ov_clear);

    AudioClip clip;
    clip.Channels = file.vi->channels;
    clip.Rate = int(file.vi->rate);
    if (clip.Channels > 2) throw std::runtime_error("it should have 1 or 2 channels");
    if (clip.Rate < 1000 || clip.Rate > 192000) throw std::runtime_error("no sound has such a rate");
    constexpr int littleEndian = 0, bytesPerSample = 2, isSigned = 1;
    for (;;) {
        int16_t piece[4096];
        int stream = 0;
        const long bytes = ov_read(&file, reinterpret_cast<char*>(piece), sizeof piece, littleEndian,
            bytesPerSample, isSigned, &stream);
        if (bytes == 0) return clip;
        if (bytes < 0) throw std::runtime_error("the file is damaged");
        // A small file can contain hours of silence, which would fill the memory.
        if (clip.Length() > AudioClip::Longest) throw std::runtime_error("a sound lasts 10 minutes at most");
        clip.Samples.insert(clip.Samples.end(), piece, piece + size_t(bytes) / sizeof *piece);
    }
}

}  // namespace Orvanta
