#pragma once

namespace Orvanta {

// How the level editor places and turns a kind of object.

// The angles, in degrees, between which an object switches when the player turns it in the level editor.
enum class InteractionAngleType {
    NONE = -1,    // turning doesn't change the angle
    Orientation,  // 0 or 90
    Horizontal,   // 0 or 180
    Vertical,     // 90 or 270
    Degree90,     // multiples of 90
    Degree45,     // multiples of 45
};
// What dragging creates: one object, a row of objects, one object as large as the dragged area, or a rail.
enum class InteractionDragType { Single, Multiple, Area, Rail };
// Whether placing the object removes the ground that it covers.
enum class InteractionTileType { Ignore, Remove };

// Returns the angle of an object after the player has turned it once. `type` says which angles it can have.
constexpr float GetNextAngleByAngleType(InteractionAngleType type, float angle) {
    using enum InteractionAngleType;
    const auto toPositive = [](float degrees) { return degrees < 0 ? degrees + 360 : degrees; };
    switch (type) {
        case Orientation:
            return angle == 0 ? 90 : 0;
        case Horizontal:
            return angle == 0 ? 180 : 0;
        case Vertical:
            return angle >= 180 ? 90 : 270;
        case Degree90:
            return toPositive(angle - 90);
        case Degree45:
            return toPositive(angle - 45);
        case NONE:
            break;
    }
    return toPositive(angle);
}

}  // namespace Orvanta
