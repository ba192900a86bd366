/*
 * Sets up a session of one host and some clients, builds the same level on all of them and drives
 * one runner with input that the test writes into _input. The constructor loads and tunes the data
 * before the peers join. After that come ground and ramps, then SpawnRunner, which fills _heroes,
 * so Hero, Mover and Place need it first. OnInput hands _input to the network at each tick, and so
 * a direction stays held until the test changes it.
 */
#include "simulation/Track.h"

#include "assets/Assets.h"
#include "collision/Collider.h"
#include "core/Files.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "data/ReplaceTable.h"
#include "match/players/AgentManager.h"
#include "scenes/GameSceneManager.h"

namespace Orvanta {

Track::Track(int clients, ConnectionQuality quality)
    : _session(clients, quality, InputFormat::Of(&GameplayInput::Validate)),
      _player(clients) {
    _session.OnAll([] {
        DataManager::Load();
        for (const char* file : {"SystemConsts", "EnvConsts", "GamePlayConsts", "HeroesLevelData"})
            TuneTable(file, ReadFile(Format(TEST_FILES "/world/simulation/tuning/{0}.tsv", file)));
        GameSceneManager::SetCurrentSceneType(SceneType::TEST_ROOM);
    });
    OnPeer(_player, [&] { _session.Runner(_player).AddCallbacks(*this); });
    _session.Join();
    // These are 3 seconds, at 60 ticks a second. A host without clients has nothing to wait for.
    if (clients) RunTicks(180);  // until the client's prediction is far enough ahead of the host
}

void Track::AddGround(Vector2 from, Vector2 to, std::string tag) {
    _session.OnAll([&] {
        GameObject& box = GameObject::Create("Box");
        box.SetLayer("Ground");
        box.SetTag(tag);
        box.SetPosition((from + to) * 0.5f);
        // The first corner must be the lower left one, or the size becomes negative. From {-20,
        // -1} to {20, 0} the centre is {0, -0.5} and the size {40, 1}.
        box.Add<BoxCollider>().SetSize(to - from);
    });
}

void Track::AddRamp(Vector2 foot, Vector2 top, std::string tag) {
    _session.OnAll([&] {
        GameObject& ramp = GameObject::Create("Ramp");
        ramp.SetLayer("Ground");
        ramp.SetTag(tag);
        ramp.SetPosition((foot + top) * 0.5f);
        // The sign of the width tells which way the slope rises: a foot at {20, -10} and a top at
        // {0, 0} give {-20, 10}, which rises to the left.
        ramp.Add<RampCollider>().SetSize(top - foot);
    });
}

void Track::SpawnRunner(Vector3 at, int heroId) {
    OnHost([&] {
        const PlayerRef player = _session.Runner(_player).LocalPlayer();
        _session.Host().Spawn("templates/runners/dozavi", at, Quaternion::Look({1, 0}), player,
            [&](NetworkObject& object) { object.Object().Get<OVHeroController>()->DataID = heroId; });
    });
    RunTicks(_player ? 60 : 1);
    // Peers are visited in order, so that the index in _heroes is the number of the peer. A second
    // call would append its runner behind the first, and Hero would still return the first.
    for (int peer = 0; peer <= _player; ++peer)
        _heroes.push_back(OnPeer(peer, [] { return TestSession::Get<OVHeroController>(); }));
    // The callbacks that were added last decide the input.
    UseGameControls();
    OnPeer(_player, [&] { _session.Runner(_player).AddCallbacks(*this); });
}

Ref<OVHeroController> Track::AddIdleRunner(Vector3 at) {
    const auto isSecond = [](NetworkObject& runner) { runner.Object().Get<OVHeroController>()->DataID = 2; };
    return OnHost([&] {
        return _session.Host()
            .Spawn("templates/runners/zivor", at, Quaternion::Look({1, 0}), PlayerRef::FromId(3), isSecond)
            ->Object()
            .Get<OVHeroController>();
    });
}

void Track::PutRunner(Vector3 at) {
    OnHost([&] { Hero().Object().SetPosition(at); });
}

void Track::UseGameControls() {
    OnPeer(_player, [&] { _session.Runner(_player).RemoveCallbacks(*this); });
}

void Track::Press(int32_t GameplayInput::*button) {
    // A press is stored as the number of the next tick and not as a flag, so it can stay in _input
    // without counting as a new press. The tick is read on the runner's own peer because a client
    // is ahead of the host.
    _input.*button = OnPeer(_player, [&] { return _session.Runner(_player).Tick() + 1; });
}

void Track::OnInput(NetworkRunner&, NetworkInput& input) {
    input.Set(_input);
}

}  // namespace Orvanta
