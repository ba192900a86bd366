#include "stage/show/Models.h"

#include "animation/Animator.h"
#include "app/ToQt.h"
#include "objects/GameObject.h"
#include "show/InFrontOfGround.h"
#include "show/Unseen.h"
#include "stage/Motion.h"
#include "stage/StageSpace.h"
#include "stage/show/NearerPlace.h"
#include "stage/show/Puffs.h"

namespace Orvanta {

namespace {

// Margins around the bounds of a visual, in cells. A model appears when the camera comes within the first,
// and disappears when it leaves the second.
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
    return {ToQt(current.Clip), ToQt(previous.Clip), current.NormalizedTime, previous.NormalizedTime,
        animator->BlendWeight()};
}

}  // namespace

void Models::Show(const Camera& camera) {
    ++_frame;
    for (Visual* visual : Visual::All()) {
        const float margin = _shown.contains(visual) ? DisappearMargin : AppearMargin;
        if (!IsNear(camera, *visual, margin) || IsUnseen(*visual)) continue;
        ShownVisual& shown = _shown[visual];
        if (shown.visual != visual || shown.asset != visual->Asset()) {
            ReleaseModel(shown);
            shown = {visual, visual->Asset(), AcquireModel(visual->Asset())};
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
        const bool isHidden = shown.lastFrame != _frame;
        if (isHidden) ReleaseModel(shown);
        entry = isHidden ? _shown.erase(entry) : std::next(entry);
    }
}

Models::Model Models::AcquireModel(const std::string& asset) {
    std::vector<Model>& idle = _idleModels[asset];
    if (idle.empty()) {
        Model created{_world.AddModel(asset), {}};
        if (created.root) _puffs.AddSourcesOf(*created.root);
        return created;
    }
    Model model = std::move(idle.back());
    idle.pop_back();
    if (!model.root) return model;
    for (const auto& [name, value] : model.defaultValues) model.root->setProperty(name, value);
    model.root->setProperty("visible", true);
    return model;
}

void Models::ReleaseModel(ShownVisual& shown) {
    if (shown.asset.empty()) return;
    if (shown.model.root) shown.model.root->setProperty("visible", false);
    _idleModels[shown.asset].push_back(std::move(shown.model));
    shown.asset.clear();
}

void Models::SetProperties(ShownVisual& shown, const Visual& visual) {
    shown.version = visual.Version();
    QObject& root = *shown.model.root;
    const auto set = [&](const std::string& name, const QVariant& value) {
        const bool isKnown = root.metaObject()->indexOfProperty(name.c_str()) >= 0;
        if (!isKnown) return;
        shown.model.defaultValues.try_emplace(name.c_str(), root.property(name.c_str()));
        root.setProperty(name.c_str(), value);
    };
    for (const auto& [name, value] : visual.Numbers()) set(name, value);
    for (const auto& [name, value] : visual.Colors()) set(name, ToStage(value));
}

void Models::SetPose(QObject& root, const Visual& visual, const Camera& camera) {
    const GameObject& object = visual.Object();
    const bool isInFront = object.GetInParents<InFrontOfGround>();
    const NearerPlace place(camera, object.Position(), isInFront ? NearerPlace::PastGround : 0);
    const Vector3 scale = object.Scale() * place.Scale;
    root.setProperty("position", ToStage(place.Position));
    root.setProperty("rotation", ToStage(object.Rotation()));
    root.setProperty("scale", ToStageScale(scale));
    const bool isMirrored = scale.x * scale.y * scale.z < 0;
    root.setProperty("mirrored", isMirrored);
    root.setProperty("age", visual.Age());
    root.setProperty("act", QVariant::fromValue(ActOf(visual)));
}

}  // namespace Orvanta
