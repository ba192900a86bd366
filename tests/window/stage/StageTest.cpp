/*
 * Checks how game objects appear on the 3D stage, and what drawing them costs. The tests of
 * StageTest create objects with visuals, let the stage show them for the main camera and then
 * inspect the Qt objects below the root, where the models and tiles end up. Other tests load the
 * game's model files to find errors and to compare the vertices of skins with those of their
 * runners.
 */
#include <QtQuick3D/QQuick3DGeometry>
#include <QtQuick3D/QQuick3DObject>

#include "core/Files.h"
#include "core/Log.h"
#include "core/Text.h"
#include "objects/GameObject.h"
#include "show/TileVisual.h"
#include "show/Visual.h"
#include "stage/StageSpace.h"
#include "stage/StageWorld.h"
#include "stage/show/Models.h"
#include "stage/show/Particles.h"
#include "stage/show/Tiles.h"
#include "support/FreshFolder.h"
#include "support/TestWindow.h"
#include "view/CameraRig.h"

namespace Orvanta {
namespace {

TEST(StageSpace, TurnsAndPlacesLikeTheWorld) {
    const Vector3 ahead{1, 2, 3}, forward = Vector3::Forward();
    // One unit of the world is 100 on the stage, and the z axis points the other way.
    EXPECT_EQ(ToStage(ahead), QVector3D(100, 200, -300));
    const struct {
        const char* name;
        Vector3 euler;
    } turns[] = {{"to the right", {0, 90, 0}}, {"to the left", {0, 270, 0}}, {"upwards", {-40, 0, 0}},
        {"rolled", {0, 0, 30}}, {"about all axes", {20, 70, -130}}};
    for (const auto& [name, euler] : turns) {
        const Quaternion turn = Quaternion::FromEuler(euler);
        // Rotating a point in the world and converting it to the stage must give the same result as
        // converting it first and rotating it there.
        for (const Vector3 point : {ahead, forward}) {
            // With one axis reversed, a rotation can't be copied number by number; it has to be
            // converted like the points.
            const QVector3D expected = ToStage(turn * point),
                            actual = ToStage(turn).rotatedVector(ToStage(point));
            EXPECT_LT((expected - actual).length(), 0.01f) << name;
        }
    }
}

class StageTest : public TestWindow {
protected:
    // Resets the camera, which one of the tests below moves, so that the next test doesn't start
    // with it elsewhere.
    StageTest() { MainCamera() = {}; }

    static Visual& Show(const char* asset, Vector3 place = {}) {
        Visual& visual = GameObject::Create(asset).Add<Visual>();
        visual.SetAsset(asset);
        visual.Object().SetPosition(place);
        return visual;
    }
    std::vector<QObject*> ShownModels() {
        // Brings the stage up to date first, so each call reflects the objects as they are now.
        // Models that are no longer needed can stay below the root unseen, hence the check of
        // "visible".
        models.Show(MainCamera());
        std::vector<QObject*> shown;
        for (QQuick3DObject* model : qobject_cast<QQuick3DObject*>(root.get())->childItems())
            if (model->property("act").isValid() && model->property("visible").toBool())
                shown.push_back(model);
        return shown;
    }

