/*
 * Sets a trigger on the host and looks at the animator's state on the host and two clients. Jump
 * leads from Stand to Air, and Air has no way back, so being in the air proves that the trigger
 * came. Later everyone is put back to Stand, where a trigger that came twice would show as another
 * jump.
 */
#include "network/NetworkAnimator.h"

#include <gtest/gtest.h>

#include "animation/Animator.h"
#include "support/TestSession.h"

namespace Orvanta {
namespace {

TEST(NetworkAnimators, SendEachTriggerOnceToAllButTheControllingClient) {
    const auto jumper =
        std::make_shared<const AnimatorDefinition>(AnimatorDefinition::FromFile({"", "jumper", R"({
        "parameters": { "Jump": "trigger" },
        "states": { "Stand": { "length": 1, "loop": true, "next": [{ "to": "Air", "when": "Jump" }] },
                    "Air": { "length": 1, "loop": true } } })"}));
    // With a tenth of the packets lost, a trigger sent only once might not arrive, and a repeated
    // one might count twice.
    TestSession session(2, {.Delay = 0.05, .Loss = 0.1});
    session.AddTemplate("Jumper", [&](GameObject& object) {
        object.Add<NetworkAnimator>();
        object.Add<Animator>().SetDefinition(jumper);
    });
    session.Join();
    const PlayerRef player = session.Client(0).LocalPlayer();
    session.OnHost([&] { session.Host().Spawn("Jumper", {}, {}, player); });
    session.RunTicks(60);
    const auto isInTheAir = [] { return TestSession::Get<Animator>()->State().Name == "Air"; };
    session.OnHost([&] {
        TestSession::Get<NetworkAnimator>()->SetTrigger("Jump");
        // The animator has no such parameter. Setting it must not keep the real trigger from
        // arriving.
        TestSession::Get<NetworkAnimator>()->SetTrigger("Nonsense");
    });
    session.RunTicks(60);
    EXPECT_TRUE(session.OnHost(isInTheAir));
    EXPECT_FALSE(session.OnClient(0, isInTheAir)) << "the controlling client must set its triggers itself";
    EXPECT_TRUE(session.OnClient(1, isInTheAir));

    session.OnAll([] { TestSession::Get<Animator>()->Play("Stand"); });
    session.RunTicks(60);
    session.OnAll([&] { EXPECT_FALSE(isInTheAir()); });
}

}  // namespace
}  // namespace Orvanta
