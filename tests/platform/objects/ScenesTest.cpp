/*
 * Checks how scenes are loaded, replaced and unloaded, and what their objects notice of it. Scene
 * contents are read from JSON text in memory, and LoadedScenes() turns them into objects. Object
 * callbacks and scene events are written to the same log, so one comparison covers the order of
 * both.
 */
#include "objects/Scenes.h"

#include <gtest/gtest.h>

#include "events/EventBus.h"
#include "objects/CallbackRecorder.h"
#include "objects/SceneContent.h"

namespace Orvanta {
namespace {

using Callbacks = std::vector<std::string>;

// In JSON the field is called "load", without the underscore, and holds the path of an object.
struct Crane final : Component {
    Ref<GameObject> _load;
    TEMPLATE_FIELDS(_load)
};
REGISTER_COMPONENT(Crane)

struct SceneEventRecorder final : Listener<SceneLoadedEvent>, Listener<SceneUnloadedEvent> {
    // Each event type has its own Listener base, so the calls must name the base and both must be
    // started.
    SceneEventRecorder() {
        Listener<SceneLoadedEvent>::StartListening();
        Listener<SceneUnloadedEvent>::StartListening();
    }
    void OnEvent(const SceneLoadedEvent& event) override {
        CallbackRecorder::Log->Write(event.Name + " loaded");
    }
    void OnEvent(const SceneUnloadedEvent& event) override {
        CallbackRecorder::Log->Write(event.Name + " unloaded");
    }
};

class GameScenes : public testing::Test, protected TestWorld {
protected:
    static SceneContent Read(const std::string& json) {
        return SceneContent::FromFile({"test", "test.scene.json", json});
    }

    SceneEventRecorder sceneEvents;
    CallbackLog& log = *CallbackRecorder::Log;
    // Four objects: a parent with a child, an inactive one that must stay silent, and a second
    // root that shows the order among roots.
    const SceneContent harbour = Read(R"({ "objects": [
        { "name": "quay", "components": [ { "type": "CallbackRecorder" } ],
          "children": [ { "name": "crane", "components": [ { "type": "CallbackRecorder" } ] } ] },
        { "name": "fog", "active": false, "components": [ { "type": "CallbackRecorder" } ] },
        { "name": "ship", "components": [ { "type": "CallbackRecorder" } ] } ] })");
    const SceneContent empty = Read("{}");
};

TEST_F(GameScenes, CreateAndEnableAllObjectsBeforeTheLoadedEvent) {
    Scene& before = LoadedScenes().Active();
    Scene& scene = LoadedScenes().Load("Harbour", harbour);
    // All active objects are created before the first is enabled, and the event comes last, so its
    // listeners find a complete scene. The fog gets no callbacks.
    EXPECT_EQ(log.Take(), (Callbacks{"quay created", "crane created", "ship created", "quay enabled",
                              "crane enabled", "ship enabled", "Harbour loaded"}));
    RunOneFrame();
    EXPECT_EQ(log.Take(), (Callbacks{"quay started", "crane started", "ship started"}));
    // Loading a scene beside the others does not make it the active one.
    EXPECT_EQ(&LoadedScenes().Active(), &before);
    EXPECT_EQ(LoadedScenes().Find("Harbour"), &scene);
    EXPECT_TRUE(scene.Find("quay/crane"));

    LoadedScenes().Unload(scene);
    // Roots go in reverse order, the ship before the quay, but within a root the parent still
    // comes before its child.
    EXPECT_EQ(log.Take(), (Callbacks{"ship disabled", "ship destroyed", "quay disabled", "crane disabled",
                              "quay destroyed", "crane destroyed", "Harbour unloaded"}));
    EXPECT_EQ(LoadedScenes().Find("Harbour"), nullptr);
}

TEST_F(GameScenes, CanReplaceAllOthersExceptForKeptObjects) {
    Scenes& scenes = LoadedScenes();
    const Ref<GameObject> music(&GameObject::Create("music")), door(&GameObject::Create("door"));
    scenes.Load("Harbour", harbour);
    // Moves the music to the persistent scene, which a replacement leaves loaded. The door has no
    // such protection and goes with its scene.
    KeepAcrossScenes(*music);

    Scene& title = scenes.Load("Title", empty, Scenes::As::Replacement);
    EXPECT_EQ(&scenes.Active(), &title);
    EXPECT_EQ(scenes.Loaded(), (std::vector{&scenes.Persistent(), &title}));
    EXPECT_FALSE(door);
    ASSERT_TRUE(music);
    EXPECT_EQ(&music->GetScene(), &scenes.Persistent());
    EXPECT_EQ(log.Take().back(), "Title loaded");

    scenes.Unload(title);
    // The title was the only ordinary scene left, so another active scene has to take its place.
    EXPECT_NE(&scenes.Active(), &scenes.Persistent())
        << "new objects must not be created in the persistent scene";
    EXPECT_THROW(scenes.Unload(scenes.Persistent()), std::logic_error);
}

TEST_F(GameScenes, MayBeUnloadedByOneOfTheirObjects) {
    Scene& scene = LoadedScenes().Load("Harbour", harbour);
    // The unloading starts while the quay is already being destroyed. The crane is reached by
    // both, yet must be destroyed only once.
    log.When["quay disabled"] = [&] { LoadedScenes().Unload(scene); };
    scene.Find("quay")->DestroyNow();
    const Callbacks callbacks = log.Take();
    EXPECT_EQ(callbacks.back(), "Harbour unloaded");
    EXPECT_EQ(std::count(callbacks.begin(), callbacks.end(), "crane destroyed"), 1);
}

TEST_F(GameScenes, MayReferToTheirOwnObjects) {
    // The crane is listed before the box it refers to, so paths can only be resolved once all
    // objects of the scene exist. They start at the roots of the scene.
    const Scene& scene = LoadedScenes().Load("Yard", Read(R"({ "objects": [
        { "name": "crane", "components": [ { "type": "Crane", "load": "box/lid" } ] },
        { "name": "box", "children": [ { "name": "lid" } ] } ] })"));
    ASSERT_TRUE(scene.Get<Crane>()->_load);
    EXPECT_EQ(scene.Get<Crane>()->_load->Name(), "lid");
}

}  // namespace
}  // namespace Orvanta
