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
constexpr float ComesWithin = 2, GoesBeyond = 6;

bool IsUnseen(const Visual& visual) {
    if (Unseen::All().empty()) return false;  // the usual case, which saves the search below
    const Unseen* veil = visual.Object().GetInParents<Unseen>();
    return veil && veil->Enabled();
}

bool IsNear(const Camera& camera, const Visual& visual, float margin) {
    Bounds bounds = visual.WorldBounds();
    bounds.Size += Vector3::One() * (2 * margin);
    return camera.Sees(bounds);
}

Act ActOf(const Visual& visual) {
    const Animator* animator = visual.Object().GetInParents<Animator>();
    if (!animator) return {};
    const AnimatorState now = animator->State(), before = animator->Fading();
    return {ToQt(now.Clip), ToQt(before.Clip), now.NormalizedTime, before.NormalizedTime, animator->Blend()};
}

}  // namespace

void Models::Show(const Camera& camera) {
    ++_frame;
    for (Visual* visual : Visual::All()) {
        const auto known = _shown.find(visual);
        if (!IsNear(camera, *visual, known == _shown.end() ? ComesWithin : GoesBeyond) || IsUnseen(*visual))
            continue;
        Shown& shown = known == _shown.end() ? _shown[visual] : known->second;
        if (shown.of != visual || shown.asset != visual->Asset()) {
            PutBack(shown);
            shown = {visual, visual->Asset(), Take(visual->Asset())};
        }
        shown.frame = _frame;
        if (!shown.model.root) continue;
        if (shown.version != visual->Version()) Dress(shown, *visual);
        Pose(*shown.model.root, *visual, camera);
    }
    for (auto each = _shown.begin(); each != _shown.end();) {
        const bool gone = each->second.frame != _frame;
        if (gone) PutBack(each->second);
        each = gone ? _shown.erase(each) : std::next(each);
    }
}

Models::Model Models::Take(const std::string& asset) {
    std::vector<Model>& idle = _idle[asset];
    if (idle.empty()) {
        Model made{_world.AddModel(asset), {}};
        if (made.root) _puffs.Watch(*made.root);
        return made;
    }
    Model model = std::move(idle.back());
    idle.pop_back();
    if (!model.root) return model;
    for (const auto& [name, value] : model.ownValues) model.root->setProperty(name, value);
    model.root->setProperty("visible", true);
    return model;
}

void Models::PutBack(Shown& shown) {
    if (shown.asset.empty()) return;
    if (shown.model.root) shown.model.root->setProperty("visible", false);
    _idle[shown.asset].push_back(std::move(shown.model));
    shown.asset.clear();
}

void Models::Dress(Shown& shown, const Visual& visual) {
    shown.version = visual.Version();
    QObject& root = *shown.model.root;
    const auto set = [&](const std::string& name, const QVariant& value) {
        if (root.metaObject()->indexOfProperty(name.c_str()) < 0) return;
        shown.model.ownValues.try_emplace(name.c_str(), root.property(name.c_str()));
        root.setProperty(name.c_str(), value);
    };
    for (const auto& [name, value] : visual.Numbers()) set(name, value);
    for (const auto& [name, value] : visual.Colors()) set(name, ToStage(value));
}

void Models::Pose(QObject& root, const Visual& visual, const Camera& camera) {
    const GameObject& object = visual.Object();
    const bool isInFront = object.GetInParents<InFrontOfGround>();
    const NearerPlace place(camera, object.Position(), isInFront ? NearerPlace::PastGround : 0);
    const Vector3 scale = object.Scale() * place.Size;
    root.setProperty("position", ToStage(place.At));
    root.setProperty("rotation", ToStage(object.Rotation()));
    root.setProperty("scale", ToStageScale(scale));
    root.setProperty("mirrored", scale.x * scale.y * scale.z < 0);
    root.setProperty("age", visual.Age());
    root.setProperty("act", QVariant::fromValue(ActOf(visual)));
}

}  // namespace Orvanta
