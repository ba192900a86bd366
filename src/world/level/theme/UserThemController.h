#pragma once

#include "objects/Component.h"

namespace Orvanta {

// On a theme's background: has a part of it that only the level editor shows.
class UserThemController final : public Component {
public:
    void SetBackgroundEnable(bool enable);

private:
    Ref<GameObject> themBackground;
    TEMPLATE_FIELDS(themBackground)
};

}  // namespace Orvanta
