#pragma once

#include "network/RunnerCallbacks.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/BoostController.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "support/TestSession.h"

namespace Orvanta {

// A level that the test builds from solid ground, with a runner that the test controls. If there are clients,
// the last one controls the runner. His movement uses the tables in the folder tuning, not those of the
// game.
//
//     Track track;
//     track.AddGround({-20, -1}, {20, 0});
//     track.SpawnRunner({0, 0});
//     track.HoldDirection(1);
//     track.RunTicks(60);
//     EXPECT_GT(track.Hero().Velocity().x, 10);
class Track : RunnerCallbacks {
public:
    explicit Track(int clients = 0, ConnectionQuality quality = {});

    // Fills the rectangle between two corners with solid ground, on all peers.
    void AddGround(Vector2 from, Vector2 to, std::string tag = "");
    // Adds a slope that rises from the foot to the top, on all peers.
    void AddRamp(Vector2 foot, Vector2 top, std::string tag = "");

    // Spawns the runner that the test controls.
    void SpawnRunner(Vector3 at, int heroId = 1);
    // Moves this runner to a position.
    void PutRunner(Vector3 at);
    // Spawns another runner, who does nothing.
    Ref<OVHeroController> AddIdleRunner(Vector3 at);

    // Holds the stick to the right (1) or to the left (-1), or releases it (0).
    void HoldDirection(float x) { _input.MoveDirection = {x, 0}; }
    void Press(int32_t GameplayInput::*button);
    void Jump() { Press(&GameplayInput::Jump); }
    // Lets the game's own controls steer the runner instead of the test.
    void UseGameControls();

    void RunTicks(int ticks = 1) { _session.RunTicks(ticks); }
    void RunSeconds(float seconds) { RunTicks(int(seconds * 60)); }

    // The runner as a peer has him; peer 0 is the host. His properties can be accessed directly, but rules
    // must be called within OnHost or OnPeer.
    OVHeroController& Hero(int peer = 0) const { return *_heroes[size_t(peer)]; }
    OVNetworkCharacterController& Mover(int peer = 0) const { return Hero(peer).NetworkCC(); }
    Vector3 Place(int peer = 0) const { return Hero(peer).Object().Position(); }
    template <class Code>
    auto OnPeer(int peer, const Code& code) {
        return _session.OnPeer(peer, code);
    }
    template <class Code>
    auto OnHost(const Code& code) {
        return _session.OnHost(code);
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
