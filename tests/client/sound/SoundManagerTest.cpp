/*
 * Plays sounds through `Sounds`, advances the game by whole simulated frames, and then looks at
 * the audio sources in `Sound().Playing()`: how many there are, and their volume, pitch, position
 * and loudness. The base fixture writes small clip files, fills the sound table and builds the
 * manager in its constructor, and opens the output only in `SetUp`, so one derived fixture can
 * start without an output. The sounds share one table of rows, so differences in behaviour come
 * from the type, the flags and the policy that a test passes.
 */
#include "sound/SoundManager.h"

#include <gtest/gtest.h>

#include "account/UserDataManager.h"
#include "assets/Assets.h"
#include "core/Clock.h"
#include "core/Files.h"
#include "data/DataManager.h"
#include "loop/Frame.h"
#include "objects/GameObject.h"
#include "objects/SceneContent.h"
#include "objects/Scenes.h"
#include "sound/AudioListener.h"
#include "sound/AudioOutput.h"
#include "sound/AudioSource.h"
#include "storage/DataFolder.h"
#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

using enum SameClipPlayType;

constexpr int Tune = 1, Bang = 2, Beep = 3, Lost = 4, LongTune = 5, Death = 6;

// Sounds of one second each: music, an effect and a click, and an effect whose clip is missing.
class SoundManagers : public testing::Test {
protected:
    // Members are destroyed in reverse order, so the manager in `_sounds` goes first, while the
    // game instance and its scope still exist.
    GameInstance instance;
    GameInstance::Scope scope{instance};

    // The files and rows have to be in place before the manager is built at the end. GoogleTest
    // calls `SetUp` after this constructor, so the manager exists before the output opens.
    SoundManagers() {
        Time().Drive({});
        SetDataFolder(FreshFolder());
        const std::string files = FreshFolder();
        for (const char* name : {"tune", "bang", "beep"})
            ReplaceFile(
                files + "/" + name + ".sound.json", R"({ "layers": [{ "pitch": "A4", "length": 1 }] })");
        Assets().AddFolder(files);
        DataManager::Sounds.Replace({});
        Dictionary<int, SoundData> rows;
        // Every row has volume 0.8, which the volume tests count on. Only music loops, so an
        // effect or a click ends after its one second.
        const auto add = [&rows](int id, AudioType type, const char* key) {
            SoundData row;
            row.ID = id;
            row.Type = type;
            row.Key = key;
            row.Volume = 0.8f;
            row.Loop = type == AudioType::Music;
            row.Delay = 0;
            rows.Add(id, row);
        };
        add(Tune, AudioType::Music, "tune");
        add(Bang, AudioType::Sound, "bang");
        add(Beep, AudioType::UISound, "beep");
        add(Lost, AudioType::Sound, "lost");
        // `LongTune` shares its clip with `Tune`, and `Death` shares its clip with `Bang`. Each
        // pair can therefore show what the flags below change.
        add(LongTune, AudioType::Music, "tune");
        add(Death, AudioType::Sound, "bang");
        rows[Bang].PitchVariation = 0.05f;
        rows[LongTune].ResumesAtLastPosition = rows[Death].AudibleEverywhere = true;
        DataManager::Sounds.Replace({rows});
        _sounds.emplace();
    }
    // A virtual step of its own, so that a derived fixture can leave the output closed.
    void SetUp() override { Sound().OpenForRecording(); }

    // Converts seconds to frames of 1/60 s: 0.05 gives 3 frames, 0.1 gives 6 and 1.1 gives 66.
    // Rounding matters because a product just below a whole number would otherwise lose a frame.
    static void Run(double seconds) {
        for (int frame = 0; frame < int(std::lround(seconds * 60)); ++frame) RunFrame(1. / 60);
    }
    // Returns the volume of each sound that plays.
    static std::vector<float> Volumes() {
        // The order is that of `Playing()`. Tests that compare several volumes rely on it being
        // the order in which the sounds were started.
        std::vector<float> volumes;
        for (const AudioSource* source : Sound().Playing()) volumes.push_back(source->Volume);
        return volumes;
    }
    static size_t Count() { return Sound().Playing().size(); }
    void Restart() {  // loads the changed files
        // The old manager is destroyed before the assets are unloaded, and the new one is built
        // only afterwards, so it doesn't start from what the old one had loaded.
        _sounds.reset();
        Assets().UnloadUnused();
        _sounds.emplace();
    }

private:
    // Optional, because it can be built only after the constructor has filled the table, and
    // because `Restart` replaces it.
    std::optional<SoundManager> _sounds;
};

