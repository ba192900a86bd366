#pragma once

#include "network/RunnerCallbacks.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/BoostController.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "support/TestSession.h"

namespace Orvanta {

// A level that the test builds from solid ground, with a runner that the test controls. If there are clients, the
// runner belongs to the last one. His movement uses the tables in the folder tuning, not those of the game.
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

    // Creates solid ground between two corners, on all peers.
    void Box(Vector2 from, Vector2 to, std::string tag = "");
    void Ramp(Vector2 foot, Vector2 top, std::string tag = "");  // rises from the foot to the top
    void Start(Vector3 at, int heroId = 1);
    void Put(Vector3 at);
    // Spawns another runner, who does nothing.
    Ref<OVHeroController> AddRunner(Vector3 at);

    void Hold(float direction) { _input.MoveDirection = {direction, 0}; }
    void Press(int32_t GameplayInput::*button);
    void LetGo();  // leaves the runner to the game's own controls
    void Jump() { Press(&GameplayInput::Jump); }
    void Run(int ticks = 1) { _session.RunTicks(ticks); }
    void RunSeconds(float seconds) { Run(int(seconds * 60)); }

    // The runner as a peer has him; peer 0 is the host. His properties can be accessed directly, but rules
    // must be called within On(peer, ...).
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
    const int _player;  // the peer whose player has the runner
    GameplayInput _input;
    std::vector<Ref<OVHeroController>> _heroes;
};

}  // namespace Orvanta
