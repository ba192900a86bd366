#pragma once

#include <vector>

namespace Orvanta {

class TemplateValue;

// A value drawn over time, through keys in the order of their times.
class AnimationCurve {
public:
    struct Key {
        float Time = 0, Value = 0;
        float In = 0, Out = 0;  // how steeply the curve arrives and leaves, in value per time
    };
    enum class Beyond { Hold, Repeat };  // what lies before the first key and after the last

    AnimationCurve() = default;
    explicit AnimationCurve(std::vector<Key> keys, Beyond beyond = Beyond::Hold);

    float Evaluate(float time) const;  // 0 without keys
    const std::vector<Key>& Keys() const { return _keys; }

private:
    std::vector<Key> _keys;
    Beyond _beyond = Beyond::Hold;
};

// [[0, 1], [0.5, 0.2], [1, 0]] are points with straight lines between them. A third number gives a point the
// slope with which the curve goes through it; a third and a fourth those on its left and its right.
void ReadValue(const TemplateValue& from, AnimationCurve& into);

}  // namespace Orvanta
