#pragma once

#include <array>
#include <vector>

#include "core/Quaternion.h"
#include "core/Ref.h"
#include "core/Vector.h"
#include "objects/GameObject.h"

namespace Orvanta {

// The platforms and blocks of a peer that runners stand on and that move, with where they were lately. What
// moves joins once; it leaves by itself when it is destroyed.
class MovingSolids {
public:
    static constexpr int Ticks = 64;

    void Add(GameObject& solid);
    void Remember(int tick);  // how they are at its end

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
        Ref<GameObject> object;
        std::array<Pose, Ticks> poses;
        Pose now;
    };
    static void Put(const Solid& solid, const Pose& pose);

    std::vector<Solid> _solids;
};

MovingSolids& Solids();

}  // namespace Orvanta