    // The order of these members matters: each is built from those above it and is destroyed
    // before them.
    QmlFactory files{Window().Engine()};
    std::unique_ptr<QObject> root = files.Make("ToyBody");
    StageWorld world{files, *root};
    Particles particles{world};
    Models models{world, particles};
};

TEST_F(StageTest, ModelsFollowTheirObjects) {
    Visual& visual = Show("Reru", {1, 2, 0});
    // A negative width is how an object faces the other way; the model receives it as "mirrored".
    visual.Object().SetLocalScale({-1, 1, 1});
    visual.Set("_HitBlink", 1);
    visual.Set("_Color", Color{1, 1, 1, 0.1f});
    visual.Set("_Stencil", 1);  // the model has no such property
    // Stops here if there is no model, since taking the front of an empty list is undefined.
    ASSERT_EQ(ShownModels().size(), 1u);
    const QObject& model = *ShownModels().front();
    EXPECT_EQ(model.property("position").value<QVector3D>(), QVector3D(100, 200, 0));
    EXPECT_TRUE(model.property("mirrored").toBool());
    EXPECT_EQ(model.property("_HitBlink").toFloat(), 1);
    EXPECT_NEAR(model.property("_Color").value<QColor>().alphaF(), 0.1, 0.01);

    visual.Object().SetActive(false);
    EXPECT_TRUE(ShownModels().empty());
}

TEST_F(StageTest, AReusedModelHasDefaultProperties) {
    Visual& first = Show("Reru");
    first.Set("_HitBlink", 1);
    QObject* model = ShownModels().front();
    first.Object().DestroyNow();
    EXPECT_TRUE(ShownModels().empty());
    Show("Reru");
    // The same pointer shows that the hidden model was used again rather than a new one made.
    ASSERT_EQ(ShownModels(), std::vector<QObject*>{model});
    // The second visual never sets this property, so the 0 must come from a reset and not from the
    // game.
    EXPECT_EQ(model->property("_HitBlink").toFloat(), 0);
}

TEST_F(StageTest, ObjectsFarFromTheCameraHaveNoModel) {
    Show("Reru", {200, 0, 0});
    Show("Reru", {0, 0, 0});
    EXPECT_EQ(ShownModels().size(), 1u);
    // Moves next to the first object and away from the second, so there is still one model, but
    // for the other object.
    MainCamera().Position.x = 200;
    EXPECT_EQ(ShownModels().size(), 1u);
}

TEST_F(StageTest, AMissingModelIsOnlyLogged) {
    std::string log;
    const LogRedirection capture([&](LogLevel, std::string_view text) { log += text; });
    Show("NoSuchModel");
    Show("Reru");
    EXPECT_EQ(ShownModels().size(), 1u);
    // Compares the whole log, so the missing model may be reported only once. The visual after it
    // must be shown all the same.
    EXPECT_EQ(log, "There is no NoSuchModel.qml to show");
}

TEST_F(StageTest, AModelCanHaveTheNameOfAWidget) {
    const std::string folder = FreshFolder();
    ReplaceFile(folder + "/Switch.qml", "import Orvanta\nToy {}");
    // The folder has to be known before the visual asks for its model.
    AddQmlFolder(folder, QmlModule::Models);
    Show("Switch");
    EXPECT_EQ(ShownModels().size(), 1u);
}

// Draw calls are the first bottleneck on phones and on computers without a graphics card.
TEST_F(StageTest, ALargeLevelIsAHandfulOfMeshes) {
    GameObject& level = GameObject::Create("Level");
    TileVisual& merged = level.Add<TileVisual>();
    GameObject& tile = GameObject::Create("Tile");
    TileVisual& single = tile.Add<TileVisual>();
    // This one tile serves as a stamp: it is moved from cell to cell and merged into the level
    // each time.
    single.SetStyle("MeadowGround");
    for (int x = 0; x < 150; ++x)
        for (int y = 0; y < 20; ++y) {
            // Tiles are placed by their centres, so the cell at 0 has its tile at 0.5.
            tile.SetPosition({float(x) + 0.5f, float(y) + 0.5f});
            merged.Merge(single);
        }
    // Removes the stamp, or it would be shown as a tile of its own.
    tile.DestroyNow();
    Tiles tiles(world);
    tiles.Show(MainCamera());
    size_t meshes = 0, visibleMeshes = 0;
    for (const QQuick3DObject* each : qobject_cast<QQuick3DObject*>(root.get())->childItems()) {
        if (each->objectName() != "Tiles") continue;
        ++meshes;
        visibleMeshes += each->property("visible").toBool();
    }
    EXPECT_EQ(merged.Tiles().size(), 3000u);
    // 3000 tiles in 20 meshes are 150 tiles for each on average.
    EXPECT_EQ(meshes, 20u);
    // Splitting the level lets the parts away from the camera be hidden. A single mesh would be
    // drawn as a whole.
    EXPECT_LE(visibleMeshes, 4u);
}

// Loads every model, to find mistakes before players see them.
TEST_F(StageTest, AllModelsAreWithoutMistakes) {
    std::string log, currentFile;
    // Puts the name of the current file before each message, as the messages themselves may not
    // tell which model they are about.
    const LogRedirection capture(
        [&](LogLevel, std::string_view text) { log += Format("{0}: {1}\n", currentFile, text); });
    for (const std::string& file : ListFilesBelow(FolderNearProgram("content/models"))) {
        // Parts are loaded with the models that use them.
        if (!file.ends_with(".qml") || file.find("parts/") != file.npos) continue;
        currentFile = file;
        // Without a slash, rfind returns the largest number, and adding 1 wraps it around to 0,
        // the start of the name.
        const size_t name = file.rfind('/') + 1;
        // Cuts off the folder and the four characters of ".qml".
        EXPECT_TRUE(files.MakeModel(file.substr(name, file.size() - name - 4))) << file;
    }
    // A model can load and still log warnings, so the log has to be empty as well.
    EXPECT_EQ(log, "");
}

// Returns the cost of drawing a model in vertices. Each mesh costs as much as 1000 of them (docs/look.md).
double CostOf(const QObject& model) {
    double cost = 0;
    for (const QQuick3DGeometry* mesh : model.findChildren<QQuick3DGeometry*>()) {
        // The parent of a geometry is the model that shows it. Hidden ones aren't drawn and cost
        // nothing.
        if (!mesh->parent()->property("visible").toBool()) continue;
        // The bytes divided by the size of one vertex give the number of vertices. 64000 bytes at
        // 32 each are 2000 vertices, so this mesh costs 3000.
        cost += 1000 + double(mesh->vertexData().size()) / mesh->stride();
    }
    return cost;
}

// Four runners can be on the screen, each with the most expensive skin.
TEST_F(StageTest, SkinsCostLittleMoreThanTheirRunner) {
    int skins = 0;
    for (const std::string& file : ListFilesBelow(FolderNearProgram("content/models/heroes"))) {
        const size_t folder = file.find('/');
        // Files directly in this folder aren't skins; those are in a folder named after their
        // runner.
        if (folder == file.npos) continue;
        // "abc/Def.qml" gives the skin "Def" and, with its first letter made large, the runner
        // "Abc".
        const std::string skin = file.substr(folder + 1, file.rfind('.') - folder - 1);
        std::string hero = file.substr(0, folder);
        hero[0] = char(std::toupper(hero[0]));
        ++skins;
        const double skinCost = CostOf(*files.MakeModel(skin)), heroCost = CostOf(*files.MakeModel(hero));
        // A skin may cost up to 30 percent more than the plain runner.
        EXPECT_LT(skinCost, heroCost * 1.3) << skin;
    }
    // Fails if no skin was found, as the loop would then have compared nothing.
    EXPECT_GT(skins, 0);
}

}  // namespace
}  // namespace Orvanta
