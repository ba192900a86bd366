#include "network/session/StateHistory.h"

namespace Orvanta {

void StateHistory::Add(int tick, std::span<const uint32_t> words) {
    if (words.empty()) return;
    const bool isUnchanged = Newest() && std::equal(words.begin(), words.end(), Newest());
    if (isUnchanged) return;
    if (_versions.size() == MaxVersions) RemoveOldest(1);
    std::vector<uint32_t> storedWords = std::move(_reusableWords);
    storedWords.assign(words.begin(), words.end());
    _versions.push_back({tick, std::move(storedWords)});
}

const uint32_t* StateHistory::At(int tick) const {
    for (size_t i = _versions.size(); i-- > 0;)
        if (_versions[i].tick <= tick) return _versions[i].words.data();
    return nullptr;
}

void StateHistory::RemoveBefore(int tick) {
    // Keep the last version that isn't later than `tick`, because it is the object's state at that tick. All
    // versions before it are outdated.
    size_t outdatedCount = 0;
    while (outdatedCount + 1 < _versions.size() && _versions[outdatedCount + 1].tick <= tick) ++outdatedCount;
    if (outdatedCount > 0) RemoveOldest(outdatedCount);
}

void StateHistory::RemoveOldest(size_t count) {
    _reusableWords = std::move(_versions[count - 1].words);
    _versions.erase(_versions.begin(), _versions.begin() + ptrdiff_t(count));
}

}  // namespace Orvanta
