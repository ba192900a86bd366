/*
 * Fills the current scene with one kind of exhibit per function. Most of them first call
 * LookAtPicture, which fixes a view of 16 x 9 cells, and all positions and scales are chosen for
 * that view. Place creates a model, Pose freezes it at a moment of a clip, and Write adds a
 * caption. Call LookAtPicture before any change to the camera, because it resets the camera's
 * other settings.
 */
#include "ModelExhibits.h"

#include <algorithm>

#include "animation/Animator.h"
#include "assets/Assets.h"
#include "core/Text.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/heroes/HeroData.h"
#include "data/maps/ThemeData.h"
#include "level/theme/UserThemeData.h"
#include "objects/GameObject.h"
#include "show/Line.h"
#include "show/TileVisual.h"
#include "show/Visual.h"
#include "show/WorldText.h"
#include "view/CameraRig.h"

namespace Orvanta {

namespace {

// Places the camera so that the picture shows 16 x 9 cells, with (0, 0) in the middle.
void LookAtPicture(float fromAbove = 0) {
    Camera& camera = MainCamera();
    camera = {};
    camera.FieldOfView = 20;
    camera.Rotation = Quaternion::FromEuler({fromAbove, 0, 0});
    // Half the height of 9 cells is 4.5, and 0.17453 is half the field of view, 10 degrees, in
    // radians. The distance is thus 4.5 / 0.1763, about 25.5. Stepping back along the view
    // direction keeps (0, 0) in the middle at any tilt.
    camera.Position = camera.Rotation.Forward() * (-4.5f / std::tan(0.17453f));
}

GameObject& Place(const std::string& asset, Vector3 at, float scale, float yaw = 90) {
    GameObject& object = GameObject::Create(asset);
    object.SetPosition(at);
    object.SetRotation(Quaternion::FromEuler({0, yaw, 0}));
    object.SetLocalScale(Vector3::One() * scale);
    Visual& visual = object.Add<Visual>();
    visual.SetBounds({{}, {100, 100, 1}});
    visual.SetAsset(asset);
    return object;
}

// Freezes the object at a moment of a clip.
void Pose(GameObject& object, const std::string& clip, float time) {
    // A definition with a single state named like the clip is enough here, so a model needs no
    // animator file to be posed.
    const AssetFile file{"", "gallery", Format("{ \"states\": { \"{0}\": 1 } }", clip)};
    Animator& posed = object.Add<Animator>();
    posed.SetDefinition(std::make_shared<const AnimatorDefinition>(AnimatorDefinition::FromFile(file)));
    // At speed 0 the animation stays at the time that Restart sets.
    posed.Speed = 0;
    posed.Restart(clip, 0, time);
}

void Write(const std::string& text, Vector3 at, float size) {
    GameObject& object = GameObject::Create("Label");
    object.SetPosition(at);
    WorldText& label = object.Add<WorldText>();
    label.Text = text;
    label.Size = size;
}

}  // namespace

void ShowRunner(const std::string& asset) {
    LookAtPicture();
    Pose(Place(asset, {-5.6f, -2.6f}, 2.9f, 125), "Idle", 0.2f);
    Write(asset, {-5.6f, -3.7f}, 0.8f);

    const struct {
        const char* clip;
        float time;
    } poses[] = {{"Idle", 0.5f}, {"Run", 0}, {"Run", 0.25f}, {"Ramp", 0}, {"Jump", 0.4f},
        {"DoubleJump", 0.3f}, {"Fall", 0.5f}, {"Land", 0.15f}, {"Roll", 0.5f}, {"Turn", 0.5f},
        {"WallSlide", 0.5f}, {"ShootWire", 0.4f}, {"Swing", 0.9f}, {"Slide", 0}, {"Skill1", 0.5f},
        {"Hit", 0.3f}, {"Groggy", 0}, {"Dead", 0.9f}, {"Win", 0.32f}, {"Lose", 0.2f}};
    for (int i = 0; i < int(std::size(poses)); ++i) {
        // Five poses to a row: i = 7 is column 2 of row 1, at (2, 0.35). The 20 poses fill four
        // rows down to y = -3.95; a fifth row would lie below the picture.
        const Vector3 at{-1.7f + 1.85f * float(i % 5), 2.5f - 2.15f * std::floor(float(i) / 5)};
        Pose(Place(asset, at, 0.78f), poses[i].clip, poses[i].time);
        Write(poses[i].clip, at - Vector3{0, 0.24f}, 0.24f);
    }
    for (int i = 0; i < 4; ++i)
        Pose(Place(asset, {-7.4f + 0.5f * float(i), 3.8f}, 0.22f), "Run", 0.25f * float(i));
}

void ShowAllRunners() {
    LookAtPicture();
    float x = -8;
    // One column per hero, with a row for each skin. Both x and y are moved before use, so the
    // first figure stands at (-6.2, 1.9).
    for (const HeroData& hero : DataManager::AllHeroes()) {
        x += 1.8f;
        float y = 3.9f;
        for (const auto& [id, skin] : DataManager::CharacterSkinData[hero.ID])
            Pose(Place(skin.LobbyAssetPath, {x, y -= 2}, 0.75f), "Run", 0.1f);
    }
}

void ShowPose(const std::string& runner, const std::string& clip, float time) {
    LookAtPicture();
    Pose(Place(runner, {0, -3.2f}, 3, 112), clip, time);
}

void ShowModel(
    const std::string& asset, float width, float height, const std::vector<std::string>& clips, float yaw) {
    LookAtPicture(12);
    // The largest scale that fits into 13 x 6.5 cells, or 6 x 6.5 if the clips need the right
    // side. A model of 2 x 1 cells gets 6.5 without clips and 3 with them.
    const float scale = std::min((clips.empty() ? 13 : 6) / width, 6.5f / height);
    const float x = clips.empty() ? 0 : -4.4f;
    // Models extend upwards from their origin, so lowering them by half their height centres them.
    Place(asset, {x, -height * scale / 2}, scale, yaw);
    Write(asset, {x, -4}, 0.6f);

    // Up to three clips get rows 2.2 apart; more share 8.4 cells, so six are 1.4 apart. The lower
    // limit of 1 avoids a division by zero.
    const float apart = std::min(2.2f, 8.4f / float(std::max<size_t>(clips.size(), 1)));
    // Fits a figure into its column, which is 2 wide, and into 77% of its row, without exceeding
    // the large model. For a 2 x 2 model with six clips this is min(0.85, 0.539, 3) = 0.539.
    const float small = std::min({1.7f / width, 0.77f * apart / height, scale});
    for (size_t row = 0; row < clips.size(); ++row) {
        const float y = 4.6f - apart * float(row + 1);
        for (int moment = 0; moment < 4; ++moment)
            Pose(Place(asset, {0.6f + 2 * float(moment), y}, small, yaw), clips[row],
                0.08f + 0.25f * float(moment));
        // 3.6 is the middle of the four figures, which stand at x = 0.6 to 6.6.
        Write(clips[row], {3.6f, y - 0.5f}, 0.3f);
    }
}

void ShowBackdrop(const std::string& asset) {
    const UserThemeData* home = nullptr;
    // Looks for a theme that lists the model as a landmark. If several do, the last one is used.
    for (const auto& [id, data] : DataManager::ThemeData) {
        const Asset<UserThemeData> theme = Assets().Load<UserThemeData>(data.ThemeDataPath);
        if (std::ranges::find(theme->Landmarks, asset) != theme->Landmarks.end()) home = theme.get();
    }
    // A landmark is shown within its theme's scenery; a model without a theme stands alone at the
    // origin, unscaled and unturned.
    if (home)
        Scenery::Choose(*home, asset, asset).ShowIn(home->BackgroundObjectReference->Create());
    else
        Place(asset, {}, 1, 0);
    MainCamera() = {.Position = {0, 4, -15}, .FieldOfView = 40};
}

void ShowLines() {
    LookAtPicture();
    // Each row sets at most one feature besides width and colour, and 0 stands for the ones not
    // shown, so a visible difference can be traced to its setting.
    const struct {
        const char* name;
        float width, endWidth, glow, dash;
        Color tint;
    } lines[] = {{"Width 0.12", 0.12f, 0, 0, 0, {0.85f, 0.6f, 0.35f}},
        {"EndWidth", 0.3f, 0.05f, 0, 0, {1, 0.76f, 0.13f}}, {"Glow 1", 0.14f, 0, 1, 0, {1, 0.25f, 0.35f}},
        {"Dash 0.3", 0.16f, 0, 0, 0.3f, {0.2f, 0.6f, 1}}};
    for (int i = 0; i < int(std::size(lines)); ++i) {
        const float y = 2.8f - 2 * float(i);
        Line& line = GameObject::Create("Line").Add<Line>();
        // The 13 points run from x = -3 to 6.6. The angle ends at 6.6 radians, a little more than
        // one full wave.
        for (int step = 0; step <= 12; ++step)
            line.Points.push_back({-3 + 0.8f * float(step), y - 0.5f * std::sin(0.55f * float(step))});
        line.Width = lines[i].width;
        line.EndWidth = lines[i].endWidth;
        line.Glow = lines[i].glow;
        line.Dash = lines[i].dash;
        line.Tint = lines[i].tint;
        Write(lines[i].name, {-5.5f, y}, 0.5f);
    }
}

void ShowTiles(const std::string& style) {
    // Drawn from the top row down, 16 characters each. The doubled backslash is a single
    // character, so those rows only look longer.
    const char* rows[] = {
        "        <##>    ",
        "                ",
        "  ##            ",
        "      /#\\     # ",
        "#### /###\\  ####",
        "################",
    };
    LookAtPicture(10);
    // Moves the view to the middle of the 16 columns and 4 closer. This has to follow
    // LookAtPicture, which sets the position anew.
    MainCamera().Position += {8, 2.6f, 4};
    for (int y = 0; y < 6; ++y)
        for (int x = 0; x < 16; ++x) {
            // y counts from the bottom, so y = 0 reads the last row.
            const char drawn = rows[5 - y][x];
            if (drawn == ' ') continue;
            GameObject& object = GameObject::Create("Tile");
            // Adding 0.5 puts the tile's position in the middle of its cell.
            object.SetPosition({float(x) + 0.5f, float(y) + 0.5f});
            TileVisual& tile = object.Add<TileVisual>();
            tile.SetStyle(style);
            // Any other character than the four listed here becomes a block.
            tile.SetShape(drawn == '/'    ? TileShape::RampRight
                          : drawn == '\\' ? TileShape::RampLeft
                          : drawn == '<'  ? TileShape::EaveRight
                          : drawn == '>'  ? TileShape::EaveLeft
                                          : TileShape::Block);
        }
}

}  // namespace Orvanta
