/*
 * Checks how sounds become clips, from the bytes of a file to the finished assets of the game. The
 * first tests use small files made on the spot: they load them by key, read several WAV formats
 * and compare the messages for invalid content. The last test loads the real sounds of the game
 * and measures them, so a bad recording or a missing file fails here and not while playing.
 */
#include "sound/AudioClip.h"

#include <gtest/gtest.h>

#include "assets/Assets.h"
#include "core/Files.h"
#include "core/GameInstance.h"
#include "core/Text.h"
#include "sound/Tone.h"
#include "sound/files/SoundFiles.h"
#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

// Returns the message of the failure, or "none" if the file loads. A case that unexpectedly
// succeeds then fails with a readable comparison.
std::string ErrorOf(const AssetFile& file) {
    try {
        AudioClip::FromFile(file);
    } catch (const std::exception& error) {
        return error.what();
    }
    return "none";
}

TEST(AudioClip, IsLoadedFromOggAndWavWithoutItsExtension) {
    const std::string content = FreshFolder(), ogg = ReadFile(TEST_FILES "/window/sound/files/tone.ogg");
    ReplaceFile(content + "/sounds/bell.ogg", ogg);
    ReplaceFile(content + "/sounds/horn.wav", WriteWav(*Tone(0.5)));
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    Assets().AddFolder(content);

    const Asset<AudioClip> bell = Assets().Load<AudioClip>("sounds/bell"),
                           horn = Assets().Load<AudioClip>("sounds/horn");
    EXPECT_EQ(bell->Name, "bell");
    EXPECT_DOUBLE_EQ(bell->Length(), 0.25);
    // Ogg Vorbis is lossy, so frequency and amplitude are only compared roughly. The WAV file
    // below has to return exactly the samples that were written.
    EXPECT_NEAR(MeasureFrequency(*bell), 500, 10);
    EXPECT_NEAR(PeakAmplitude(*bell), 0.5, 0.1);
    EXPECT_DOUBLE_EQ(horn->Length(), 0.5);
    EXPECT_EQ(horn->Samples, Tone(0.5)->Samples);
}

TEST(AudioClip, CanBeReadFromCommonWavFormats) {
    constexpr int pcm = 1, floats = 3;
    // Positions in the header of a simple WAV file, counted in bytes from its start.
    constexpr size_t formatSizeOffset = 16, formatOffset = 20, channelsOffset = 22, bitsOffset = 34;
    // Builds a file by patching a valid one. Only the low byte of each number is written, which is
    // enough for the small values here.
    const auto wav = [](int format, int channels, int bits, const std::string& samples) {
        std::string file = WriteWav({.Samples = {0}});
        file[formatOffset] = char(format);
        file[channelsOffset] = char(channels);
        file[bitsOffset] = char(bits);
        // The 6 bytes are 4 for the size and 2 for the one 16-bit sample. The next line appends
        // both anew, with the lowest byte of the size first, so the samples must stay below 256
        // bytes.
        file.resize(file.size() - 6);  // without the size of the samples and the only sample
        file += std::string{char(samples.size()), 0, 0, 0} + samples;
        return file;
    };
    // Turns a simple header into the extensible one, in which the real format code moves to the
    // start of a longer identifier.
    const auto withExtensibleHeader = [](std::string file) {
        const std::string format = file.substr(formatOffset, 2);
        // The format block grows from 16 to 40 bytes, which are the 8 + 2 + 14 = 24 bytes inserted
        // below. The old code has to be saved before it is overwritten.
        file[formatSizeOffset] = 40;
        file.replace(formatOffset, 2, "\xFE\xFF");
        file.insert(bitsOffset + 2, std::string(8, '\0') + format + std::string(14, '\0'));
        return file;
    };
    using namespace std::string_literals;
    // The suffix s keeps the zero bytes in the literals, at which a plain C string would end.
    // 8-bit samples are unsigned with their middle at 0x80, so 0xFF becomes (255 - 128) * 256 =
    // 32512. Of 24 bits, the lowest byte comes first and is dropped: 99 34 12 becomes 0x1234.
    const struct {
        const char* name;
        std::string file;
        // Everything is converted to 16 bits. The floats are 0.5, which becomes 16384, and -2,
        // which is beyond the range and is cut to -32767. Left and right samples alternate.
        std::vector<int16_t> samples;
    } cases[] = {
        {"8 bits", wav(pcm, 1, 8, "\x00\x80\xFF"s), {-32768, 0, 32512}},
        {"16 bits, left and right", wav(pcm, 2, 16, "\x01\x00\xFF\xFF"s), {1, -1}},
        {"24 bits", wav(pcm, 1, 24, "\x99\x34\x12\x99\xFF\xFF"s), {0x1234, -1}},
        {"floats", wav(floats, 1, 32, "\x00\x00\x00\x3F\x00\x00\x00\xC0"s), {16384, -32767}},
        {"floats after an extensible header", withExtensibleHeader(wav(floats, 1, 32, "\x00\x00\x00\x3F"s)),
            {16384}},
    };
    for (const auto& c : cases) EXPECT_EQ(ReadWav(c.file).Samples, c.samples) << c.name;
}

