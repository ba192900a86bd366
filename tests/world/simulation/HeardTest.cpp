#include <gtest/gtest.h>

#include "data/sounds/SoundData.h"
#include "effects/Fight.h"
#include "interfaces/Sounds.h"

namespace Orvanta {
namespace {

// Records the sounds that a peer plays, by the last part of their keys. Repetitions are left out.
class SoundRecorder final : public SoundInterface {
public:
    std::vector<std::string> Played;

private:
    int Play(SoundId sound, SameClipPlayType) override { return Record(sound); }
    int Play(SoundId sound, Vector3, SameClipPlayType) override { return Record(sound); }
    int Play(SoundId sound, GameObject&, SameClipPlayType, float) override { return Record(sound); }
    int Record(SoundId sound) {
        const std::string& key = DataManager::GetSound(sound)->Key;
        const std::string name = key.substr(key.rfind('/') + 1);
        if (Played.empty() || Played.back() != name) Played.push_back(name);
        return -1;
    }
};

using Names = std::vector<std::string>;

TEST(HitSounds, DifferForAttackerAndVictim) {
    SoundRecorder attacker, victim;
    Fight fight(2, 1);
    fight.On(0, [&] { Sounds.Plug(victim); });
    fight.On(1, [&] { Sounds.Plug(attacker); });
    fight.Use(10101);  // the comet
    fight.RunUntilOver(2);
    EXPECT_EQ(attacker.Played, (Names{"dash", "hit", "land"}));
    EXPECT_EQ(victim.Played, (Names{"dash", "hurt", "land"}));
}

TEST(RunnerSounds, IncludeTheLandingAfterAJump) {
    SoundRecorder recorded;
    Track track;
    track.Box({-20, -1}, {0, 0});
    track.Box({0, -1.3f}, {40, -0.3f});  // too small a step to be heard
    track.Start({-5, 0});
    track.On(0, [&] { Sounds.Plug(recorded); });
    track.Hold(1);
    track.RunSeconds(1);
    EXPECT_EQ(recorded.Played, Names());
    track.Jump();
    track.RunSeconds(1);
    EXPECT_EQ(recorded.Played, (Names{"jump", "land"}));
}

TEST(RunnerSounds, OfRampsAndBoostsArePlayedOnAllPeers) {
    SoundRecorder recorded[3];  // of the host, of another client, and of the runner's own client
    Track track(2);
    for (int peer = 0; peer < 3; ++peer) track.On(peer, [&] { Sounds.Plug(recorded[peer]); });
    track.Ramp({60, -30}, {0, 0});
    track.Start({5, 8});  // the runner falls onto the ramp
    track.Hold(1);
    track.RunSeconds(1);
    track.On(0, [&] {
        BoostTrigger::StartBoost({BoostController::KindType::SmallBoost, track.Hero(), {0, 10}});
    });
    track.RunSeconds(0.2f);
    EXPECT_EQ(recorded[0].Played, (Names{"ramp_other", "boost_pad"}));
    EXPECT_EQ(recorded[1].Played, recorded[0].Played);
    EXPECT_EQ(recorded[2].Played, (Names{"ramp", "boost_pad"}));
}

}  // namespace
}  // namespace Orvanta
