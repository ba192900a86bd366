#include "stage/show/Models.h"

#include "animation/Animator.h"
#include "app/ToQt.h"
#include "objects/GameObject.h"
#include "show/InFrontOfGround.h"
#include "show/Unseen.h"
#include "stage/Motion.h"
#include "stage/StageSpace.h"
#include "stage/show/Particles.h"
#include "stage/show/PlacementCloserToCamera.h"

namespace Orvanta {

namespace {

// A model appears when the camera comes close to the bounds of its visual, and disappears when the camera is
// far enough away again. These are the distances between the bounds and the edge of the picture, in cells.
// They differ, so that a model near the edge doesn't appear and disappear all the time.
constexpr float AppearMargin = 2, DisappearMargin = 6;

bool IsUnseen(const Visual& visual) {
    if (Unseen::All().empty()) return false;  // the usual case, which saves the search below
    const Unseen* unseen = visual.Object().GetInParents<Unseen>();
    return unseen && unseen->Enabled();
}

bool IsNear(const Camera& camera, const Visual& visual, float margin) {
    Bounds bounds = visual.WorldBounds();
    bounds.Size += Vector3::One() * (2 * margin);
    return camera.Sees(bounds);
}

Act ActOf(const Visual& visual) {
    const Animator* animator = visual.Object().GetInParents<Animator>();
    if (!animator) return {};
    const AnimatorState current = animator->State(), previous = animator->FadingState();
    return {.Clip = ToQt(current.Clip),
        .LastClip = ToQt(previous.Clip),
        .Time = current.NormalizedTime,
        .LastTime = previous.NormalizedTime,
        .Blend = animator->BlendWeight()};
}

}  // namespace

void Models::Show(const Camera& camera) {
    ++_frame;
    for (Visual* visual : Visual::All()) {
        const float margin = _shown.contains(visual) ? DisappearMargin : AppearMargin;
        if (!IsNear(camera, *visual, margin) || IsUnseen(*visual)) continue;
        ShownVisual& shown = _shown[visual];
        // The entry can be new, or belong to a destroyed visual that had the same address. In both cases, its
        // reference `shown.visual` is null.
        const bool isEntryOfThisVisual = shown.visual == visual;
        const bool hasRightModel = isEntryOfThisVisual && shown.asset == visual->Asset();
        if (!hasRightModel) {
            ReleaseModel(shown);
            shown = {.visual = visual, .asset = visual->Asset(), .model = AcquireModel(visual->Asset())};
        }
        shown.lastFrame = _frame;
        if (!shown.model.root) continue;
        if (shown.version != visual->Version()) SetProperties(shown, *visual);
        SetPose(*shown.model.root, *visual, camera);
    }
    ReleaseHiddenModels();
}

void Models::ReleaseHiddenModels() {
    for (auto entry = _shown.begin(); entry != _shown.end();) {
        ShownVisual& shown = entry->second;
        const bool isShown = shown.lastFrame == _frame;
        if (isShown) {
            ++entry;
            continue;
        }
        ReleaseModel(shown);
        entry = _shown.erase(entry);
    }
}

Models::Model Models::AcquireModel(const std::string& asset) {
    std::vector<Model>& idleModels = _idleModels[asset];
    if (idleModels.empty()) {
        Model newModel{.root = _world.AddModel(asset), .defaultValues = {}};
        if (newModel.root) _particles.AddSourcesOf(*newModel.root);
        return newModel;
    }
    Model model = std::move(idleModels.back());
    idleModels.pop_back();
    // Undo what the previous visual of this model has set.
    for (const auto& [name, value] : model.defaultValues) model.root->setProperty(name, value);
    model.root->setProperty("visible", true);
    return model;
}

void Models::ReleaseModel(ShownVisual& shown) {
    if (!shown.model.root) return;  // the entry is new, or the model's file is missing or invalid
    shown.model.root->setProperty("visible", false);
    _idleModels[shown.asset].push_back(std::move(shown.model));
}

void Models::SetProperties(ShownVisual& shown, const Visual& visual) {
    shown.version = visual.Version();
    QObject& root = *shown.model.root;
    const auto setProperty = [&](const std::string& name, const QVariant& value) {
        const bool isKnown = root.metaObject()->indexOfProperty(name.c_str()) >= 0;
        if (!isKnown) return;
        // AcquireModel restores the default value when another visual gets this model.
        shown.model.defaultValues.try_emplace(name.c_str(), root.property(name.c_str()));
        root.setProperty(name.c_str(), value);
    };
    for (const auto& [name, value] : visual.Numbers()) setProperty(name, value);
    for (const auto& [name, value] : visual.Colors()) setProperty(name, ToStageColor(value));
}

void Models::SetPose(QObject& root, const Visual& visual, const Camera& camera) {
    const GameObject& object = visual.Object();
    // An object in front of the ground is drawn closer to the camera, so that the ground doesn't cover it,
    // and smaller, so that its size in the picture stays the same. Other objects stay where they are.
    const bool isInFront = object.GetInParents<InFrontOfGround>();
    const float distanceTowardsCamera = isInFront ? PlacementCloserToCamera::DistanceInFrontOfGround : 0;
    const PlacementCloserToCamera placement(camera, object.Position(), distanceTowardsCamera);
    const Vector3 scale = object.Scale() * placement.Scale;
    root.setProperty("position", ToStage(placement.Position));
    root.setProperty("rotation", ToStage(object.Rotation()));
    root.setProperty("scale", ToStageScale(scale));
    const bool isMirrored = scale.x * scale.y * scale.z < 0;
    root.setProperty("mirrored", isMirrored);
    root.setProperty("age", visual.Age());
    root.setProperty("act", QVariant::fromValue(ActOf(visual)));
}

}  // namespace Orvanta
