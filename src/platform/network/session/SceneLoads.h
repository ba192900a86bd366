#pragma once

#include <deque>
#include <string>
#include <vector>

#include "core/Ref.h"
#include "network/PlayerRef.h"

namespace Orvanta {

class Scene;

// A scene that the authority has loaded. If it loads the same scene again, that is another SceneLoad.
struct SceneLoad {
    int Number;
    Ref<Scene> Where;
    std::string Name;
    bool Done = false;  // NetworkRunner::SceneLoadDone was called for it
    std::vector<NetworkId> Placed;
};

// The scenes that the authority has loaded since the session began, in order.
class SceneLoads {
public:
    SceneLoads();

    // Returns the number of the load to which objects in this scene belong. Returns 0, the session itself,
    // for a scene that was loaded before the session began and hasn't been handed over since.
    int NumberOf(Scene& scene);
    int HandOver(Scene& scene);  // returns the scene's number, which is never 0
    SceneLoad* Find(int number);
    const std::deque<SceneLoad>& All() const { return _loads; }

private:
    std::vector<Ref<Scene>> _before;
    std::deque<SceneLoad> _loads;
};

// Matches the scenes that a client hands over with those that the authority has loaded. The client gets only
// the objects of the matched scene. Each hand-over is matched with the authority's next load of a scene with
// the same name, whichever comes first.
class SceneGate {
public:
    explicit SceneGate(const SceneLoads& loads);

    void HandedOver(std::string scene) { _handOvers.push_back(std::move(scene)); }
    int HandOvers() const { return int(_handOvers.size()); }
    void Left() { _open = 0; }

    // Returns true if another load has been matched.
    bool Match(const SceneLoads& loads);
    int Open() const { return _open; }  // the number of the load whose objects the client gets; 0 is none
    int OpenHandOver() const { return _handOver; }  // the number of the client's hand-over of the same scene

private:
    std::vector<std::string> _handOvers;
    int _nextLoad = 1;
    int _nextHandOver = 1;
    int _open = 0, _handOver = 0;
};

}  // namespace Orvanta
