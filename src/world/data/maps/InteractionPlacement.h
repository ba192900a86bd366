#pragma once

namespace Orvanta {

// How the level editor handles a kind of object.

// What one turn does to it.
enum class InteractionAngleType { NONE = -1, Orientation, Horizontal, Vertical, Degree90, Degree45 };
// What becomes of a drag: one of them, a row, one as large as the drag, or a track.
enum class InteractionDragType { Single, Multiple, Area, Rail };
// Whether the ground below it goes.
enum class InteractionTileType { Ignore, Remove };

// After one turn, clockwise.
constexpr float GetNextAngleByAngleType(InteractionAngleType type, float angle) {
    using enum InteractionAngleType;
    const auto positive = [](float degrees) { return degrees < 0 ? degrees + 360 : degrees; };
    switch (type) {
        case Orientation:
            return angle == 0 ? 90 : 0;
        case Horizontal:
            return angle == 0 ? 180 : 0;
        case Vertical:
            return angle >= 180 ? 90 : 270;
        case Degree90:
            return positive(angle - 90);
        case Degree45:
            return positive(angle - 45);
        case NONE:
            break;
    }
    return positive(angle);
}

}  // namespace Orvanta
