#pragma once

#include "level/editor/EditedMap.h"

namespace Orvanta {

class EditorMarks;

// What can't be seen in a level is written on it: where it starts, in which order, and what leads where.
void ShowAnnotations(const EditedMap& map, EditorMarks& marks);
// How far a fan blows, from where a checkpoint counts, which way a thin platform lets runners through.
void ShowReach(const PlacedObject& object, EditorMarks& marks);

}  // namespace Orvanta
