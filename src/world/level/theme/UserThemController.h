#pragma once

#include "objects/Component.h"

namespace Orvanta {

// Lets LevelSpawner hide a part of a theme's background in levels: the object `themBackground` in the
// template of the background.
class UserThemController final : public Component {
public:
    void SetBackgroundEnable(bool enable);

private:
    Ref<GameObject> themBackground;
    TEMPLATE_FIELDS(themBackground)
};

}  // namespace Orvanta
