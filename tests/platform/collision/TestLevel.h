#pragma once

#include <string>
#include <vector>

#include "collision/CapsuleMover.h"
#include "core/GameInstance.h"
#include "objects/GameObject.h"

namespace Orvanta {

// Builds a level from a picture of characters: '#' is a tile, '/' and '\' are ramps. '"' and '`' are ramps on
// a ceiling, which rise to the right and to the left. The lower left corner of the picture is (0, 0).
class TestLevel {
public:
    explicit TestLevel(const std::vector<std::string>& rows = {}) { Build(rows); }

    void Build(const std::vector<std::string>& rows) {
        for (size_t row = 0; row < rows.size(); ++row) {
            for (size_t column = 0; column < rows[row].size(); ++column) {
                const Vector3 centre{float(column) + 0.5f, float(rows.size() - row) - 0.5f};
                switch (rows[row][column]) {
                    case '#':
                        Add<BoxCollider>(centre);
                        break;
                    case '/':
                        Add<RampCollider>(centre).SetSize({1, 1});
                        break;
                    case '\\':
                        Add<RampCollider>(centre).SetSize({-1, 1});
                        break;
                    case '"':
                        Add<RampCollider>(centre).SetSize({-1, -1});
                        break;
                    case '`':
                        Add<RampCollider>(centre).SetSize({1, -1});
                        break;
                }
            }
        }
    }

    template <class C>
    C& Add(Vector3 position, std::string name = "Solid") {
        GameObject& object = GameObject::Create(std::move(name));
        object.SetLayer("Ground");
        object.SetPosition(position);
        return object.Add<C>();
    }

    // The position of a runner is that of its feet.
    CapsuleMover& AddRunner(Vector3 feet) {
        GameObject& object = GameObject::Create("Runner");
        object.SetLayer("Player");
        object.SetPosition(feet);
        CapsuleMover& mover = object.Add<CapsuleMover>();
        mover.SetRadius(0.35f);
        mover.SetHeight(1.6f);
        mover.SetOffset({0, 0.8f});
        return mover;
    }

private:
    GameInstance _instance;
    GameInstance::Scope _scope{_instance};
};

}  // namespace Orvanta
