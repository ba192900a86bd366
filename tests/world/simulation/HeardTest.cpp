#include <gtest/gtest.h>

#include "data/sounds/SoundData.h"
#include "effects/Fight.h"
#include "interfaces/Sounds.h"

namespace Orvanta {
namespace {

// Records the sounds that a peer plays, by the last part of their keys. Repetitions are left out.
class Ears final : public SoundInterface {
public:
    std::vector<std::string> Heard;

private:
    int Play(SoundId sound, SameClipPlayType) override { return Hear(sound); }
    int Play(SoundId sound, Vector3, SameClipPlayType) override { return Hear(sound); }
    int Play(SoundId sound, GameObject&, SameClipPlayType, float) override { return Hear(sound); }
    int Hear(SoundId sound) {
        const std::string& key = DataManager::GetSound(sound)->Key;
        const std::string name = key.substr(key.rfind('/') + 1);
        if (Heard.empty() || Heard.back() != name) Heard.push_back(name);
        return -1;
    }
};

using Names = std::vector<std::string>;

TEST(Heard, AHitIsntHowItHurts) {
    Ears attacker, victim;
    Fight fight(2, 1);
    fight.On(0, [&] { Sounds.Plug(victim); });
    fight.On(1, [&] { Sounds.Plug(attacker); });
    fight.Use(10101);  // the comet
    fight.Watch(2);
    EXPECT_EQ(attacker.Heard, (Names{"dash", "hit", "land"}));
    EXPECT_EQ(victim.Heard, (Names{"dash", "hurt", "land"}));
}

TEST(Heard, JumpsEndOnTheGround) {
    Ears ears;
    Track track;
    track.Box({-20, -1}, {0, 0});
    track.Box({0, -1.3f}, {40, -0.3f});  // too small a step to be heard
    track.Start({-5, 0});
    track.On(0, [&] { Sounds.Plug(ears); });
    track.Hold(1);
    track.RunSeconds(1);
    EXPECT_EQ(ears.Heard, Names());
    track.Jump();
    track.RunSeconds(1);
    EXPECT_EQ(ears.Heard, (Names{"jump", "land"}));
}

TEST(Heard, EverybodyHearsWhatMovesARunner) {
    Ears ears[3];  // of the host, of another client, and of the runner's own client
    Track track(2);
    for (int peer = 0; peer < 3; ++peer) track.On(peer, [&] { Sounds.Plug(ears[peer]); });
    track.Ramp({60, -30}, {0, 0});
    track.Start({5, 8});  // the runner falls onto the ramp
    track.Hold(1);
    track.RunSeconds(1);
    track.On(0, [&] {
        BoostTrigger::StartBoost({BoostController::KindType::SmallBoost, track.Hero(), {0, 10}});
    });
    track.RunSeconds(0.2f);
    EXPECT_EQ(ears[0].Heard, (Names{"ramp_other", "boost_pad"}));
    EXPECT_EQ(ears[1].Heard, ears[0].Heard);
    EXPECT_EQ(ears[2].Heard, (Names{"ramp", "boost_pad"}));
}

}  // namespace
}  // namespace Orvanta