TEST(AudioClip, ReportsWhyAFileIsInvalid) {
    const std::string wav = WriteWav(*Tone(0.01)), ogg = ReadFile(TEST_FILES "/window/sound/files/tone.ogg");
    std::string surround = wav;
    surround[22] = 6;  // the number of channels
    const struct {
        const char* path;
        std::string content, error;
    } cases[] = {
        {"x.wav", "", "the file isn't WAV"},
        {"x.wav", wav.substr(0, 30), "the file ends too early"},
        {"x.wav", wav.substr(0, 44), "the file contains no sound"},
        {"x.wav", surround, "the sound has 6 channels; expected 1 or 2"},
        {"x.ogg", wav, "the file isn't Ogg Vorbis"},
        {"x.ogg", ogg.substr(0, 2000), "the file isn't Ogg Vorbis"},
        {"x.sound.json", R"({ "layers": [] })", "the file contains no sound"},
        {"x.sound.json", R"({ "loop": true, "layers": [ { "length": 1 } ] })", "the file contains no sound"},
        {"x.sound.json", "{ \"layers\": [\n{ \"pitch\": \"H4\" } ] }",
            "x.sound.json:2: 'H4' is no note; expected one like C4, F#5 or Bb3"},
        {"x.sound.json", R"({ "layers": [ { "notes": ". - C4" } ] })",
            "x.sound.json:1: '-' makes the previous note longer, but there is none"},
        {"x.sound.json", R"({ "tempo": 0, "layers": [ { "notes": "C4" } ] })",
            "'tempo' and 'step' must be above 0"},
        {"x.sound.json", R"({ "layers": [ { "length": 700 } ] })", "the sound is longer than 10 minutes"},
        // A layer's notes repeat until the longest layer has ended.
        {"x.sound.json",
            R"({ "layers": [ { "step": 500, "length": 1, "notes": "x" }, { "step": 1e-20, "notes": "x" } ] })",
            "the lengths of all notes add up to more than an hour"},
        {"x.sound.json", R"({ "layers": [ { "at": -1 } ] })", "'at' is below 0 in a layer"},
    };
    for (const auto& c : cases) EXPECT_EQ(ErrorOf({"x", c.path, c.content}), c.error);
}

// Returns the keys of the clips in the table of sounds. Reads the file itself, because this layer can't use
// the game's tables.
std::vector<std::string> ClipsInTable() {
    // Empty pieces are dropped, so the line break at the end of the file doesn't add a row without
    // a key.
    const std::vector<std::string> lines =
        Split(ReadFile(CONTENT_FOLDER "/tables/Sounds.tsv"), "\r\n", EmptyPieces::Drop);
    const std::vector<std::string> names = Split(lines.at(0), "\t");
    // Finds the column by its title, so the columns can change places.
    const size_t key = size_t(std::find(names.begin(), names.end(), "key") - names.begin());
    std::vector<std::string> clips;
    for (size_t row = 1; row < lines.size(); ++row) clips.push_back(Split(lines[row], "\t").at(key));
    return clips;
}

// Finds clips that are missing, distorted or too long, or that click at their start or end.
TEST(AudioClip, ExistsWithoutFaultsForEachSoundOfTheGame) {
    // No folder is added here, so the keys are those of the game's own content.
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    const std::vector<std::string> keys = Assets().Keys<AudioClip>(), named = ClipsInTable();
    EXPECT_FALSE(named.empty());
    // The checks go both ways: each clip in the table needs a file, and each file is measured
    // below, even if the table doesn't name it.
    for (const std::string& key : named)
        EXPECT_TRUE(std::find(keys.begin(), keys.end(), key) != keys.end()) << key << " has no file";
    for (const std::string& key : keys) {
        const Asset<AudioClip> clip = Assets().Load<AudioClip>(key);
        // Full amplitude is 1. A peak close to it suggests a recording that was cut off, and one
        // below 0.1 would hardly be heard.
        EXPECT_LT(PeakAmplitude(*clip), 0.95) << key;
        EXPECT_GT(PeakAmplitude(*clip), 0.1) << key;
        // The remaining limits are for short effects. Clips in other folders may be long or have
        // two channels.
        if (!key.starts_with("sounds/")) continue;
        // A sound that starts or stops far from zero makes a click. Of at most 32768, the start
        // may reach about 3 percent, the end only 0.3. An empty clip can't get here, because
        // loading it fails.
        EXPECT_LT(std::abs(clip->Samples.front()), 1000) << key;
        EXPECT_LT(std::abs(clip->Samples.back()), 100) << key;
        EXPECT_LT(clip->Length(), 3) << key;
        EXPECT_EQ(clip->Channels, 1) << key << ": only one channel has a place in the world";
    }
}

}  // namespace
}  // namespace Orvanta
