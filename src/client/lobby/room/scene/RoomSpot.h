#pragma once

#include "core/Ref.h"
#include "core/Vector.h"
#include "objects/Component.h"
#include "objects/templates/TemplateFields.h"

namespace Orvanta {

// Stands in everybody's way, so far around the object's place.
class RoomFurniture final : public Component {
public:
    Vector2 Size;  // in cells: to the right, and away from the viewer
    TEMPLATE_FIELDS(Size)
};

// Where a runner can sit, sleep, dance. He stands at the object's place then, and looks where it looks.
class RoomSpot final : public Component {
public:
    const std::string& Clip() const { return _clip; }
    bool IsFree() const { return !_user; }
    void Reserve(const Component& user) { _user = &user; }
    void Use();  // the furniture sees since when, and answers in its own way
    void Leave();

private:
    std::string _clip;
    TEMPLATE_FIELDS(_clip)

    Ref<const Component> _user;
};

}  // namespace Orvanta
