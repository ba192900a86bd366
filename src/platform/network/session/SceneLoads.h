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

// Finds the scene that a client shares with the authority, because both have loaded it. The client gets no
// objects of other scenes. Both peers number the scenes that they load. Each load of the client is matched
// with the authority's next load of a scene with the same name, no matter which peer loads it first.
class ClientScene {
public:
    explicit ClientScene(const SceneLoads& loads);

    void AddClientLoad(std::string sceneName) { _clientLoads.push_back(std::move(sceneName)); }
    int ClientLoadCount() const { return int(_clientLoads.size()); }

    // Returns true if both peers now share another scene than before the call.
    bool UpdateSharedScene(const SceneLoads& loads);
    void Leave() { _loadNumberOnAuthority = NoScene; }
    bool IsShared() const { return _loadNumberOnAuthority != NoScene; }
    // Return the numbers that the two peers have given to their loads of the shared scene.
    // LoadNumberOnAuthority returns NoScene if no scene is shared.
    int LoadNumberOnAuthority() const { return _loadNumberOnAuthority; }
    int LoadNumberOnClient() const { return _loadNumberOnClient; }

private:
    const SceneLoad* FindNextAuthorityLoad(const SceneLoads& loads, const std::string& sceneName) const;

    std::vector<std::string> _clientLoads;  // the names of the scenes that the client has loaded, in order
    int _nextAuthorityLoad = 1;             // loads with lower numbers aren't matched any more
    int _loadNumberOnAuthority = NoScene;
    int _loadNumberOnClient = NoScene;  // stays when the client leaves the scene
};

}  // namespace Orvanta
