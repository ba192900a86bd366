#include "objects/Scenes.h"

#include <gtest/gtest.h>

#include "events/EventBus.h"
#include "objects/SceneContent.h"
#include "objects/Witness.h"

namespace Orvanta {
namespace {

using Steps = std::vector<std::string>;

struct Crane final : Component {
    Ref<GameObject> _load;
    TEMPLATE_FIELDS(_load)
};
REGISTER_COMPONENT(Crane)

struct Notices final : Listener<SceneLoadedEvent>, Listener<SceneUnloadedEvent> {
    Notices() {
        Listener<SceneLoadedEvent>::StartListening();
        Listener<SceneUnloadedEvent>::StartListening();
    }
    void OnEvent(const SceneLoadedEvent& event) override { Witness::Notes->Write(event.Name + " loaded"); }
    void OnEvent(const SceneUnloadedEvent& event) override {
        Witness::Notes->Write(event.Name + " unloaded");
    }
};

class ScenesOfAGame : public testing::Test, protected World {
protected:
    static SceneContent Read(const std::string& json) {
        return SceneContent::FromFile({"test", "test.scene.json", json});
    }

    Notices notices;
    Diary& diary = *Witness::Notes;
    const SceneContent harbour = Read(R"({ "objects": [
        { "name": "quay", "components": [ { "type": "Witness" } ],
          "children": [ { "name": "crane", "components": [ { "type": "Witness" } ] } ] },
        { "name": "fog", "active": false, "components": [ { "type": "Witness" } ] },
        { "name": "ship", "components": [ { "type": "Witness" } ] } ] })");
    const SceneContent empty = Read("{}");
};

TEST_F(ScenesOfAGame, CreateAndEnableAllObjectsBeforeTheLoadedEvent) {
    Scene& before = LoadedScenes().Active();
    Scene& scene = LoadedScenes().Load("Harbour", harbour);
    EXPECT_EQ(diary.Take(), (Steps{"quay created", "crane created", "ship created", "quay enabled",
                                "crane enabled", "ship enabled", "Harbour loaded"}));
    Frame();
    EXPECT_EQ(diary.Take(), (Steps{"quay started", "crane started", "ship started"}));
    EXPECT_EQ(&LoadedScenes().Active(), &before);
    EXPECT_EQ(LoadedScenes().Find("Harbour"), &scene);
    EXPECT_TRUE(scene.Find("quay/crane"));

    LoadedScenes().Unload(scene);
    EXPECT_EQ(diary.Take(), (Steps{"ship disabled", "ship destroyed", "quay disabled", "crane disabled",
                                "quay destroyed", "crane destroyed", "Harbour unloaded"}));
    EXPECT_EQ(LoadedScenes().Find("Harbour"), nullptr);
}

TEST_F(ScenesOfAGame, ReplaceAllOthersButWhatIsKept) {
    Scenes& scenes = LoadedScenes();
    const Ref<GameObject> music(&GameObject::Create("music")), door(&GameObject::Create("door"));
    scenes.Load("Harbour", harbour);
    KeepAcrossScenes(*music);

    Scene& title = scenes.Load("Title", empty, Scenes::As::Replacement);
    EXPECT_EQ(&scenes.Active(), &title);
    EXPECT_EQ(scenes.Loaded(), (std::vector{&scenes.Persistent(), &title}));
    EXPECT_FALSE(door);
    ASSERT_TRUE(music);
    EXPECT_EQ(&music->GetScene(), &scenes.Persistent());
    EXPECT_EQ(diary.Take().back(), "Title loaded");

    scenes.Unload(title);
    EXPECT_NE(&scenes.Active(), &scenes.Persistent()) << "what is made now isn't meant to stay for ever";
    EXPECT_THROW(scenes.Unload(scenes.Persistent()), std::logic_error);
}

TEST_F(ScenesOfAGame, MayBeUnloadedByOneOfTheirObjects) {
    Scene& scene = LoadedScenes().Load("Harbour", harbour);
    diary.When["quay disabled"] = [&] { LoadedScenes().Unload(scene); };
    scene.Find("quay")->DestroyNow();
    const Steps steps = diary.Take();
    EXPECT_EQ(steps.back(), "Harbour unloaded");
    EXPECT_EQ(std::count(steps.begin(), steps.end(), "crane destroyed"), 1);
}

TEST_F(ScenesOfAGame, MayReferToTheirOwnObjects) {
    const Scene& scene = LoadedScenes().Load("Yard", Read(R"({ "objects": [
        { "name": "crane", "components": [ { "type": "Crane", "load": "box/lid" } ] },
        { "name": "box", "children": [ { "name": "lid" } ] } ] })"));
    ASSERT_TRUE(scene.Get<Crane>()->_load);
    EXPECT_EQ(scene.Get<Crane>()->_load->Name(), "lid");
}

}  // namespace
}  // namespace Orvanta
