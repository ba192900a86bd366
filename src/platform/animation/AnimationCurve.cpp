/*
 * Evaluates curves through keys and reads them from templates. ReadValue turns each point into a
 * key, fills in slopes that the file leaves out and builds the curve. Evaluate first maps the time
 * into the keys' range if the curve repeats, then finds the two keys around it and interpolates
 * between them.
 */
#include "animation/AnimationCurve.h"

#include "objects/templates/TemplateValue.h"

namespace Orvanta {

namespace {

// Cubic Hermite interpolation.
float Interpolate(const AnimationCurve::Key& from, const AnimationCurve::Key& to, float time) {
    // Never 0 when called from Evaluate, which picks keys with from.Time <= time < to.Time.
    const float duration = to.Time - from.Time;
    const float t = (time - from.Time) / duration;
    const float remaining = 1 - t;
    // Slopes are per unit of time but t runs from 0 to 1, hence the factor `duration`. From (0, 1)
    // to (0.5, 0.2) with slopes of -1.6, time 0.25 gives 0.4 + 0.2 = 0.6.
    return remaining * remaining * ((1 + 2 * t) * from.Value + t * duration * from.SlopeAfter) +
           t * t * ((1 + 2 * remaining) * to.Value - remaining * duration * to.SlopeBefore);
}

bool HasSlope(const TemplateValue& point) {
    return point.Count() > 2;
}

// Reads [time, value], [time, value, slope] or [time, value, slope before, slope after].
AnimationCurve::Key ReadKey(const TemplateValue& point) {
    if (!point.IsList() || point.Count() < 2 || point.Count() > 4)
        point.Fail("expected a point of the curve: [time, value]");
    AnimationCurve::Key key;
    ReadValue(point[0], key.Time);
    ReadValue(point[1], key.Value);
    if (HasSlope(point)) ReadValue(point[2], key.SlopeBefore);
    const bool hasTwoSlopes = point.Count() == 4;
    if (hasTwoSlopes)
        ReadValue(point[3], key.SlopeAfter);
    else
        key.SlopeAfter = key.SlopeBefore;
    return key;
}

}  // namespace

AnimationCurve::AnimationCurve(std::vector<Key> keys, Extrapolation extrapolation)
    : _keys(std::move(keys)),
      _extrapolation(extrapolation) {
    // Stable, so keys at the same time keep their order and make a jump: at that very time,
    // Evaluate returns the last one's value.
    std::ranges::stable_sort(_keys, {}, &Key::Time);
}

float AnimationCurve::Evaluate(float time) const {
    if (_keys.empty()) return 0;
    const float start = _keys.front().Time;
    const float length = _keys.back().Time - start;
    if (_extrapolation == Extrapolation::Repeat && length > 0) {
        const float repetitions = (time - start) / length;
        // Rounding down also handles times before the start: with keys from 1 to 3, time 0 is -0.5
        // repetitions and becomes 2. Time 3 becomes 1, so the end shows the first key's time.
        time = start + (repetitions - std::floor(repetitions)) * length;
    }
    const auto nextKey = std::ranges::upper_bound(_keys, time, {}, &Key::Time);
    if (nextKey == _keys.begin()) return nextKey->Value;
    if (nextKey == _keys.end()) return _keys.back().Value;
    return Interpolate(*std::prev(nextKey), *nextKey, time);
}

void ReadValue(const TemplateValue& from, AnimationCurve& into) {
    std::vector<AnimationCurve::Key> keys;
    for (size_t i = 0; i < from.Count(); ++i) {
        keys.push_back(ReadKey(from[i]));
        // Equal times are refused too, since slopeOfLine divides by the difference.
        if (i > 0 && keys[i].Time <= keys[i - 1].Time)
            from[i].Fail("the points of a curve must be sorted by time");
    }
    // If the file gives a point no slopes, use those of the straight lines to its neighbours.
    const auto slopeOfLine = [&keys](size_t fromIndex, size_t toIndex) {
        const AnimationCurve::Key &start = keys[fromIndex], &end = keys[toIndex];
        return (end.Value - start.Value) / (end.Time - start.Time);
    };
    for (size_t i = 0; i < keys.size(); ++i) {
        if (HasSlope(from[i])) continue;
        // For [[0, 1], [0.5, 0.2], [1, 0]] the middle key gets -1.6 before and -0.4 after. The
        // outer sides of the end keys stay 0, which Evaluate doesn't use.
        if (i > 0) keys[i].SlopeBefore = slopeOfLine(i - 1, i);
        if (i + 1 < keys.size()) keys[i].SlopeAfter = slopeOfLine(i, i + 1);
    }
    // This also sets the extrapolation to Hold, whatever `into` had before.
    into = AnimationCurve(std::move(keys));
}

}  // namespace Orvanta
