/*
 * Photographs runners, game modes, the title film and the pieces of the level editor, and saves
 * the pictures below one folder. For a runner or a piece, a scene is filled, CutOut works out the
 * transparency from two grabs of the window, FigureIn finds the visible part, and Fitted or OnCard
 * puts that part on a picture of fixed size for Save. All of this shares one window and the loaded
 * scenes, so the pictures are taken one after another, and each step removes what it placed before
 * the next one starts.
 */
#include "Portraits.h"

#include <QtGui/QImage>
#include <QtGui/QPainter>
#include <QtQml/QQmlComponent>
#include <QtQml/QQmlEngine>
#include <QtQuick/QQuickItem>
#include <QtQuick/QQuickWindow>
#include <set>

#include "ModelExhibits.h"
#include "app/GameWindow.h"
#include "assets/Assets.h"
#include "core/Files.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/heroes/HeroData.h"
#include "data/maps/EditorInfoData.h"
#include "data/maps/ThemeData.h"
#include "data/modes/GameModeSelectionData.h"
#include "data/npcs/NpcData.h"
#include "films/Film.h"
#include "level/editor/EditedMapFile.h"
#include "level/editor/ObjectSettings.h"
#include "level/spawner/LevelSpawner.h"
#include "level/theme/UserThemeData.h"
#include "objects/GameObject.h"
#include "objects/SceneContent.h"
#include "objects/Scenes.h"
#include "objects/templates/Template.h"
#include "show/Visual.h"
#include "view/CameraRig.h"

