#include <gtest/gtest.h>

#include "data/sounds/SoundData.h"
#include "effects/SkillDuel.h"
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
    SkillDuel duel(2, 1);
    duel.OnHost([&] { Sounds.Plug(victim); });
    duel.OnPeer(1, [&] { Sounds.Plug(attacker); });
    duel.UseSkill(10101);  // the comet
    duel.RunUntilEffectsEnd(2);
    EXPECT_EQ(attacker.Played, (Names{"dash", "hit", "land"}));
    EXPECT_EQ(victim.Played, (Names{"dash", "hurt", "land"}));
}

TEST(RunnerSounds, IncludeTheLandingAfterAJump) {
    SoundRecorder recorded;
    Track track;
    track.AddGround({-20, -1}, {0, 0});
    track.AddGround({0, -1.3f}, {40, -0.3f});  // too small a step to be heard
    track.SpawnRunner({-5, 0});
    track.OnHost([&] { Sounds.Plug(recorded); });
    track.HoldDirection(1);
    track.RunSeconds(1);
    EXPECT_EQ(recorded.Played, Names());
    track.Jump();
    track.RunSeconds(1);
    EXPECT_EQ(recorded.Played, (Names{"jump", "land"}));
}

TEST(RunnerSounds, OfRampsAndBoostsArePlayedOnAllPeers) {
    SoundRecorder recorded[3];  // of the host, of another client, and of the runner's own client
    Track track(2);
    for (int peer = 0; peer < 3; ++peer) track.OnPeer(peer, [&] { Sounds.Plug(recorded[peer]); });
    track.AddRamp({60, -30}, {0, 0});
    track.SpawnRunner({5, 8});  // the runner falls onto the ramp
    track.HoldDirection(1);
    track.RunSeconds(1);
    track.OnHost([&] {
        BoostTrigger::StartBoost({BoostController::KindType::SmallBoost, track.Hero(), {0, 10}});
    });
    track.RunSeconds(0.2f);
    EXPECT_EQ(recorded[0].Played, (Names{"ramp_other", "boost_pad"}));
    EXPECT_EQ(recorded[1].Played, recorded[0].Played);
    EXPECT_EQ(recorded[2].Played, (Names{"ramp", "boost_pad"}));
}

}  // namespace
}  // namespace Orvanta
