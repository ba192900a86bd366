/*
 * Checks what the game would play by recording it or by letting SDL write it to a file. The
 * SoundOutput tests run frames of a sixtieth of a second and collect the samples of each frame,
 * which Tone.h then measures for pitch, peaks and clicks. The SoundDevice tests open a device
 * through SDL instead. Two flags make the replaced SDL functions below report a missing device or
 * respond late, so a test must set them before it opens the sound output.
 */
#include "sound/AudioOutput.h"

#include <SDL2/SDL.h>
#include <dlfcn.h>
#include <gtest/gtest.h>

#include <atomic>
#include <chrono>
#include <functional>
#include <thread>

#include "core/Clock.h"
#include "core/Files.h"
#include "core/GameInstance.h"
#include "core/Log.h"
#include "loop/Frame.h"
#include "objects/GameObject.h"
#include "sound/AudioListener.h"
#include "sound/Tone.h"
#include "support/FreshFolder.h"

namespace Orvanta {

static std::atomic<bool> isUnplugged = false;      // true while the process should find no sound device
static std::atomic<bool> isServerHanging = false;  // true while the sound server should respond late

// These functions replace those of SDL, and call them.
extern "C" int SDL_GetNumAudioDevices(int isCapture) {
    // RTLD_NEXT finds the next function of this name after this one, which is SDL's own. A plain
    // call by name would end up here again and never return. The lookup happens once, at the first
    // call.
    static const auto count = reinterpret_cast<int (*)(int)>(dlsym(RTLD_NEXT, "SDL_GetNumAudioDevices"));
    // Twice as long as the 15 seconds that DoesntKeepTheGameFromQuitting allows, so quitting can't
    // pass that test by waiting for the answer.
    if (isServerHanging) std::this_thread::sleep_for(std::chrono::seconds(30));
    return isUnplugged ? 0 : count(isCapture);
}
extern "C" SDL_AudioStatus SDL_GetAudioDeviceStatus(SDL_AudioDeviceID device) {
    static const auto status = reinterpret_cast<SDL_AudioStatus (*)(SDL_AudioDeviceID)>(
        dlsym(RTLD_NEXT, "SDL_GetAudioDeviceStatus"));
    // A device that was already open seems to have stopped, which is how a loss looks to the
    // caller.
    return isUnplugged ? SDL_AUDIO_STOPPED : status(device);
}

namespace {

// Records the game's sound output instead of playing it.
class SoundOutput : public testing::Test {
protected:
    // Must stay above the scope, which refers to it: members are built in this order and destroyed
    // in the reverse order.
    GameInstance instance;
    GameInstance::Scope scope{instance};

    SoundOutput() {
        Time().Drive({});
        Sound().OpenForRecording();
    }

    // A lower priority number is more important: the music in PlaysTheMostImportantSources has 0
    // and displaces sources with 128. Tests can still change the returned source before its first
    // frame, because nothing is recorded until RunAndRecord.
    static AudioSource& Play(Asset<AudioClip> clip, Vector3 at = {}, int priority = 128) {
        GameObject& object = GameObject::Create("radio");
        object.SetPosition(at);
        AudioSource& source = object.Add<AudioSource>();
        source.Clip = std::move(clip);
        source.Priority = priority;
        source.Play();
        return source;
    }

