#pragma once

#include <deque>
#include <string>
#include <vector>

#include "core/Ref.h"
#include "network/PlayerRef.h"

namespace Orvanta {

class Scene;

// One load of a scene by the authority, and what a client must hear when it has loaded it too.
struct SceneLoad {
    int Number;
    Ref<Scene> Where;
    std::string Name;
    bool Done = false;  // handed over to the session
    std::vector<NetworkId> Placed;
};

// The scenes that the authority has loaded since the session began, in order.
class SceneLoads {
public:
    SceneLoads();

    // The load that objects in this scene belong to; 0 is the session. So is whatever lay in a scene that was
    // there before the session.
    int NumberOf(Scene& scene);
    int HandOver(Scene& scene);  // also one that was there before
    SceneLoad* Find(int number);
    const std::deque<SceneLoad>& All() const { return _loads; }

private:
    std::vector<Ref<Scene>> _before;
    std::deque<SceneLoad> _loads;
};

// Decides which of the authority's loads a client can be told about: each of them, in order, goes with the
// client's next hand-over of a scene of the same name. The client may be first.
class SceneGate {
public:
    explicit SceneGate(const SceneLoads& loads);

    void HandedOver(std::string scene) { _handOvers.push_back(std::move(scene)); }
    int HandOvers() const { return int(_handOvers.size()); }
    void Left() { _open = 0; }

    // True if another load than before is open now.
    bool Match(const SceneLoads& loads);
    int Open() const { return _open; }              // the number of a load, 0 is none
    int OpenHandOver() const { return _handOver; }  // the client's own count of it

private:
    std::vector<std::string> _handOvers;
    int _nextLoad = 1;
    int _nextHandOver = 1;
    int _open = 0, _handOver = 0;
};

}  // namespace Orvanta
