#pragma once

#include "level/editor/EditedMap.h"

namespace Orvanta {

class EditorMarks;

// Draws what players can't see from the map's objects themselves: the start, the order of checkpoints, the
// paths of platforms, and which objects are linked.
void ShowAnnotations(const EditedMap& map, EditorMarks& marks);
// Draws how far a fan blows, how close to a checkpoint runners must pass, or in which direction a one-way
// platform lets them through.
void ShowEffectOnRunners(const PlacedObject& object, EditorMarks& marks);

}  // namespace Orvanta
