#include "animation/AnimationCurve.h"

#include "objects/templates/TemplateValue.h"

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
        const float repetitions = (time - start) / length;
        time = start + (repetitions - std::floor(repetitions)) * length;
    }
    const auto next = std::upper_bound(
        _keys.begin(), _keys.end(), time, [](float moment, const Key& key) { return moment < key.Time; });
    if (next == _keys.begin()) return next->Value;
    if (next == _keys.end()) return _keys.back().Value;

    // Cubic Hermite interpolation.
    const Key& from = next[-1];
    const Key& to = *next;
    const float span = to.Time - from.Time;
    const float t = (time - from.Time) / span;
    const float left = 1 - t;
    return left * left * ((1 + 2 * t) * from.Value + t * span * from.Out) +
           t * t * ((1 + 2 * left) * to.Value - left * span * to.In);
}

void ReadValue(const TemplateValue& from, AnimationCurve& into) {
    std::vector<AnimationCurve::Key> keys;
    for (size_t i = 0; i < from.Count(); ++i) {
        const TemplateValue point = from[i];
        if (!point.IsList() || point.Count() < 2 || point.Count() > 4)
            point.Fail("expected a point of the curve: [time, value]");
        float numbers[4] = {};
        for (size_t n = 0; n < point.Count(); ++n) ReadValue(point[n], numbers[n]);
        const float slopeBefore = numbers[2], slopeAfter = point.Count() == 4 ? numbers[3] : slopeBefore;
        keys.push_back({numbers[0], numbers[1], slopeBefore, slopeAfter});
        if (i > 0 && keys[i].Time <= keys[i - 1].Time)
            point.Fail("the points of a curve must be sorted by time");
    }
    const auto straightSlope = [&keys](size_t left) {
        return (keys[left + 1].Value - keys[left].Value) / (keys[left + 1].Time - keys[left].Time);
    };
    for (size_t i = 0; i < keys.size(); ++i) {
        if (from[i].Count() > 2) continue;
        if (i > 0) keys[i].In = straightSlope(i - 1);
        if (i + 1 < keys.size()) keys[i].Out = straightSlope(i);
    }
    into = AnimationCurve(std::move(keys));
}

}  // namespace Orvanta
