#pragma once

#include "core/Color.h"
#include "level/editor/ShownPieces.h"
#include "objects/Component.h"

namespace Orvanta {

// Shows what would come onto a map, in front of what is there: see-through, and under a colour.
class EditorGhost final : public Component {
public:
    void Show(const EditedMap& what, Color veil);
    void Clear();

private:
    void OnDestroyed() override { _objects.Clear(); }

    Ref<GameObject> _cells;
    ShownObjects _objects{"EditorGhost"};
};

}  // namespace Orvanta
