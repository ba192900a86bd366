#pragma once

#include <deque>
#include <string>
#include <vector>

#include "core/Ref.h"
#include "network/PlayerRef.h"

namespace Orvanta {

class Scene;

// Used instead of the number of a scene load, for objects and events that belong to the whole session and not
// to a scene. They stay when the scene changes.
inline constexpr int NoScene = 0;

// One loading of a scene by the authority. If the authority loads a scene twice, there are two SceneLoads.
struct SceneLoad {
    int Number;
    Ref<Scene> Instance;
    std::string Name;
    bool IsDone = false;                   // whether NetworkRunner::SceneLoadDone was called for it
    std::vector<NetworkId> PlacedObjects;  // the objects of the scene file; removed ones have an empty id
};

// The scenes that the authority has loaded since the session began, in order.
class SceneLoads {
public:
    SceneLoads();

    // Returns the number of the load that created this scene. For a scene that was loaded before the session
    // began, returns NoScene until the scene is registered.
    int NumberOf(Scene& scene);
    int Register(Scene& scene);   // returns the scene's number, which is never 0
    SceneLoad* Find(int number);  // returns null for NoScene
    const std::deque<SceneLoad>& All() const { return _loads; }

private:
    std::vector<Ref<Scene>> _earlierScenes;  // loaded before the session began
    std::deque<SceneLoad> _loads;
};

// The scene that a client shares with the authority. The client gets the objects of this scene, but not those
// of other scenes. A scene is shared as soon as both peers have loaded it, no matter which of them was first.
// Loads are paired by the scene's name and in order, because a scene can be loaded several times.
class SharedSceneOfClient {
public:
    explicit SharedSceneOfClient(const SceneLoads& loads);

    void AddClientLoad(std::string sceneName) { _clientLoads.push_back(std::move(sceneName)); }
    // Returns how many scene loads the client has reported to the authority.
    int LoadsReportedByClient() const { return int(_clientLoads.size()); }

    // Checks whether both peers have loaded another scene. If so, this is now the shared scene, and the
    // function returns true.
    bool Update(const SceneLoads& loads);
    void Leave() { _numberOnAuthority = NoScene; }
    bool Exists() const { return _numberOnAuthority != NoScene; }
    // Each peer numbers the scenes that it loads, so the same scene can have different numbers. These
    // functions return NoScene if no scene is shared.
    int NumberOnAuthority() const { return _numberOnAuthority; }
    int NumberOnClient() const { return Exists() ? _numberOnClient : NoScene; }

private:
    const SceneLoad* FindNextAuthorityLoad(const SceneLoads& loads, const std::string& sceneName) const;

    std::vector<std::string> _clientLoads;  // the names of the scenes that the client has loaded, in order
    int _nextAuthorityLoad = 1;             // loads with lower numbers can't be paired any more
    int _numberOnAuthority = NoScene;
    int _numberOnClient = NoScene;  // keeps its value when the client leaves the scene
};

}  // namespace Orvanta
