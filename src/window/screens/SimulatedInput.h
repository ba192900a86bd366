#pragma once

#include <string_view>

#include "core/Vector.h"

namespace Orvanta {

class Widget;

// Hands for tests and demos. What they do takes the same way as what a player does, from the window's events on.
//
//     SimulatedFinger finger;
//     finger.Click(_btnClose);
//     finger.Press({960, 540}).MoveBy({0, 200}).Release();
class SimulatedFinger {
public:
    SimulatedFinger();
    ~SimulatedFinger();
    static SimulatedFinger Mouse();

    SimulatedFinger& Press(Vector2 screenPoint);
    SimulatedFinger& Press(const Widget& widget);  // in its middle
    SimulatedFinger& MoveTo(Vector2 screenPoint);
    SimulatedFinger& MoveBy(Vector2 points);
    SimulatedFinger& Release();
    void Click(Vector2 screenPoint) { Press(screenPoint).Release(); }
    void Click(const Widget& widget) { Press(widget).Release(); }

private:
    enum class Step { Down, Move, Up };
    explicit SimulatedFinger(int number) : _number(number) {}
    void Send(Step step);

    int _number;  // 0 is the mouse
    Vector2 _at;
    bool _down = false;
};

void SimulateWheel(Vector2 screenPoint, Vector2 notches);
void SimulateTyping(std::string_view text);
// A syllable that is still changing, as when Korean is written. An empty one ends that without a result.
void SimulateComposition(std::string_view unfinished);

}  // namespace Orvanta
