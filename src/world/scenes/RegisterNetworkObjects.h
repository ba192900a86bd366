#pragma once

namespace Orvanta {

class Scene;

// Adds the networked objects of a scene to the running session, which then replicates their state.
void RegisterNetworkObjects(Scene& scene);

}  // namespace Orvanta
