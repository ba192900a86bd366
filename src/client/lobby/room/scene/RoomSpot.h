#pragma once

#include "core/Ref.h"
#include "core/Vector.h"
#include "objects/Component.h"
#include "objects/templates/TemplateFields.h"

namespace Orvanta {

// Furniture that runners walk around. It covers an area around the object's position.
class RoomFurniture final : public Component {
public:
    Vector2 Size;  // in cells: to the right, and away from the viewer
    TEMPLATE_FIELDS(Size)
};

// A place on or near furniture where a runner can sit, sleep or dance. The runner takes the position and the
// direction of this object.
class RoomSpot final : public Component {
public:
    const std::string& Clip() const { return _clip; }  // the runner's animation on the furniture
    bool IsFree() const { return !_user; }
    void Reserve(const Component& user) { _user = &user; }
    void StartFurnitureAnimation();  // called when the runner has arrived
    void Leave();                    // ends the reservation and the furniture's animation

private:
    std::string _clip;
    TEMPLATE_FIELDS(_clip)

    Ref<const Component> _user;
};

}  // namespace Orvanta
