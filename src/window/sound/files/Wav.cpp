#include <cstring>
#include <stdexcept>

#include "sound/files/SoundFiles.h"

namespace Orvanta {

namespace {

constexpr int WholeNumbers = 1, Floats = 3, Extended = 0xFFFE;

template <class Number>
Number Take(std::string_view& from) {
    if (from.size() < sizeof(Number)) throw std::runtime_error("the file ends too early");
    Number number;
    std::memcpy(&number, from.data(), sizeof number);
    from.remove_prefix(sizeof number);
    return number;
}

int16_t ToSample(const char* bytes, int bits, bool isFloat) {
    if (isFloat) {
        float value;
        std::memcpy(&value, bytes, sizeof value);
        return int16_t(std::lround(std::clamp(value, -1.f, 1.f) * 32767));
    }
    if (bits == 8) return int16_t((uint8_t(*bytes) - 128) * 256);
    int16_t highest;
    std::memcpy(&highest, bytes + bits / 8 - sizeof highest, sizeof highest);
    return highest;
}

}  // namespace

AudioClip ReadWav(std::string_view content) {
    if (!content.starts_with("RIFF") || content.substr(0, 12).substr(8) != "WAVE")
        throw std::runtime_error("this is no WAV file");
    content.remove_prefix(12);

    AudioClip clip;
    int form = 0, bits = 0;
    while (content.size() >= 8) {
        const std::string_view name = content.substr(0, 4);
        content.remove_prefix(4);
        const size_t size = Take<uint32_t>(content);
        std::string_view part = content.substr(0, size);
        content.remove_prefix(std::min(content.size(), size + size % 2));

        if (name == "fmt ") {
            form = Take<uint16_t>(part);
            clip.Channels = Take<uint16_t>(part);
            clip.Rate = int(Take<uint32_t>(part));
            Take<uint32_t>(part);  // bytes per second
            Take<uint16_t>(part);  // bytes per frame
            bits = Take<uint16_t>(part);
            if (form == Extended && part.size() >= 10) form = uint8_t(part[8]);
            const bool known = (form == WholeNumbers && bits % 8 == 0 && bits >= 8 && bits <= 32) ||
                               (form == Floats && bits == 32);
            if (!known) throw std::runtime_error("its samples should be plain numbers of 8 to 32 bits");
            if (clip.Channels < 1 || clip.Channels > 2)
                throw std::runtime_error("it should have 1 or 2 channels");
            if (clip.Rate < 1000 || clip.Rate > 192000) throw std::runtime_error("no sound has such a rate");
        } else if (name == "data") {
            if (!bits) throw std::runtime_error("its samples come before their format");
            const size_t bytes = size_t(bits) / 8;
            const size_t frames = part.size() / bytes / size_t(clip.Channels);
            for (size_t i = 0; i < frames * size_t(clip.Channels); ++i)
                clip.Samples.push_back(ToSample(part.data() + i * bytes, bits, form == Floats));
            return clip;
        }
    }
    return clip;
}

std::string WriteWav(const AudioClip& clip) {
    std::string file;
    const auto add = [&file]<class Number>(Number number) {
        file.append(reinterpret_cast<const char*>(&number), sizeof number);
    };
    const uint32_t bytes = uint32_t(clip.Samples.size() * sizeof(int16_t));
    const uint16_t bytesPerFrame = uint16_t(clip.Channels * int(sizeof(int16_t)));
    file = "RIFF";
    add(36 + bytes);
    file += "WAVEfmt ";
    add(uint32_t(16));
    add(uint16_t(WholeNumbers));
    add(uint16_t(clip.Channels));
    add(uint32_t(clip.Rate));
    add(uint32_t(clip.Rate) * bytesPerFrame);
    add(bytesPerFrame);
    add(uint16_t(16));
    file += "data";
    add(bytes);
    file.append(reinterpret_cast<const char*>(clip.Samples.data()), bytes);
    return file;
}

}  // namespace Orvanta
