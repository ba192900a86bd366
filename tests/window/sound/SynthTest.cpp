/*
 * Checks the sounds that the synthesiser makes from JSON descriptions. Each test passes its text
 * straight to AudioClip::FromFile, so no file is read, and measures the finished clip with the
 * functions of Tone.h. PartOf cuts out the stretch in which a note, a rest or a fade is expected,
 * so the times in the tests follow from the tempo and the lengths in the text.
 */
#include "sound/synth/Synth.h"

#include <gtest/gtest.h>

#include <numeric>

#include "sound/Tone.h"

namespace Orvanta {
namespace {

AudioClip Synthesise(const std::string& text) {
    return AudioClip::FromFile({"sounds/test", "test.sound.json", text});
}

// The times must lie within the clip, as nothing limits them here.
AudioClip PartOf(const AudioClip& clip, double from, double to) {
    AudioClip part = clip;
    const auto at = [&clip](double seconds) {
        // Rounds to whole frames before multiplying by the channels, so a cut never separates the
        // channels of a frame. At a rate of 48000, 0.1 seconds is sample 4800 in mono and 9600 in
        // stereo.
        return clip.Samples.begin() + ptrdiff_t(seconds * clip.Rate) * clip.Channels;
    };
    part.Samples.assign(at(from), at(to));
    return part;
}

TEST(Synth, PlaysThePitchThatIsWritten) {
    // Notes are tuned to A4 = 440 Hz in equal semitones: C#6 is 16 semitones higher, 440 *
    // 2^(16/12) = 1108.7, and Bb3 is 11 lower, 233.1. A number is taken as hertz.
    const struct {
        const char* layer;
        double hertz;
    } cases[] = {
        {R"("pitch": "A4")", 440},
        {R"("pitch": "C#6", "wave": "Triangle")", 1108.7},
        {R"("pitch": "Bb3", "wave": "Square")", 233.1},
        {R"("pitch": 1234, "wave": "Saw")", 1234},
    };
    for (const auto& c : cases) {
        const AudioClip clip =
            Synthesise(std::string(R"({ "layers": [ { "length": 0.5, )") + c.layer + "} ] }");
        // Leaves out the start of the note. Whole waves are counted over 0.4 seconds, so the
        // result moves in steps of 2.5 Hz, which the tolerance of 4 has to cover.
        EXPECT_NEAR(MeasureFrequency(PartOf(clip, 0.1, 0.5)), c.hertz, 4) << c.layer;
    }
}

TEST(Synth, PlaysNarrowSquaresAroundSilence) {
    const AudioClip clip =
        Synthesise(R"({ "volume": 0.5, "layers": [ { "wave": "Square", "width": 0.2, "length": 0.5 } ] })");
    // A square wave with a width of 0.2 that swings equally far up and down would average 0.6 of
    // its height away from zero. The average must be near zero instead.
    const double sum = std::accumulate(clip.Samples.begin(), clip.Samples.end(), 0.);
    EXPECT_NEAR(sum / double(clip.Frames()) / 32768, 0, 0.005);
}

TEST(Synth, GlidesAndFades) {
    const AudioClip clip = Synthesise(R"({ "volume": 0.5, "layers": [
        { "pitch": [200, 800], "length": 1, "attack": 0.1, "decay": 1.5, "release": 0.1 } ] })");
    // Accepts 1 to 1.1 seconds, the length without and with its release.
    EXPECT_NEAR(clip.Length(), 1.05, 0.05);
    EXPECT_NEAR(PeakAmplitude(clip), 0.5, 0.001);
    // Two octaves in one second make 200 * 2 = 400 Hz at the middle. An even glide in hertz would
    // be at 500 there.
    EXPECT_NEAR(MeasureFrequency(PartOf(clip, 0.4, 0.6)), 400, 15)
        << "the pitch should glide evenly through the octaves";
    // Only a fifth of the attack has passed by then, so the sound must still be far below its peak
    // of 0.5.
    EXPECT_LT(PeakAmplitude(PartOf(clip, 0, 0.02)), 0.15);
    EXPECT_LT(PeakAmplitude(PartOf(clip, 0.8, 1)), PeakAmplitude(PartOf(clip, 0.4, 0.6)) / 4);
}

TEST(Synth, PlaysNotesInTime) {
    // The first layer has four steps of a quarter second. The second layer has two, so it repeats.
    const AudioClip clip = Synthesise(R"({ "tempo": 120, "loop": true, "layers": [
        { "notes": "A4 - | . A5", "length": 0.4, "release": 0.01 },
        { "notes": ". x", "wave": "Noise", "decay": 0.05, "volume": 0.00001 } ] })");
    // Four steps of a quarter second at a rate of 48000.
    EXPECT_EQ(clip.Frames(), 48000u) << "a loop should be exactly as long as its longest layer";
    EXPECT_NEAR(MeasureFrequency(PartOf(clip, 0, 0.4)), 440, 5);
    // The rest in the third step lasts from 0.5 to 0.75 seconds. The noise of the other layer is
    // too faint to matter here or in the measured pitches.
    EXPECT_LT(PeakAmplitude(PartOf(clip, 0.55, 0.74)), 0.01);
    // The bar line takes no time, so A5 is the fourth step and starts at 0.75 seconds.
    EXPECT_NEAR(MeasureFrequency(PartOf(clip, 0.76, 1)), 880, 8);
}

TEST(Synth, RepeatsTheLastBarForAPercentSign) {
    const auto samples = [](const std::string& notes) {
        return Synthesise(R"({ "loop": true, "layers": [{ "decay": 0.1, "notes": )" + notes + " }] }")
            .Samples;
    };
    // A second percent sign repeats the same bar as the first, since the bar before it is already
    // a copy.
    EXPECT_EQ(samples(R"("A4 . | E4 A5 | % | % | C4")"), samples(R"("A4 . E4 A5 E4 A5 E4 A5 C4")"));
    // Strings in a list follow each other like bars.
    EXPECT_EQ(samples(R"(["A4 C4", "%"])"), samples(R"("A4 C4 A4 C4")"));
    // There is no bar before this one to repeat.
    EXPECT_THROW(samples(R"("% | A4")"), std::exception);
    // The sign stands for a whole bar and can't share one with notes.
    EXPECT_THROW(samples(R"("A4 | E4 % | A4")"), std::exception);
}

TEST(Synth, LoopsWithoutASeam) {
    const AudioClip clip = Synthesise(R"({ "tempo": 100, "loop": true, "room": 0.3, "layers": [
        { "notes": "A3 - C4 E4", "attack": 0.05, "decay": 2, "sustain": 0.5, "release": 0.5, "pan": 0.5 } ] })");
    // Two copies in a row put the seam in the middle, where the end of the loop meets its start.
    AudioClip twice = clip;
    twice.Samples.insert(twice.Samples.end(), clip.Samples.begin(), clip.Samples.end());
    EXPECT_EQ(clip.Channels, 2);
    // The step at the seam may be no larger than those which the sound makes anyway.
    EXPECT_LT(
        LargestStep(PartOf(twice, clip.Length() - 0.01, clip.Length() + 0.01)), LargestStep(clip) * 1.01);
    EXPECT_GT(PeakAmplitude(PartOf(clip, 0, 0.01)), 0.05)
        << "the last note should fade out over the start of the loop";
}

}  // namespace
}  // namespace Orvanta
