#pragma once

namespace Orvanta {

class GameObject;
struct UserLevelData;

// Puts a map's ground, wires and climbing walls into the scene, and answers where to start.
GameObject& BuildMapGround(const UserLevelData& map);

}  // namespace Orvanta
