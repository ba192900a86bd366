#pragma once

#include "objects/Component.h"

namespace Orvanta {

// A component for the template of a theme's background. If the template sets themBackground, that object
// isn't visible in levels, because LevelSpawner hides it.
class UserThemController final : public Component {
public:
    void SetBackgroundEnable(bool enable);

private:
    Ref<GameObject> themBackground;
    TEMPLATE_FIELDS(themBackground)
};

}  // namespace Orvanta
