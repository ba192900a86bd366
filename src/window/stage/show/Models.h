#pragma once

#include <map>
#include <vector>

#include "core/Ref.h"
#include "show/Visual.h"
#include "stage/StageWorld.h"
#include "view/Camera.h"

namespace Orvanta {

class Particles;

// Draws a model for each Visual that the camera sees. When a Visual gets out of sight or is hidden, its model
// is kept and reused.
class Models {
public:
    Models(StageWorld& world, Particles& particles) : _world(world), _particles(particles) {}

    void Show(const Camera& camera);

private:
    struct Model {
        std::unique_ptr<QObject> root;                 // null if its file is missing or invalid
        std::map<QByteArray, QVariant> defaultValues;  // of the properties that visuals have set
    };
    struct ShownVisual {
        Ref<Visual> visual;
        std::string asset;
        Model model;
        int version = -1;   // Visual::Version when the properties were set
        int lastFrame = 0;  // in which it was shown
    };

    Model AcquireModel(const std::string& asset);
    void ReleaseModel(ShownVisual& shown);
    void ReleaseHiddenModels();
    static void SetProperties(ShownVisual& shown, const Visual& visual);
    static void SetPose(QObject& root, const Visual& visual, const Camera& camera);

    StageWorld& _world;
    Particles& _particles;
    std::map<const Visual*, ShownVisual> _shown;
    std::map<std::string, std::vector<Model>> _idleModels;  // by asset
    int _frame = 0;
};

}  // namespace Orvanta
