#pragma once

#include "level/editor/EditedMap.h"

namespace Orvanta {

class EditorMarks;

// Draws what the map's objects don't show: the start, the order of checkpoints, paths and links.
void ShowAnnotations(const EditedMap& map, EditorMarks& marks);
// Draws how far a fan blows, how close to a checkpoint runners must pass, or in which direction a one-way
// platform lets them through.
void ShowReach(const PlacedObject& object, EditorMarks& marks);

}  // namespace Orvanta
