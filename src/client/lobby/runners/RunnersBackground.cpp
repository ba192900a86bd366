#include "lobby/runners/RunnersBackground.h"

namespace Orvanta {

REGISTER_COMPONENT(RunnersBackground)

void RunnersBackground::SelectBackground(int key) {
    BackgroundOf(std::exchange(_selectedKey, key)).SetActive(false);
    BackgroundOf(key).SetActive(true);
}

// Returns the runner's background, or the first one if the runner has none.
Widget RunnersBackground::BackgroundOf(int key) const {
    const size_t place = size_t(std::max(key - 1, 0));
    return _backgrounds[place < _backgrounds.size() ? place : 0];
}

}  // namespace Orvanta
