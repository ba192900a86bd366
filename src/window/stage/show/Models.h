#pragma once

#include <map>
#include <vector>

#include "core/Ref.h"
#include "show/Visual.h"
#include "stage/StageWorld.h"
#include "view/Camera.h"

namespace Orvanta {

class Puffs;

// A model for each visual that the camera sees. One that is out of sight, or hidden, leaves its model to the next.
class Models {
public:
    Models(StageWorld& world, Puffs& puffs) : _world(world), _puffs(puffs) {}

    void Show(const Camera& camera);

private:
    struct Model {
        std::unique_ptr<QObject> root;             // none if its file can't be shown
        std::map<QByteArray, QVariant> ownValues;  // of what visuals have set
    };
    struct Shown {
        Ref<Visual> of;
        std::string asset;
        Model model;
        int version = -1;
        int frame = 0;
    };

    Model Take(const std::string& asset);
    void PutBack(Shown& shown);
    void Dress(Shown& shown, const Visual& visual);
    static void Pose(QObject& root, const Visual& visual, const Camera& camera);

    StageWorld& _world;
    Puffs& _puffs;
    std::map<const Visual*, Shown> _shown;
    std::map<std::string, std::vector<Model>> _idle;
    int _frame = 0;
};

}  // namespace Orvanta