// Starts each sound twice, 0.1 s apart, and applies the policy to the second request. The returned
// ID tells whether the first sound was reused: restarting the bang keeps its ID, while restarting
// a beep or the tune gives a new one.
TEST_F(SoundManagers, FollowThePolicyForTheSameClip) {
    const struct {
        const char* what;
        int sound;
        SameClipPlayType policy;
        bool returnsSameId;
        size_t playing, later;  // the number of sounds at once, and when music has faded out
    } cases[] = {
        {"another bang", Bang, MultiPlay, false, 2, 2},
        {"the bang from its start", Bang, StopAndPlay, true, 1, 1},
        {"the first bang goes on", Bang, Skip, true, 1, 1},
        {"another beep", Beep, MultiPlay, false, 2, 2},
        {"the beep from its start", Beep, StopAndPlay, false, 1, 1},
        {"the first beep goes on", Beep, Skip, true, 1, 1},
        {"the tune from its start, while the first one fades out", Tune, StopAndPlay, false, 2, 1},
        {"the first tune goes on", Tune, Skip, true, 1, 1},
    };
    for (const auto& c : cases) {
        const int first = Sounds->Play(c.sound, MultiPlay);
        Run(0.1);
        EXPECT_EQ(Sounds->Play(c.sound, c.policy) == first, c.returnsSameId) << c.what;
        Run(0.05);
        EXPECT_EQ(Count(), c.playing) << c.what;
        // Only music needs this second, in which the replaced tune fades out. For effects and
        // clicks both counts are taken at the same moment, about 0.15 s after the start, when the
        // one-second clips still play.
        if (c.sound == Tune) Run(1);
        EXPECT_EQ(Count(), c.later) << c.what;
        Sounds->StopAll();
        // Longer than the fade-out of music, so that the next case starts with nothing playing.
        Run(1.1);
        EXPECT_EQ(Count(), 0u) << c.what;
    }
}

// `Skip` looks at the source as well as the clip. Two runners with two jumps each make four
// requests, and the second jump of each runner is dropped, which leaves two sounds.
TEST_F(SoundManagers, PlayTheSameEffectForEachRunner) {
    for (const char* runner : {"own", "57 cells away"}) {
        GameObject& source = GameObject::Create(runner);
        for (int jumps = 0; jumps < 2; ++jumps) Sounds->Play(Bang, source, Skip);
        Run(0.05);
    }
    EXPECT_EQ(Count(), 2u);
}

TEST_F(SoundManagers, PlayOnlyTheNearestOfSimultaneousEffects) {
    GameObject::Create("ears").Add<AudioListener>();
    // No frame runs between these requests, so they count as simultaneous. The nearest one is
    // neither first nor last, so the order of the requests can't give the right result by chance.
    for (const float away : {40.f, 10.f, 30.f}) Sounds->Play(Bang, {away, 0}, MultiPlay);
    // The same clip at another pitch is a different note and isn't merged with the others, hence
    // two sounds in total.
    Sounds->Play(Bang, GameObject::Create("another note"), MultiPlay, 2);
    Run(0.05);
    ASSERT_EQ(Count(), 2u);
    EXPECT_EQ(Sound().Playing()[0]->Object().Position().x, 10);
}

