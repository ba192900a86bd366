#pragma once

namespace Orvanta {

class Scene;

// From now on the session shares the state of the scene's networked objects.
void RegisterNetworkObjects(Scene& scene);

}  // namespace Orvanta
