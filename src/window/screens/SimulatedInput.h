#pragma once

#include <string_view>

#include "core/Vector.h"

class QPointF;

namespace Orvanta {

class Widget;

// Simulates a player's finger, for tests and demos. It sends events to the window, so they are handled like
// real ones.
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
    SimulatedFinger& Press(const Widget& widget);  // at its centre
    SimulatedFinger& MoveTo(Vector2 screenPoint);
    SimulatedFinger& MoveBy(Vector2 points);
    SimulatedFinger& Release();
    void Click(Vector2 screenPoint) { Press(screenPoint).Release(); }
    void Click(const Widget& widget) { Press(widget).Release(); }

private:
    enum class Step { Down, Move, Up };
    explicit SimulatedFinger(int number) : _number(number) {}
    void Send(Step step);  // to the window, with the current position
    void SendTouch(Step step, QPointF inWindow) const;
    void SendMouse(Step step, QPointF inWindow) const;

    static constexpr int MouseNumber = 0;
    int _number;
    Vector2 _screenPoint;
    bool _isDown = false;
};

void SimulateWheel(Vector2 screenPoint, Vector2 notches);
void SimulateTyping(std::string_view text);
// Simulates an input method with which the player is composing a character, such as a Korean syllable. An
// empty text cancels the character.
void SimulateComposition(std::string_view unfinished);

}  // namespace Orvanta