TEST_F(SoundManagers, StaySilentWithoutAClipOrAPlace) {
    EXPECT_EQ(Sounds->Play(Lost, MultiPlay), -1);
    // Asked again, because the second request for a missing clip must give the same answer as the
    // first one.
    EXPECT_EQ(Sounds->Play(Lost, MultiPlay), -1);
    // No row of the table has this ID.
    EXPECT_EQ(Sounds->Play(99, MultiPlay), -1);
    EXPECT_EQ(Sounds->Play(Bang, GameObject::Create("hidden", nullptr, false), MultiPlay), -1);
}

// A player's own mixer file, which replaces the game's, can be invalid.
TEST_F(SoundManagers, PlayWithoutAMixerToo) {
    const std::string files = FreshFolder();
    // The JSON ends after its first key, so it can't be parsed. The fixture has already built a
    // manager, so `Restart` is needed to make one that meets this file.
    ReplaceFile(files + "/mastermixer.mixer.json", "{ \"Music\": ");
    Assets().AddFolder(files);
    Restart();
    Sounds->Play(Bang, MultiPlay);
    Run(0.05);
    EXPECT_EQ(Count(), 1u);
}

TEST_F(SoundManagers, FadeMusicInAndOut) {
    Time().Scale = 0;  // music also fades while the game's time stands still
    Sounds->Play(Tune, Skip);
    Run(0.5);
    // Half a second into a fade of one second, the volume is half of 0.8. A frame changes it by
    // about 0.013, so the tolerance allows for roughly two frames.
    EXPECT_NEAR(Volumes().at(0), 0.4f, 0.03f);
    Run(1);
    EXPECT_NEAR(Volumes().at(0), 0.8f, 0.001f);
    Sounds->StopAllMusic();
    Run(0.5);
    EXPECT_NEAR(Volumes().at(0), 0.4f, 0.03f);
    // Together with the 0.5 s above this makes 1.1 s, just beyond the end of the fade.
    Run(0.6);
    EXPECT_EQ(Count(), 0u);
}

TEST_F(SoundManagers, ResumeLongMusicWhereItStopped) {
    const struct {
        int music;
        double from;
    } cases[] = {{Tune, 0}, {LongTune, 0.5}};
    for (const auto& c : cases) {
        // The first pass starts at 0 and stops after 0.05 + 0.45 = 0.5 s. The second pass expects
        // 0 again for `Tune`, but 0.5 for `LongTune`, which resumes.
        for (const double from : {0., c.from}) {
            Sounds->Play(c.music, Skip);
            Run(0.05);
            ASSERT_EQ(Count(), 1u);
            EXPECT_NEAR(Sound().Playing()[0]->Position(), from + 0.05, 0.03);
            Run(0.45);
            // The source vanishes without a call to the manager, so the position to resume from
            // can't depend on a regular stop.
            Sound().Playing()[0]->Object().Destroy();  // as when its scene is unloaded
            Run(0.05);
        }
    }
}

TEST_F(SoundManagers, PauseEffectsWithTheRace) {
    for (const int sound : {Tune, Bang}) Sounds->Play(sound, MultiPlay);
    Run(0.1);
    Time().IsPaused = true;
    // Twice the length of the bang, so it would have ended if it weren't paused. The tune loops
    // and is still there at the end.
    Run(2);
    ASSERT_EQ(Count(), 2u) << "the effect should be paused, not ended";
    Time().IsPaused = false;
    Run(2);
    EXPECT_EQ(Count(), 1u) << "the effect should end after the pause";
}

TEST_F(SoundManagers, PlayImportantEffectsAtAnyDistance) {
    GameObject::Create("ears").Add<AudioListener>();
    // Both sounds use the same clip at the same place in the same frame, yet both are played,
    // since they have different IDs. Only `Death` is marked as audible everywhere.
    for (const int sound : {Bang, Death}) Sounds->Play(sound, {100, 0}, MultiPlay);
    Run(0.05);
    ASSERT_EQ(Count(), 2u);
    EXPECT_EQ(Sound().Playing()[0]->Loudness(), 0);
    EXPECT_GT(Sound().Playing()[1]->Loudness(), 0.2f);
}

