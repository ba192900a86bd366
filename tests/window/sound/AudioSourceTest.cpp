/*
 * Checks the state of sound sources without opening any output: how far they have played, which
 * ones count as playing and how loud they should be. Run drives the clock frame by frame and
 * updates the sound after each frame, while loudness can be read at once, without running a frame.
 * The clips last one second, so the expected positions follow from the time that has passed.
 */
#include "sound/AudioSource.h"

#include <gtest/gtest.h>

#include "core/Clock.h"
#include "core/GameInstance.h"
#include "loop/Frame.h"
#include "objects/GameObject.h"
#include "sound/AudioListener.h"
#include "sound/AudioMixer.h"
#include "sound/AudioOutput.h"
#include "sound/Tone.h"

namespace Orvanta {
namespace {

class AudioSources : public testing::Test {
protected:
    GameInstance instance;
    GameInstance::Scope scope{instance};

    AudioSources() { Time().Drive({}); }

    // The source doesn't play yet, so that a test can set it up first. Only its distance along the
    // x axis can be chosen.
    static AudioSource& CreateSource(float x = 0) {
        GameObject& object = GameObject::Create("radio");
        object.SetPosition({x, 0});
        AudioSource& source = object.Add<AudioSource>();
        source.Clip = Tone(1);
        return source;
    }

