#include "animation/AnimationCurve.h"

namespace Orvanta {

AnimationCurve::AnimationCurve(std::vector<Key> keys, Beyond beyond)
    : _keys(std::move(keys)),
      _beyond(beyond) {
    std::stable_sort(_keys.begin(), _keys.end(), [](const Key& a, const Key& b) { return a.Time < b.Time; });
}

float AnimationCurve::Evaluate(float time) const {
    if (_keys.empty()) return 0;
    const float start = _keys.front().Time;
    const float length = _keys.back().Time - start;
    if (_beyond == Beyond::Repeat && length > 0) {
        const float turns = (time - start) / length;
        time = start + (turns - std::floor(turns)) * length;
    }
    const auto after = std::upper_bound(
        _keys.begin(), _keys.end(), time, [](float moment, const Key& key) { return moment < key.Time; });
    if (after == _keys.begin()) return after->Value;
    if (after == _keys.end()) return _keys.back().Value;

    const Key& from = after[-1];
    const Key& to = *after;
    const float span = to.Time - from.Time;
    const float t = (time - from.Time) / span;
    const float left = 1 - t;
    return left * left * ((1 + 2 * t) * from.Value + t * span * from.Out) +
           t * t * ((1 + 2 * left) * to.Value - left * span * to.In);
}

}  // namespace Orvanta
