#pragma once

#include <optional>

#include "core/Bounds.h"
#include "level/objects/PlatformObject.h"

namespace Orvanta {

// A thing of a level that works by itself, or once somebody has set it off. What it does follows from the time alone. So all
// peers see the same, whoever joins late too, and a client's own runner meets it where the authority will:
//
//     class Gate final : public ClockworkObject, public IFromInteractionSave<UserGateSave> {
//         void Rest() override { MoveTo(0); }
//         void Work(float time) override { MoveTo(std::sin(time)); }
//     };
class ClockworkObject : public PlatformObject {
public:
    // It stands as the map has it: before the race, after each round, and when all are dead.
    virtual void Rest() = 0;
    // In the ticks of a race, that many seconds after it began. Runners have moved by then.
    virtual void Work(float time) = 0;
    // Where it is then. While no runner is anywhere near what is there of it to meet, it doesn't work.
    virtual Vector3 PlaceAt(float time) const;
    const Bounds& Reach() const { return _reach; }  // around its place
    virtual void HangOnRail() {}                    // which moves it from then on

protected:
    void OnPlaced(LevelSpawner& level, Vector2Int cell) override;
    int Number() const { return _number; }    // in its level
    void SetReach(const GameObject& object);  // to that of all its colliders

    std::optional<float> SinceSetOff() const;  // seconds; none: nobody has
    void SetOff() const;                       // once, until it is called off or rests
    void CallOff() const;

    // Tells its model, whose property "mood" says what it does; its age begins anew with each.
    void Look(int mood);

private:
    int _number = 0;
    Bounds _reach;
    int _mood = 0;
};

}  // namespace Orvanta
