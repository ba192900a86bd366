#pragma once

#include <vector>

namespace Orvanta {

class TemplateValue;

// A curve that describes how a value changes over time. It passes through points, the keys, which are sorted
// by time.
class AnimationCurve {
public:
    struct Key {
        float Time = 0, Value = 0;
        float SlopeBefore = 0, SlopeAfter = 0;  // of the curve, on both sides of the key
    };
    // How the curve continues before the first key and after the last.
    enum class Extrapolation { Hold, Repeat };

    AnimationCurve() = default;
    explicit AnimationCurve(std::vector<Key> keys, Extrapolation extrapolation = Extrapolation::Hold);

    float Evaluate(float time) const;  // 0 if there are no keys
    const std::vector<Key>& Keys() const { return _keys; }

private:
    std::vector<Key> _keys;
    Extrapolation _extrapolation = Extrapolation::Hold;
};

// Reads a list of points: [[0, 1], [0.5, 0.2], [1, 0]]. Each point is [time, value], [time, value, slope] or
// [time, value, slopeBefore, slopeAfter]. A point without slopes gets those of the straight lines to its
// neighbours, so a curve of such points consists of straight lines.
void ReadValue(const TemplateValue& from, AnimationCurve& into);

}  // namespace Orvanta