TEST_F(SoundManagers, ApplyThePlayersVolumes) {
    GameOptionSaveData& options = UserDataManager::Instance().GameOptionSaveData;
    Sounds->Play(Tune, Skip);
    // Waits until the tune has faded in, so that the fade doesn't affect the volumes below.
    Run(1.1);
    // Started after that wait, because the bang lasts one second. The six cases take 0.3 s, so it
    // plays through all of them.
    Sounds->Play(Bang, Skip);
    const struct {
        int global, music, sound;
        bool muteAll, muteMusic, muteSound;
        float tune, bang;
    } cases[] = {
        {100, 100, 100, false, false, false, 0.8f, 0.8f},
        {50, 50, 100, false, false, false, 0.2f, 0.4f},
        {100, 100, 0, false, false, false, 0.8f, 0},
        {100, 100, 100, false, true, false, 0, 0.8f},
        {100, 100, 100, false, false, true, 0.8f, 0},
        {100, 100, 100, true, false, false, 0, 0},
    };
    for (const auto& c : cases) {
        options.GlobalVolume = c.global;
        options.MusicVolume = c.music;
        options.SoundVolume = c.sound;
        options.MuteAll = c.muteAll;
        options.MuteMusic = c.muteMusic;
        options.MuteSound = c.muteSound;
        Run(0.05);
        // A muted sound goes on at volume 0, so there are always two entries. In the second case
        // the tune has 0.8 * 0.5 * 0.5 = 0.2, and the bang, with its own volume at 100, has 0.8 *
        // 0.5 = 0.4.
        EXPECT_EQ(Volumes(), (std::vector{c.tune, c.bang}));
    }
}

TEST_F(SoundManagers, StopWhenTheirSceneIsUnloaded) {
    for (const int sound : {Tune, Bang, Beep}) Sounds->Play(sound, MultiPlay);
    Run(0.1);
    EXPECT_EQ(Count(), 3u);
    Scene& next = LoadedScenes().AddEmptyScene("next");
    Scene& old = LoadedScenes().Active();
    // Another scene has to be active before the old one, which holds the playing sources, is
    // unloaded. No frame runs before the count, so the sounds must be gone at once.
    LoadedScenes().SetActive(next);
    LoadedScenes().Unload(old);
    EXPECT_EQ(Count(), 0u);
}

// Leaves the output closed, so that a test can open it later.
class SoundManagersWithoutDevice : public SoundManagers {
    void SetUp() override {}
};

TEST_F(SoundManagersWithoutDevice, StartMusicOnceADeviceAppears) {
    // While the output is closed, only the bang is counted. The tune joins it once the output
    // opens, and by then only about 0.2 s of the bang have passed.
    for (const int sound : {Tune, Bang}) Sounds->Play(sound, MultiPlay);
    Run(0.1);
    EXPECT_EQ(Count(), 1u) << "the music shouldn't be synthesised yet";
    Sound().OpenForRecording();
    Run(0.1);
    EXPECT_EQ(Count(), 2u);
}

// Only effects can be stopped one by one, or have a position in the world and a pitch.
TEST_F(SoundManagers, GiveOnlyEffectsAPositionAndAPitch) {
    GameObject& runner = GameObject::Create("runner");
    for (const int sound : {Tune, Bang, Beep}) Sounds->Play(sound, runner, MultiPlay, 2);
    Run(0.05);
    for (const AudioSource* source : Sound().Playing()) {
        const bool isEffect = source->Object().Name() == "bang";
        EXPECT_EQ(source->Spatial, isEffect) << source->Object().Name();
        // The bang varies its pitch by 0.05, which at pitch 2 can amount to 0.1, so the tolerance
        // is slightly larger. The tune and the beep ignore the requested pitch and stay at 1.
        EXPECT_NEAR(source->Pitch, isEffect ? 2 : 1, 0.11f) << source->Object().Name();
    }
    // Tries the IDs 0 to 2 for the three sounds, but only the bang stops. The tune and the beep
    // remain.
    for (int id = 0; id < 3; ++id) Sounds->StopSound(id);
    Run(0.05);
    EXPECT_EQ(Count(), 2u);
}

}  // namespace
}  // namespace Orvanta
