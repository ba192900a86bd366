#pragma once

#include <optional>
#include <string>

#include "level/editor/EditedMap.h"

namespace Orvanta {

// What the player hasn't saved yet, on disk: for the next start after a crash, a lost power or a closed window. It follows the map
// in both directions, so that nothing comes back there that had been taken back.
class EditorDraft {
public:
    void Begin();                       // the map has just been opened or saved
    void Follow(const EditedMap& map);  // in each frame
    void Keep(const EditedMap& map);    // now, whatever happens next
    void Forget();

private:
    std::string _file;         // none for maps of others, which can only be saved as one's own
    std::optional<int> _kept;  // the map's state there
    double _keptAt = 0, _lookedAt = 0;  // whether it is still there
};

}  // namespace Orvanta
