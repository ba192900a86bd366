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

void ReadValue(const TemplateValue& from, AnimationCurve& into) {
    std::vector<AnimationCurve::Key> keys;
    for (size_t i = 0; i < from.Count(); ++i) {
        const TemplateValue point = from[i];
        if (!point.IsList() || point.Count() < 2 || point.Count() > 4)
            point.Fail("expected a point of the curve: [time, value]");
        float numbers[4] = {};
        for (size_t n = 0; n < point.Count(); ++n) ReadValue(point[n], numbers[n]);
        keys.push_back({numbers[0], numbers[1], numbers[2], point.Count() == 4 ? numbers[3] : numbers[2]});
        if (i > 0 && keys[i].Time <= keys[i - 1].Time) point.Fail("it comes before the point on its left");
    }
    const auto slope = [&keys](size_t left) {
        return (keys[left + 1].Value - keys[left].Value) / (keys[left + 1].Time - keys[left].Time);
    };
    for (size_t i = 0; i < keys.size(); ++i) {
        if (from[i].Count() > 2) continue;
        if (i > 0) keys[i].In = slope(i - 1);
        if (i + 1 < keys.size()) keys[i].Out = slope(i);
    }
    into = AnimationCurve(std::move(keys));
}

}  // namespace Orvanta