    // Runs the game for this time and returns the recorded sound.
    static AudioClip RunAndRecord(double seconds) {
        AudioClip heard;
        heard.Channels = 2;
        // Rounding keeps a product just below a whole number from losing a frame. Half a second
        // gives 30 frames.
        for (int frame = 0; frame < int(std::lround(seconds * 60)); ++frame) {
            RunFrame(1.0 / 60);
            Sound().Update();
            // Records exactly one frame's time after each update, so the recording stays in step
            // with the clock and contains what changed in this frame.
            const AudioClip next = Sound().Record(1.0 / 60);
            heard.Samples.insert(heard.Samples.end(), next.Samples.begin(), next.Samples.end());
        }
        return heard;
    }
};

TEST_F(SoundOutput, PlaysPitchAndVolume) {
    // The clip must outlast all three recordings: 0.5 seconds at normal pitch and 0.6 seconds at
    // 1.5 use up 1.4 of its 2 seconds.
    AudioSource& source = Play(Tone(2, 480));
    const AudioClip normal = RunAndRecord(0.5);
    source.Pitch = 1.5f;
    source.Volume = 0.5f;
    // This recording is dropped, so that the change of pitch and volume isn't measured along with
    // the new sound.
    RunAndRecord(0.1);
    const AudioClip faster = RunAndRecord(0.5);
    EXPECT_NEAR(MeasureFrequency(normal), 480, 5);
    // 480 Hz played 1.5 times as fast is 720 Hz.
    EXPECT_NEAR(MeasureFrequency(faster), 720, 5);
    EXPECT_NEAR(PeakAmplitude(faster), PeakAmplitude(normal) / 2, 0.01);
    EXPECT_FLOAT_EQ(PeakAmplitude(normal, 0), PeakAmplitude(normal, 1))
        << "both channels should be equally loud";
}

TEST_F(SoundOutput, IsLouderOnTheSideOfTheSource) {
    GameObject& camera = GameObject::Create("camera");
    camera.SetPosition({100, 0, -10});
    camera.Add<AudioListener>();
    // The source is 8 units to the right of the listener. Channel 0 is the left one and channel 1
    // the right one.
    AudioSource& source = Play(Tone(5), {108, 0});
    source.Spatial = true;
    // The source stays closer than this, so distance doesn't weaken it and only the direction
    // makes the channels differ.
    source.MinDistance = 30;
    const AudioClip right = RunAndRecord(0.5);
    EXPECT_GT(PeakAmplitude(right, 1), PeakAmplitude(right, 0) * 1.5f);
    source.Object().SetPosition({92, 0});
    RunAndRecord(0.1);
    const AudioClip left = RunAndRecord(0.5);
    EXPECT_GT(PeakAmplitude(left, 0), PeakAmplitude(left, 1) * 1.5f);
    // Half a turn about the vertical axis swaps the sides: the source at 92 was on the left and is
    // now on the right.
    camera.SetRotation(Quaternion::FromEuler({0, 180, 0}));
    RunAndRecord(0.1);
    const AudioClip behind = RunAndRecord(0.5);
    EXPECT_GT(PeakAmplitude(behind, 1), PeakAmplitude(behind, 0) * 1.5f);
}

TEST_F(SoundOutput, PlaysTheMostImportantSources) {
    std::vector<AudioSource*> sources;
    // Three more sources than there are voices, all equally loud and important at first, so that
    // some must go unheard.
    for (size_t i = 0; i < AudioOutput::Voices + 3; ++i) sources.push_back(&Play(Tone(1)));
    sources[5]->Volume = 0.3f;
    AudioSource& music = Play(Tone(9), {}, 0);
    RunAndRecord(0.1);
    EXPECT_TRUE(Sound().IsHeard(music)) << "music should be heard although it started last";
    EXPECT_FALSE(Sound().IsHeard(*sources[5])) << "the quietest source should lose its voice";
    const auto heard = [](const AudioSource* each) { return Sound().IsHeard(*each); };
    // The music takes one voice, and the remaining ones all go to these sources.
    EXPECT_EQ(size_t(std::count_if(sources.begin(), sources.end(), heard)), AudioOutput::Voices - 1);

    // Leaves ten sources and the music, so the quiet one gets a voice again.
    for (size_t i = 10; i < sources.size(); ++i) sources[i]->Stop();
    RunAndRecord(0.1);
    EXPECT_TRUE(Sound().IsHeard(*sources[5]));
    // 0.1 seconds without a voice and 0.1 seconds with one.
    EXPECT_NEAR(sources[5]->Position(), 0.2, 0.02) << "a silent source should keep advancing";
    // After 1.2 seconds in all, the clips of one second are over, while the music lasts for 9.
    RunAndRecord(1);
    EXPECT_EQ(Sound().Playing(), std::vector<AudioSource*>{&music});
}

TEST_F(SoundOutput, PlaysAClipFromItsFirstSampleToItsLast) {
    AudioClip click;  // silent except for the first and the last sample
    click.Samples.resize(4800);
    click.Samples.front() = click.Samples.back() = 30000;
    AudioSource& source = Play(std::make_shared<const AudioClip>(click));
    source.Volume = 0;  // as when a sound starts silent and becomes loud in the next frame
    // This frame isn't kept, yet both clicks are expected in the next recording. The first sample
    // must therefore not be used up while the volume is 0.
    RunAndRecord(1.0 / 60);
    source.Volume = 1;
    const AudioClip heard = RunAndRecord(0.5);
    int clicks = 0;
    // Steps over pairs of samples to look at the left channel only; otherwise each click would
    // count twice.
    for (size_t i = 0; i < heard.Samples.size(); i += 2) clicks += heard.Samples[i] > 10000;
    EXPECT_EQ(clicks, 2);
}

TEST_F(SoundOutput, DoesntClickWhenASoundStopsOrResumes) {
    // The wave is at its peak after 0.2 seconds, when it is cut off.
    const Asset<AudioClip> tone = Tone(5, 481.25f);
    // 481.25 Hz makes 96.25 waves in 0.2 seconds, and a quarter wave past zero is the peak. An
    // abrupt end would be a jump from there to zero, far larger than any step within the tone.
    AudioSource& source = Play(tone);
    RunAndRecord(0.2);
    source.Pause();
    EXPECT_LT(LargestStep(RunAndRecord(0.2)), LargestStep(*tone) * 2);
    source.Resume();
    EXPECT_LT(LargestStep(RunAndRecord(0.2)), LargestStep(*tone) * 2);
    source.Stop();
    EXPECT_LT(LargestStep(RunAndRecord(0.2)), LargestStep(*tone) * 2);
    // Starts the tone from its beginning, so that it is at its peak again when its object is
    // destroyed.
    source.Play();
    RunAndRecord(0.2);
    // The source is gone after this line, so the output must fade the sound out without it. Don't
    // use the reference below.
    source.Object().DestroyNow();
    EXPECT_LT(LargestStep(RunAndRecord(0.2)), LargestStep(*tone) * 2);
    // The fade must be over after the previous recording, with nothing left of the sound.
    EXPECT_LT(PeakAmplitude(RunAndRecord(0.2)), 0.0001f);
}

// Runs the game until the condition is met, but at most for some seconds. Returns whether it is met.
template <class Condition>
bool RunUntil(Condition condition) {
    // 600 frames of 16 milliseconds limit the wait to about 10 seconds.
    for (int frame = 0; frame < 600 && !condition(); ++frame) {
        // Really waits, because a sound device works in real time, unlike the driven clock of the
        // tests above.
        std::this_thread::sleep_for(std::chrono::milliseconds(16));
        Post(FrameEndedEvent{0.016});
    }
    // Asks once more, since the last frame may have met the condition. A condition that counts its
    // calls is thus called again after it was met.
    return condition();
}

TEST(SoundDevice, IsOpenedWheneverThereIsOne) {
    const std::string file = FreshFolder() + "/heard.raw";
    // SDL reads these variables when it starts its sound, so they must be set before Open.
    setenv("SDL_AUDIODRIVER", "disk", true);  // a device that writes what it plays to this file
    setenv("SDL_DISKAUDIOFILE", file.c_str(), true);
    std::string log;
    const LogRedirection capture([&log](LogLevel, std::string_view text) { log += text; });
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    AudioSource& source = GameObject::Create("radio").Add<AudioSource>();
    source.Clip = Tone(1);
    source.Play();
    const auto isHeard = [&source] { return Sound().IsHeard(source); };
    const auto hasPlayedSound = [&file] {
        // Silence is written as zero bytes, so any other byte comes from the tone.
        return ReadFile(file).find_first_not_of('\0') != std::string::npos;
    };

    isUnplugged = true;
    Sound().Open();
    EXPECT_TRUE(RunUntil([&] { return !log.empty(); }));
    // Compares the whole log, so a message repeated at each attempt would fail here.
    EXPECT_EQ(log, "There is no sound device; the game is silent until one appears");
    // The first round begins without a device from the start, the second with the device that the
    // first round took away.
    for (const char* time : {"after the start", "after a loss"}) {
        EXPECT_FALSE(isHeard()) << time;
        isUnplugged = false;
        EXPECT_TRUE(RunUntil(isHeard)) << time;
        EXPECT_TRUE(RunUntil(hasPlayedSound)) << time;
        isUnplugged = true;
        EXPECT_TRUE(RunUntil(std::not_fn(isHeard))) << time;
    }
}

TEST(SoundDevice, DoesntKeepTheGameFromQuitting) {
    // Runs the test program anew for the child process instead of only forking it, so threads of
    // earlier tests can't disturb it.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const auto quitDuringAttempt = [] {
        setenv("SDL_AUDIODRIVER", "dummy", true);  // exists on all machines
        isServerHanging = true;
        const auto start = std::chrono::steady_clock::now();
        {
            // Lives in a block of its own, so that the time measured below includes its
            // destruction, which is where quitting could hang.
            GameInstance instance;
            const GameInstance::Scope scope(instance);
            Sound().Open();
            // Lets ten frames pass, about 0.16 seconds, so that the game quits while it is
            // running.
            RunUntil([frames = 0]() mutable { return ++frames > 10; });
        }
        // The exit code carries the result, since the parent process sees nothing else of this
        // one. 15 seconds is half of what the hanging call takes.
        std::exit(std::chrono::steady_clock::now() - start < std::chrono::seconds(15) ? 0 : 1);
    };
    EXPECT_EXIT(quitDuringAttempt(), testing::ExitedWithCode(0), "");
}

}  // namespace
}  // namespace Orvanta
