#pragma once

#include "network/RunnerCallbacks.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/BoostController.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "support/TestSession.h"

namespace Orvanta {

// A hand-made piece of a level with one runner in it, whose player does what the test says. With a client the runner
// is the client's. The numbers of his movement are in the folder tuning, whatever those of the game are by now.
//
//     Track track;
//     track.Box({-20, -1}, {20, 0});
//     track.Start({0, 0});
//     track.Hold(1);
//     track.Run(60);
//     EXPECT_GT(track.Hero().Velocity().x, 10);
class Track : RunnerCallbacks {
public:
    explicit Track(int clients = 0, LineQuality quality = {});

    // Solids between two corners, the same on all peers.
    void Box(Vector2 from, Vector2 to, std::string tag = "");
    void Ramp(Vector2 foot, Vector2 top, std::string tag = "");  // rises from the foot to the top
    void Start(Vector3 at, int heroId = 1);
    void Put(Vector3 at);
    // Somebody else, who does nothing.
    Ref<OVHeroController> AddRunner(Vector3 at);

    void Hold(float direction) { _input.MoveDirection = {direction, 0}; }
    void Press(int32_t GameplayInput::*button);
    void LetGo();  // of the runner, who is now steered as in the game
    void Jump() { Press(&GameplayInput::Jump); }
    void Run(int ticks = 1) { _session.RunTicks(ticks); }
    void RunSeconds(float seconds) { Run(int(seconds * 60)); }

    // On the host. Properties can be read and written anywhere; for rules, be that peer with On.
    OVHeroController& Hero(int peer = 0) const { return *_heroes[size_t(peer)]; }
    OVNetworkCharacterController& Mover(int peer = 0) const { return Hero(peer).NetworkCC(); }
    Vector3 Place(int peer = 0) const { return Hero(peer).Object().Position(); }
    template <class Code>
    auto On(int peer, const Code& code) {
        return _session.OnPeer(peer, code);
    }
    TestSession& Session() { return _session; }

private:
    void OnInput(NetworkRunner& runner, NetworkInput& input) override;

    TestSession _session;
    const int _player;  // the peer that he plays on
    GameplayInput _input;
    std::vector<Ref<OVHeroController>> _heroes;
};

}  // namespace Orvanta
