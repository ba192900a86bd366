#pragma once

#include "core/Color.h"
#include "level/editor/ShownPieces.h"
#include "objects/Component.h"

namespace Orvanta {

// Displays a preview of what an edit would add to the map. Objects and decorations are translucent and
// tinted. Ground looks as if it was built already.
class EditorGhost final : public Component {
public:
    void Show(const EditedMap& previewMap, Color tint);  // `previewMap` has only the new content
    void Clear();

private:
    void OnDestroyed() override { _objects.Clear(); }

    Ref<GameObject> _cells;  // the parent of the ground and decorations
    ShownObjects _objects{"EditorGhost"};
};

}  // namespace Orvanta
