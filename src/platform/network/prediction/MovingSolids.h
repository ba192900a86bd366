#pragma once

#include <array>
#include <vector>

#include "core/Quaternion.h"
#include "core/Ref.h"
#include "core/Vector.h"
#include "objects/GameObject.h"

namespace Orvanta {

class Collider;

// The platforms and blocks of a peer that runners stand on and that move, with where they were lately. What
// moves joins once; it leaves by itself when it is destroyed. Its child "Model" is drawn between two ticks, as
// runners are.
class MovingSolids {
public:
    static constexpr int Ticks = 64;

    void Add(GameObject& solid);
    // Elsewhere all of a sudden, as if it had always been there.
    void Put(GameObject& solid, Vector3 place);
    void Remember(int tick);  // how they are at its end
    void Draw(double tick);

    // How far what somebody touched at a tick has come until another one.
    Vector3 CarriedSince(Vector3 feet, double then, double now) const;
    // How far it has come since the end of a tick.
    Vector3 WaySince(GameObject& solid, int tick);
    // It has been put where the authority had it at the end of a tick. Since then it has come that far.
    void Correct(GameObject& solid, int tick, Vector3 way);

    // Puts them where they were at the end of a tick, and in the end back to where they are.
    class Then {
    public:
        explicit Then(MovingSolids& solids);
        ~Then();
        void Show(int tick);

    private:
        MovingSolids& _solids;
    };

private:
    struct Pose {
        int tick = 0;
        Vector3 position;
        Quaternion rotation;
    };
    struct Solid {
        Ref<GameObject> object, model;
        Ref<Collider> collider;
        Vector3 home;    // of the model, in its object
        Vector3 behind;  // how far from there it is drawn
        // How far off it was when it was put right last: what is drawn closes that gap evenly.
        Vector3 gap;
        int gapSince = 0;
        std::array<Pose, Ticks> poses;
        Pose now;
    };
    static void SetPose(const Solid& solid, const Pose& pose);
    static Vector3 PlaceAt(const Solid& solid, double tick);
    static Vector3 GapAt(const Solid& solid, double tick);
    Solid* Find(const GameObject& object);

    std::vector<Solid> _solids;
    int _now = 0;
};

MovingSolids& Solids();

}  // namespace Orvanta
