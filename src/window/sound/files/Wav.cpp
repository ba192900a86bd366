/*
 * Converts between WAV files held in memory and AudioClip. ReadWav checks the file header and then
 * walks the chunks: "fmt " sets the channels and rate of the clip and yields a SampleFormat, which
 * ReadSamples needs to convert the "data" chunk to 16 bits. Reading shortens a string_view from
 * the front, so the fields must be taken in the order of the file. WriteWav goes the other way and
 * writes 16-bit integers. Numbers are copied bytewise between file and memory, which relies on a
 * little-endian machine.
 */
#include <cstring>
#include <limits>
#include <stdexcept>

#include "core/Text.h"
#include "sound/files/SoundFiles.h"

namespace Orvanta {

namespace {

constexpr int PcmFormat = 1, FloatFormat = 3, ExtensibleFormat = 0xFFFE;
constexpr size_t FileHeaderSize = 12, ChunkHeaderSize = 8;

struct SampleFormat {
    bool IsFloat = false;
    size_t Bits = 0;
};

// Reads a number and removes it from `content`.
template <class Number>
Number TakeNumber(std::string_view& content) {
    // Chunks can be shorter than their fields, so the size is checked before each copy.
    if (content.size() < sizeof(Number)) throw std::runtime_error("the file ends too early");
    Number number;
    // The bytes may not be aligned for Number, so they are copied instead of being read through a
    // cast pointer.
    std::memcpy(&number, content.data(), sizeof number);
    content.remove_prefix(sizeof number);
    return number;
}

// Reads the "fmt " chunk. Returns the format of the samples, and sets the channels and the rate of the clip.
SampleFormat ReadFormat(std::string_view chunk, AudioClip& clip) {
    int format = TakeNumber<uint16_t>(chunk);
    clip.Channels = TakeNumber<uint16_t>(chunk);
    clip.Rate = int(TakeNumber<uint32_t>(chunk));
    TakeNumber<uint32_t>(chunk);  // bytes per second
    TakeNumber<uint16_t>(chunk);  // bytes per frame
    const size_t bits = TakeNumber<uint16_t>(chunk);
    // Here the first code is only a marker, and the real one follows further on. The rest of the
    // chunk stays unread.
    if (format == ExtensibleFormat) {
        TakeNumber<uint16_t>(chunk);  // size of the following fields
        TakeNumber<uint16_t>(chunk);  // bits that are used in each sample
        TakeNumber<uint32_t>(chunk);  // loudspeakers of the channels
        format = TakeNumber<uint16_t>(chunk);
    }

    // The lower limit also rules out 0 bits, by which ReadSamples would divide.
    const bool isPcm = format == PcmFormat && bits % 8 == 0 && bits >= 8 && bits <= 32;
    const bool isFloat = format == FloatFormat && bits == 32;
    if (!isPcm && !isFloat)
        throw std::runtime_error(
            "the samples have an unsupported format; expected integers of 8 to 32 bits, or floats of 32");
    // This must come before ReadSamples, which divides by the number of channels.
    RequireSupportedFormat(clip.Channels, clip.Rate);
    return {isFloat, bits};
}

// Converts a sample to 16 bits.
int16_t ToSample(const char* bytes, const SampleFormat& format) {
    if (format.IsFloat) {
        float value;
        std::memcpy(&value, bytes, sizeof value);
        // The factor is 32767 for both signs, so 1 becomes 32767 and -1 becomes -32767.
        constexpr int maxSample = std::numeric_limits<int16_t>::max();
        return int16_t(std::lround(std::clamp(value, -1.f, 1.f) * maxSample));
    }
    if (format.Bits == 8) {  // the only format without a sign: 128 is silence
        // For example, 0 becomes -32768 and 255 becomes 32512.
        constexpr int silence = 128, stepsPer8BitStep = 256;
        return int16_t((uint8_t(*bytes) - silence) * stepsPer8BitStep);
    }
    // The file is little-endian, so the two highest bytes are the last ones.
    int16_t highestBytes;
    // With 24 bits, the copy starts at byte 1 and drops the lowest byte without rounding. With 16
    // bits, it starts at byte 0.
    std::memcpy(&highestBytes, bytes + format.Bits / 8 - sizeof highestBytes, sizeof highestBytes);
    return highestBytes;
}

// Reads the "data" chunk.
void ReadSamples(std::string_view chunk, const SampleFormat& format, AudioClip& clip) {
    const size_t bytesPerSample = format.Bits / 8, channels = size_t(clip.Channels);
    // Both divisions round down, which drops an incomplete last frame: 11 bytes of 16-bit stereo
    // give 5 samples, thus 2 frames.
    const size_t frames = chunk.size() / bytesPerSample / channels;
    for (size_t i = 0; i < frames * channels; ++i)
        clip.Samples.push_back(ToSample(chunk.data() + i * bytesPerSample, format));
}

}  // namespace

void RequireSupportedFormat(int channels, int rate) {
    constexpr int minRate = 1000, maxRate = 192000;
    if (channels < 1 || channels > 2)
        throw std::runtime_error(Format("the sound has {0} channels; expected 1 or 2", channels));
    // A rate too large for int has become negative in ReadFormat, so the lower limit rejects it.
    if (rate < minRate || rate > maxRate)
        throw std::runtime_error(
            Format("the sample rate is {0} Hz; expected {1} to {2}", rate, minRate, maxRate));
}

AudioClip ReadWav(std::string_view content) {
    const bool isWav = content.size() >= FileHeaderSize && content.starts_with("RIFF") &&
                       content.substr(0, FileHeaderSize).ends_with("WAVE");
    if (!isWav) throw std::runtime_error("the file isn't WAV");
    content.remove_prefix(FileHeaderSize);

    AudioClip clip;
    SampleFormat format;  // has 0 bits until the "fmt " chunk is read
    while (content.size() >= ChunkHeaderSize) {
        const std::string_view name = content.substr(0, 4);
        content.remove_prefix(4);
        const size_t size = TakeNumber<uint32_t>(content);
        // Chunks start at even offsets: one of 5 bytes takes up 6.
        const size_t paddedSize = size + size % 2;
        // If the size exceeds what is left, substr returns just the remaining bytes, so a
        // truncated file still yields its samples.
        const std::string_view chunk = content.substr(0, size);
        content.remove_prefix(std::min(content.size(), paddedSize));

        if (name == "fmt ") format = ReadFormat(chunk, clip);
        if (name == "data") {
            if (format.Bits == 0) throw std::runtime_error("the samples come before their format");
            ReadSamples(chunk, format, clip);
            return clip;
        }
    }
    return clip;  // without samples, which AudioClip::FromFile reports
}

std::string WriteWav(const AudioClip& clip) {
    std::string file;
    // The argument's type decides how many bytes are written, hence the casts below.
    const auto add = [&file]<class Number>(Number number) {
        file.append(reinterpret_cast<const char*>(&number), sizeof number);
    };
    constexpr uint16_t bytesPerSample = sizeof(int16_t), bitsPerSample = 8 * bytesPerSample;
    constexpr uint32_t formatChunkSize = 16;
    // Counts what follows the size field: 4 bytes for "WAVE", 8 + 16 for the "fmt " chunk and 8
    // for the header of "data".
    constexpr uint32_t riffSizeWithoutSamples = 36;
    const uint32_t bytesOfSamples = uint32_t(clip.Samples.size() * bytesPerSample);
    const uint16_t bytesPerFrame = uint16_t(clip.Channels * bytesPerSample);
    file = "RIFF";
    add(riffSizeWithoutSamples + bytesOfSamples);
    file += "WAVEfmt ";
    add(formatChunkSize);
    add(uint16_t(PcmFormat));
    add(uint16_t(clip.Channels));
    add(uint32_t(clip.Rate));
    add(uint32_t(clip.Rate) * bytesPerFrame);  // bytes per second
    add(bytesPerFrame);
    add(bitsPerSample);
    file += "data";
    add(bytesOfSamples);
    file.append(reinterpret_cast<const char*>(clip.Samples.data()), bytesOfSamples);
    return file;
}

}  // namespace Orvanta