namespace Orvanta {

namespace {

// Sizes in pixels: Card is the tall card behind a runner, Large and Small are the sides of square
// pictures, and Edge is the empty border that Fitted leaves around a figure.
constexpr QSize Card{480, 600};
constexpr int Large = 448, Small = 176, Edge = 4;

// Sets the whole sky to one colour and grabs the window. The colour stays in Surroundings
// afterwards, because nothing here puts the former one back.
QImage Photograph(GameWindow& window, const QColor& sky) {
    QQmlComponent painter(&window.Engine());
    painter.setData(
        "import QtQuick\nimport Orvanta\nItem { property color sky\n"
        "onSkyChanged: { Surroundings.dusty = false; Surroundings.zenith = Surroundings.horizon = sky } }",
        {});
    // The handler in the QML text runs only when the colour changes. Starting from gray makes the
    // assignment below a change for black as well as for white.
    const std::unique_ptr<QObject> painted(painter.createWithInitialProperties({{"sky", QColor(Qt::gray)}}));
    painted->setProperty("sky", sky);
    return window.QuickWindow().grabWindow().convertToFormat(QImage::Format_ARGB32);
}

// Returns a picture of the scene with a transparent background. The transparency is computed from two
// pictures, one on black and one on white.
QImage CutOut(GameWindow& window) {
    for (int frame = 0; frame < 12; ++frame) window.RunFrame(1. / 60);  // until the runner doesn't blink
    // No frame may run between these two pictures: the runner must have the same pose in both, or
    // the difference of the pixels would no longer be a measure of transparency.
    QImage picture = Photograph(window, Qt::black);
    const QImage onWhite = Photograph(window, Qt::white);
    for (int y = 0; y < picture.height(); ++y)
        for (int x = 0; x < picture.width(); ++x) {
            const QRgb dark = picture.pixel(x, y), light = onWhite.pixel(x, y);
            // A pixel that covers the sky fully looks the same on both pictures, and an empty one
            // differs by 255. With green 60 on black and 187 on white, the difference is 127 and
            // alpha is 128. One channel is enough, because both skies are gray tones.
            const int alpha = 255 - std::clamp(qGreen(light) - qGreen(dark), 0, 255);
            // On black, a colour is darkened by its own transparency, so this divides by alpha
            // again: a part of 60 with alpha 128 becomes 119. Alpha 0 gives 0 and avoids a
            // division by zero, and the limit of 255 catches rounding and glow.
            const auto full = [alpha](int part) { return alpha ? std::min(part * 255 / alpha, 255) : 0; };
            picture.setPixel(x, y, qRgba(full(qRed(dark)), full(qGreen(dark)), full(qBlue(dark)), alpha));
        }
    return picture;
}

// Returns the part of the picture that isn't transparent.
QRect FigureIn(const QImage& picture) {
    // Starts empty and grows by each pixel with an alpha above 40, so faint shadows and soft edges
    // don't widen the figure. If nothing is visible, the result stays empty, which callers can
    // test with isEmpty.
    QRect figure;
    for (int y = 0; y < picture.height(); ++y)
        for (int x = 0; x < picture.width(); ++x)
            if (qAlpha(picture.pixel(x, y)) > 40) figure |= QRect(x, y, 1, 1);
    return figure;
}

// Scales a part of the picture into a transparent one of the given size, centred and standing on
// the lower edge. For 448 x 448, a part of 300 x 600 becomes 220 x 440 and is drawn at x = 114, y
// = 4.
QImage Fitted(const QImage& picture, const QRect& part, QSize size) {
    QImage fitted(size, QImage::Format_ARGB32);
    fitted.fill(Qt::transparent);
    // The part may reach beyond the picture, as a square from HeadOf can: copy fills the area
    // outside with transparent pixels.
    const QImage shown = picture.copy(part).scaled(
        size - QSize(2 * Edge, 2 * Edge), Qt::KeepAspectRatio, Qt::SmoothTransformation);
    QPainter(&fitted).drawImage(
        (size.width() - shown.width()) / 2, size.height() - Edge - shown.height(), shown);
    return fitted;
}

// Returns the upper part of a figure, or the whole of a low one.
QRect HeadOf(const QRect& figure) {
    // A figure of 200 x 400 gives a side of 300, so the result is its upper 300 rows, with 50
    // columns added on either side. A figure of 300 x 200 gives a side of 300 too, but the height
    // stays 200, so nothing below the figure is included.
    const int side = std::max(figure.width(), figure.height() * 3 / 4);
    return {figure.center().x() - side / 2, figure.top(), side, std::min(side, figure.height())};
}

// Returns the runner's most frequent strong colour.
QColor ColorOf(const QImage& picture) {
    // Counts hues in 45 groups of 8 degrees, from every third pixel in both directions. Pale, dark
    // and transparent pixels are left out, so outlines and grays don't win.
    std::map<int, int> hues;
    for (int y = 0; y < picture.height(); y += 3)
        for (int x = 0; x < picture.width(); x += 3)
            if (const QColor color = picture.pixelColor(x, y);
                color.alpha() > 200 && color.saturation() > 130 && color.value() > 130)
                ++hues[color.hue() / 8];
    const auto most = std::ranges::max_element(hues, {}, &std::pair<const int, int>::second);
    // Only the hue comes from the runner; saturation and brightness are fixed, so that all cards
    // look alike. Hue 213 falls into group 26 and gives 212, the middle of that group. A runner
    // without strong colours gets hue 210.
    return QColor::fromHsv(most == hues.end() ? 210 : most->first * 8 + 4, 150, 250);
}

// Draws a runner on a card with rays in the runner's colour.
QImage OnCard(const QImage& picture) {
    const QColor color = ColorOf(picture);
    QImage card(Card, QImage::Format_ARGB32);
    QPainter painter(&card);
    painter.setRenderHint(QPainter::Antialiasing);
    QLinearGradient back(0, 0, 0, Card.height());
    back.setColorAt(0, color.lighter(118));
    back.setColorAt(1, color.darker(118));
    painter.fillRect(card.rect(), back);
    painter.setPen(Qt::NoPen);
    painter.setBrush(QColor(255, 255, 255, 46));
    // The circle is centred at (240, 360) with a radius of 800. The farthest corner of the card is
    // about 433 away, so the rays run past all edges and their round ends stay hidden.
    const QRect sun(Card.width() / 2 - 800, Card.height() * 3 / 5 - 800, 1600, 1600);
    // drawPie takes sixteenths of a degree. Twelve rays start 30 degrees apart and are 15 wide, so
    // rays and gaps alternate evenly.
    for (int ray = 0; ray < 12; ++ray) painter.drawPie(sun, (ray * 30 + 8) * 16, 15 * 16);
    const QImage figure = Fitted(picture, FigureIn(picture), Card * 0.9);
    painter.drawImage((Card.width() - figure.width()) / 2, Card.height() - figure.height(), figure);
    return card;
}

// The name may contain folders, as in "piece/Wire", so the folder of the file itself is created
// first. Throws if the picture can't be written.
void Save(const QImage& picture, const std::string& folder, const std::string& name) {
    const std::string path = PathBelow(folder, name + ".png");
    MakeFolder(path.substr(0, path.rfind('/')));
    if (!picture.save(QString::fromStdString(path)))
        throw std::runtime_error(Format("{0}: can't save the picture there", path));
    ConsoleLog(path);
}

// The runner gets a scene of its own, which is unloaded only after CutOut has taken both pictures,
// so the next picture doesn't show this runner as well.
QImage PictureOf(GameWindow& window, const std::string& runner, const std::string& clip, float time) {
    Scene& scene = LoadedScenes().AddEmptyScene(runner);
    LoadedScenes().SetActive(scene);
    ShowPose(runner, clip, time);
    QImage picture = CutOut(window);
    LoadedScenes().Unload(scene);
    return picture;
}

// Saves the background of the title screen: the first moment of the film "title".
void TakeTitle(GameWindow& window, const std::string& folder) {
    // The film runs for 15 frames, a quarter of a second, before the grab, and is destroyed right
    // after it so that it isn't in later pictures.
    GameObject& film = Assets().Load<Template>("templates/films/title")->Create();
    film.Get<Film>()->Play();
    for (int frame = 0; frame < 15; ++frame) window.RunFrame(1. / 60);
    const QImage picture =
        window.QuickWindow().grabWindow().scaled(1920, 1080, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    film.DestroyNow();
    const std::string path = PathBelow(folder, "title.jpg");
    if (!picture.save(QString::fromStdString(path), nullptr, 90))
        throw std::runtime_error(Format("{0}: can't save the picture there", path));
    ConsoleLog(path);
}

// Saves the pictures for the cards of the game modes, which show the best moment of their clips.
void TakeModeCards(GameWindow& window, const std::string& folder) {
    constexpr QSize size{624, 480};
    for (const auto& [id, mode] : DataManager::GameModeSelectionData) {
        QQmlComponent clip(&window.Engine());
        clip.setData("import Orvanta\nModeClip { width: 624; height: 480 }", {});
        const std::unique_ptr<QObject> shown(clip.create());
        auto& item = dynamic_cast<QQuickItem&>(*shown);
        // This makes the clip visible in the window but doesn't hand over ownership: the
        // unique_ptr deletes it at the end of each round, so clips don't pile up.
        item.setParentItem(window.QuickWindow().contentItem());
        item.setProperty("shows", QString::fromStdString(mode.video_path));
        // Copies the present value of "best", so "shows" must be set before it; a later change of
        // "best" wouldn't be followed.
        item.setProperty("time", item.property("best"));
        for (int frame = 0; frame < 12; ++frame) window.RunFrame(1. / 60);
        constexpr int corner = 8;  // cuts off the clip's round corners, because the card has its own
        Save(window.QuickWindow().grabWindow().copy(
                 QRect({}, size).adjusted(corner, corner, -corner, -corner)),
            folder, mode.bg_path);
    }
}

}  // namespace

void TakePortraits(GameWindow& window, const std::string& folder) {
    window.QuickWindow().resize(2560, 1440);
    window.QuickWindow().show();
    TakeTitle(window, folder);
    TakeModeCards(window, folder);
    // The calm pose serves the portraits and the glad one the card. A runner that can't be seen
    // stops the whole run, whereas TakePiece only logs a warning and goes on.
    for (const auto& [id, skin] : DataManager::SkinData) {
        const QImage calm = PictureOf(window, skin.LobbyAssetPath, "Idle", 0.2f);
        const QImage glad = PictureOf(window, skin.LobbyAssetPath, "Jump", 0.4f);
        const QRect figure = FigureIn(calm);
        if (figure.isEmpty()) throw std::runtime_error(skin.LobbyAssetPath + " can't be seen");
        // A set, because the hero's portrait for the race may have the same path as the portrait
        // of the default skin; the file is then written once.
        std::set<std::string> small{skin.PortraitPath};
        if (const HeroData& hero = *DataManager::GetHero(skin.HeroId); hero.DefaultSkin == id) {
            small.insert(hero.IngameRacePosition_PortraitPath);
            Save(Fitted(calm, figure, {Large, Large}), folder, hero.SelectSlot_PortraitPath);
        }
        for (const std::string& name : small)
            Save(Fitted(calm, HeadOf(figure), {Small, Small}), folder, name);
        Save(OnCard(glad), folder, skin.RunnerBgPath);
    }
}

namespace {

// Calls place once, before it returns, so the callback may hold references to the caller's
// variables. All pieces share one camera, but Fitted enlarges or reduces each to the same square,
// so the pictures don't tell how large pieces are compared with each other.
void TakePiece(GameWindow& window, const std::string& folder, const std::string& name,
    const std::function<void(const UserThemeData&)>& place) {
    if (FileExists(Format("{0}/piece/{1}.svg", folder, name))) return;  // this piece has a drawn icon
    Scene& scene = LoadedScenes().AddEmptyScene(name);
    LoadedScenes().SetActive(scene);
    MainCamera() = {.Position = {0.8f, 1.3f, -9}, .FieldOfView = 34};
    place(*Assets().Load<UserThemeData>(DataManager::ThemeData[1].ThemeDataPath));
    const QImage picture = CutOut(window);
    LoadedScenes().Unload(scene);
    const QRect piece = FigureIn(picture);
    if (piece.isEmpty()) return ConsoleLog(LogLevel::Warning, name + " can't be seen");
    Save(Fitted(picture, piece, {Small, Small}), folder, "piece/" + name);
}

// Builds a map with just this object and spawns it as a level would, so the picture shows the
// object with its default settings. The undo step has a scope of its own, because it must end
// before the map is read.
void PlaceObject(const UserThemeData&, InteractionType type) {
    EditedMap map;
    {
        const EditedMap::UndoStep undoStep(map);
        MapSetup setup;
        setup.ThemeID = 1;
        map.SetSetup(setup);
        map.Set<PlacedObject>({}, PlacedObject{GetDefaultSave(type), {}, {}});
    }
    LoadedScenes().Load("Objects", *Assets().Load<SceneContent>("scenes/EditedObjects"));
    LevelSpawner& level = GameObject::Create("LevelSpawner").Add<LevelSpawner>();
    const UserLevelData record = GetUserLevelDataSaved(map);
    level.LoadThemeData(record);
    level.SpawnInteraction(record);
}

}  // namespace

// The names given to TakePiece become the file names below "piece", so changing one here also
// changes the file that is written.
void TakePieces(GameWindow& window, const std::string& folder) {
    window.QuickWindow().resize(1280, 720);
    window.QuickWindow().show();
    using enum TileBlockType;
    const std::pair<const char*, std::pair<TileBlockType, int>> tiles[] = {
        {"Block", {Block, 0}}, {"Ramp", {RampLeft, 0}}, {"Eave", {EaveLeft, 0}}};
    for (const auto& [name, tile] : tiles)
        TakePiece(window, folder, name, [tile = tile](const UserThemeData& theme) {
            const UserBrushStyle& style = theme.TileBrush.GetMatchedStyle(tile.first, TilePattern::None);
            style.TargetObjectReference->Create({0, 0});
        });
    // Wires are shown as three pieces side by side, and climbs below as three on top of each
    // other.
    TakePiece(window, folder, "Wire", [](const UserThemeData& theme) {
        for (int x = 0; x < 3; ++x)
            theme.WireBrush.UserWireStyles.front().TargetObjectReference->Create({float(x), 0});
    });
    TakePiece(window, folder, "Climb", [](const UserThemeData& theme) {
        for (int y = 0; y < 3; ++y)
            theme.ClimbBrush.UserClimbStyles.front().TargetObjectReference->Create({0, float(y)});
    });
    // NPCs are left out here because the next loop takes a picture of each one under its own id.
    for (const auto& [type, info] : DataManager::InteractionInfoData)
        if (type != InteractionType::Npc)
            TakePiece(window, folder, std::string(EnumName(type)),
                [type](const UserThemeData& theme) { PlaceObject(theme, type); });
    for (const auto& [id, npc] : DataManager::NpcBaseData)
        TakePiece(window, folder, id, [asset = npc.AssetPath](const UserThemeData&) {
            GameObject& creature = GameObject::Create("Creature");
            creature.SetRotation(Quaternion::FromEuler({0, 120, 0}));
            Visual& body = creature.Add<Visual>();
            body.SetBounds({{}, {9, 9, 9}});
            body.SetAsset(asset);
        });
    for (const DecorationData& one :
        Assets().Load<UserThemeData>(DataManager::ThemeData[1].ThemeDataPath)->DecorationData)
        TakePiece(window, folder, Format("decoration_{0}", one.ID), [&one](const UserThemeData&) {
            one.PrefabReference->Create({0, 0});
        });
}

}  // namespace Orvanta
