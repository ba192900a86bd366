#include "lobby/runners/RunnersBackground.h"

namespace Orvanta {

REGISTER_COMPONENT(RunnersBackground)

void RunnersBackground::SelectBackground(int heroId) {
    BackgroundOf(_selectedKey).SetActive(false);
    _selectedKey = heroId;
    BackgroundOf(_selectedKey).SetActive(true);
}

// Returns the runner's background, or the first one if the runner has none. The backgrounds are in the order
// of the runners' ids, which start at 1.
Widget RunnersBackground::BackgroundOf(int heroId) const {
    const bool hasBackground = heroId >= 1 && heroId <= int(_backgrounds.size());
    return hasBackground ? _backgrounds[size_t(heroId - 1)] : _backgrounds.front();
}

}  // namespace Orvanta
