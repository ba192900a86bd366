#pragma once

#include <vector>

namespace Orvanta {

class TemplateValue;

// A value that changes over time: a curve through keys, which are sorted by time.
class AnimationCurve {
public:
    struct Key {
        float Time = 0, Value = 0;
        float In = 0, Out = 0;  // the slope of the curve just before and just after the key
    };
    enum class Beyond { Hold, Repeat };  // how the curve continues before the first key and after the last

    AnimationCurve() = default;
    explicit AnimationCurve(std::vector<Key> keys, Beyond beyond = Beyond::Hold);

    float Evaluate(float time) const;  // 0 if there are no keys
    const std::vector<Key>& Keys() const { return _keys; }

private:
    std::vector<Key> _keys;
    Beyond _beyond = Beyond::Hold;
};

// [[0, 1], [0.5, 0.2], [1, 0]] are points, [time, value], with straight lines between them. A third number is
// the slope of the curve at that point. If there is a fourth, the third is the slope on the left and the
// fourth on the right.
void ReadValue(const TemplateValue& from, AnimationCurve& into);

}  // namespace Orvanta