    // Updates the sound after each frame, in the same order as the recording tests, so that
    // sources see the clock after it has moved.
    static void Run(double seconds) {
        for (int frame = 0; frame < int(std::lround(seconds * 60)); ++frame) {
            RunFrame(1.0 / 60);
            Sound().Update();
        }
    }
};

TEST_F(AudioSources, AdvanceWithTheClockWithoutASoundDevice) {
    AudioSource &once = CreateSource(), &loop = CreateSource(), &fast = CreateSource(),
                &late = CreateSource();
    loop.Loop = true;
    fast.Pitch = 2;
    Time().Scale = 0;  // sounds play at normal speed, whatever the time scale is
    once.Play();
    loop.Play();
    fast.Play();
    late.PlayDelayed(0.5);
    // Sources are listed in the order in which they were started, and a delayed one is listed even
    // before it can be heard.
    EXPECT_EQ(Sound().Playing(), (std::vector<AudioSource*>{&once, &loop, &fast, &late}));

    Run(0.75);
    EXPECT_NEAR(once.Position(), 0.75, 0.02);
    // It began after 0.5 of the 0.75 seconds.
    EXPECT_NEAR(late.Position(), 0.25, 0.02);
    // At double pitch, the fast source needs only half a second for its clip and is already over.
    EXPECT_EQ(Sound().Playing(), (std::vector<AudioSource*>{&once, &loop, &late}));
    Run(1);
    // 1.75 seconds have passed: one whole repetition and 0.75 seconds of the next. The first
    // source ended after 1 second and the delayed one after 1.5.
    EXPECT_NEAR(loop.Position(), 0.75, 0.02);
    EXPECT_EQ(Sound().Playing(), std::vector<AudioSource*>{&loop});
    // Turned off in the middle of a repetition, which has 0.25 seconds left. The following half
    // second passes its end.
    loop.Loop = false;
    Run(0.5);
    EXPECT_TRUE(Sound().Playing().empty()) << "the sound should end after the current repetition";
}

TEST_F(AudioSources, PauseAndStop) {
    AudioSource& source = CreateSource();
    source.Play();
    Run(0.5);
    source.Pause();
    // Longer than the clip, so a source that kept advancing during the pause would have ended.
    Run(5);
    // A paused source still counts as playing; IsPaused tells the difference.
    EXPECT_TRUE(source.IsPlaying() && source.IsPaused());
    source.Resume();
    Run(0.25);
    EXPECT_NEAR(source.Position(), 0.75, 0.02);
    // Playing a source that already plays starts it again from the beginning.
    source.Play();
    EXPECT_EQ(source.Position(), 0);

    source.Object().SetActive(false);
    EXPECT_FALSE(source.IsPlaying());
    source.Play();
    EXPECT_FALSE(source.IsPlaying()) << "an inactive source shouldn't play";

    AudioSource& doomed = CreateSource();
    doomed.Play();
    // The source must leave the list when it is destroyed, or the list would keep a pointer to a
    // dead object.
    doomed.Object().DestroyNow();
    EXPECT_TRUE(Sound().Playing().empty());
}

TEST_F(AudioSources, LoudnessDependsOnVolumeGroupAndDistance) {
    // The group halves the volume of 0.8 set below, so 0.4 is the most that a case can reach.
    // Linear rolloff falls from full at 30 to nothing at 90 and leaves half at 60, thus 0.2.
    // Inverse distance gives 30/60 at 60, also 0.2, and stops falling at 90, where 30/90 leaves a
    // third.
    const auto group = std::make_shared<AudioMixerGroup>(AudioMixerGroup{"SFX", 0.5f});
    const struct {
        const char* name;
        float x;
        AudioRolloff rolloff;
        bool spatial, mute;
        float loudness;
    } cases[] = {
        {"near", 30, AudioRolloff::Linear, true, false, 0.4f},
        {"halfway", 60, AudioRolloff::Linear, true, false, 0.2f},
        {"too far", 90, AudioRolloff::Linear, true, false, 0},
        {"far, but not in the world", 90, AudioRolloff::Linear, false, false, 0.4f},
        {"muted", 0, AudioRolloff::Linear, true, true, 0},
        {"twice as far", 60, AudioRolloff::InverseDistance, true, false, 0.2f},
        {"as quiet as it gets", 900, AudioRolloff::InverseDistance, true, false, 0.4f / 3},
    };
    // Without a listener, distance would have no effect and the cases that depend on it would
    // fail.
    GameObject::Create("camera").Add<AudioListener>();
    for (const auto& c : cases) {
        AudioSource& source = CreateSource(c.x);
        source.Output = group;
        source.Volume = 0.8f;
        source.MinDistance = 30;
        source.MaxDistance = 90;
        source.Rolloff = c.rolloff;
        source.Spatial = c.spatial;
        source.Mute = c.mute;
        EXPECT_FLOAT_EQ(source.Loudness(), c.loudness) << c.name;
    }
}

TEST_F(AudioSources, UseTheVolumesOfMixerGroups) {
    const AudioMixer mixer = AudioMixer::FromFile({"m", "m.mixer.json", R"({ "Music": 0.6, "SFX": 1 })"});
    ASSERT_TRUE(mixer.FindGroup("Music"));
    // An unknown group is null rather than an error, so callers have to check.
    EXPECT_FALSE(mixer.FindGroup("UI"));
    AudioSource& source = CreateSource();
    source.Output = mixer.FindGroup("Music");
    EXPECT_FLOAT_EQ(source.Loudness(), 0.6f);
    // The source shares the group instead of copying its volume, so a later change reaches sources
    // that were set up before.
    mixer.FindGroup("Music")->Volume = 0.3f;
    EXPECT_FLOAT_EQ(source.Loudness(), 0.3f);
    EXPECT_THROW(AudioMixer::FromFile({"m", "m.mixer.json", R"({ "Music": "loud" })"}), std::runtime_error);
}

TEST_F(AudioSources, AreHeardByTheListenerThatWasEnabledLast) {
    AudioSource& source = CreateSource(600);
    source.Spatial = true;
    EXPECT_EQ(source.Loudness(), 1) << "without a listener, distance shouldn't matter";
    AudioListener& loadingScreen = GameObject::Create("loading screen").Add<AudioListener>();
    // The listener is 600 units away, beyond the default range of a source.
    EXPECT_EQ(source.Loudness(), 0);
    GameObject& camera = GameObject::Create("camera");
    camera.SetPosition({600, 0, -10});
    camera.Add<AudioListener>();
    // Now only the 10 units between the camera and the source count, because the newer listener
    // replaces the older one.
    EXPECT_GT(source.Loudness(), 0.9f);
    camera.Destroy();
    // Unlike DestroyNow, Destroy is given some frames to take effect. Then the listener of the
    // loading screen, which was never disabled, takes over again.
    Run(0.1);
    EXPECT_EQ(source.Loudness(), 0);
    loadingScreen.SetEnabled(false);
    // With its last listener disabled, the source is as loud as it was before there was one.
    EXPECT_EQ(source.Loudness(), 1);
}

}  // namespace
}  // namespace Orvanta
