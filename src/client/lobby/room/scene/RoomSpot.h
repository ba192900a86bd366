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

// A place where a runner can sit, sleep or dance. The runner takes the position and direction of this object.
class RoomSpot final : public Component {
public:
    const std::string& Clip() const { return _clip; }
    bool IsFree() const { return !_user; }
    void Reserve(const Component& user) { _user = &user; }
    // Starts the furniture's animation for this use.
    void Use();
    void Leave();

private:
    std::string _clip;
    TEMPLATE_FIELDS(_clip)

    Ref<const Component> _user;
};

}  // namespace Orvanta
