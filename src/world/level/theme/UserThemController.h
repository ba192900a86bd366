#pragma once

#include "objects/Component.h"

namespace Orvanta {

// A component for a theme's background that can hide a part of it. LevelSpawner hides this part in every
// level.
class UserThemController final : public Component {
public:
    void SetBackgroundEnable(bool enable);

private:
    Ref<GameObject> themBackground;
    TEMPLATE_FIELDS(themBackground)
};

}  // namespace Orvanta
