#include "editor/UserLevelEditorController.h"

#include <cmath>

#include "account/UserDataManager.h"
#include "app/GameWindow.h"
#include "core/Clock.h"
#include "core/Files.h"
#include "data/constants/GameConfigData.h"
#include "data/localization/LocalizationManager.h"
#include "editor/EditorHand.h"
#include "editor/tools/Tools.h"
#include "events/EventBus.h"
#include "foundations/DebugPrint.h"
#include "hosted/Analytics.h"
#include "level/editor/BlockPlacement.h"
#include "level/editor/DecorationPlacement.h"
#include "level/editor/EditedMapFile.h"
#include "level/editor/ObjectPlacement.h"
#include "level/editor/ObjectSettings.h"
#include "level/editor/TestPlay.h"
#include "level/format/MapFormat.h"
#include "level/storage/MapDownloadManager.h"
#include "level/storage/MapUtils.h"
#include "match/GameManager.h"
#include "match/ModeType.h"
#include "objects/GameObject.h"
#include "online/StoreMap.h"
#include "storage/Preferences.h"
#include "tasks/Waits.h"
#include "view/CameraRig.h"

namespace Orvanta {

REGISTER_COMPONENT(UserLevelEditorController)

void UserLevelEditorController::OnCreated() {
    *Instance = this;
    TakeSelect();
    if (EditorHand* hand = Object().Get<EditorHand>()) hand->Serve(*this, *_camera);
}

void UserLevelEditorController::OnUpdate() {
    if (!IsEditing()) return;
    constexpr double betweenDrafts = 20;  // seconds
    if (IsRequireSave() && Time().UnscaledNow() > _draftAt + betweenDrafts) KeepDraft();
    _stage->Follow(_map);
    ShowMarks();
}

Vector2Int UserLevelEditorController::CellAt(Vector2 screenPoint) {
    const Vector3 place = MainCamera().OnPlane(screenPoint);
    return {int(std::floor(place.x)), int(std::floor(place.y))};
}

void UserLevelEditorController::Changed() {
    Post(EditorChangedEvent{});
}

// ------------------------------------------------------------------------------------------- the map

static std::string Preference(const char* key) {
    return Preferences().Get(key, "");
}

// What was built since the last save. Only a crash or a lost power leaves it behind.
static std::string DraftFile() {
    return MapUtils::MapLocalPath(Preference("CustomLevelCreatorId"), Preference("CustomLevelName")) +
           ".draft";
}

void UserLevelEditorController::KeepDraft() {
    _draftAt = Time().UnscaledNow();
    ReplaceFile(DraftFile(), ToMapFile(GetUserLevelDataSaved(_map)));
}

static std::optional<EditedMap> ReadDraft() try {
    if (!FileExists(DraftFile())) return {};
    const std::optional<UserLevelData> level = FromMapFile<UserLevelData>(ReadFile(DraftFile()));
    if (!level) return {};
    EditedMap map = LoadLevelFromData(*level);
    map.ForgetSave();
    return map;
} catch (const std::exception& error) {  // the saved map is still there
    DebugPrint::LogWarning("UserLevelEditorController", "{0}", error.what());
    return {};
}

void UserLevelEditorController::Leave() {
    DeleteFile(DraftFile());
    GameManager::Restart(GameManager::ShutdownReason_ReturnToLobby);
}

// What can't be read is an error: who began anew instead would write over it with his next save.
static Task<EditedMap> ReadLevel() {
    const auto fetched = MapDownloadManager::Instance().GetMap(
        Preference("CustomLevelCreatorId"), Preference("CustomLevelName"), "lm");
    const std::optional<std::string> file = co_await fetched;
    const std::optional<UserLevelData> level = file ? FromMapFile<UserLevelData>(*file) : std::nullopt;
    if (!level) throw MalformedMap("Level data is null");
    co_return LoadLevelFromData(*level);
}

Task<> UserLevelEditorController::LoadLevel() {
    const bool isNew = Preferences().Has("IsCreateNewMap");
    if (isNew) {
        InitializeLevel();
    } else if (std::optional<EditedMap> draft = ReadDraft()) {
        _map = std::move(*draft);
        Post(EditorNoticeEvent{LocalizationManager::Get("editor_draft")});
    } else {
        const Task<EditedMap> level = ReadLevel();
        _map = co_await level;
    }
    if (const std::optional<Vector2Int> start = _map.Setup().SpawnPoint)
        _camera->LookAt({float(start->x) + 6, float(start->y) + 3});
    Changed();
}

// Something to stand on, thorns to fall into, a start and a goal.
void UserLevelEditorController::InitializeLevel() {
    _map = {};
    {
        const EditedMap::Edit all(_map);
        MapSetup setup;
        setup.ThemeID = DataManager::GameConfig->LevelEditorThemeId;
        _map.SetSetup(setup);
        ConfirmBlockPlacement(_map, TileType::Block, {-6, -3}, {24, -1});
        CreateInteractionPlacements(_map, UserDeathBlockSave{}, {-20, -8}, {40, -8});
        ConfirmInteractionPlacement(_map, GetDefaultSave(InteractionType::SpawnPoint), {0, 0});
        ConfirmInteractionPlacement(_map, UserGoalAreaSave{}, {20, 0});
    }
    _map.ForgetHistory();
}

Task<std::string> UserLevelEditorController::TakeThumbnail() {
    constexpr Vector2Int size{455, 256};
    _marks->Object().SetActive(false);
    const Task<> unmarked = NextFrame();
    co_await unmarked;
    const std::string picture = Window().PictureOfStage(size);
    _marks->Object().SetActive(true);
    co_return picture;
}

Task<> UserLevelEditorController::SaveLevel() {
    Unselect();
    UserLevelData level = GetUserLevelDataSaved(_map, GetMapCenter(_map));
    const UserData& player = UserDataManager::Instance().UserData;
    level.Name = Preference("CustomLevelName");
    level.CreatorId = player.UserId;
    level.CreatorTag = player.RunnerTag;
    level.DocId = level.CreatorId + "-" + level.Name;
    const Task<std::string> photo = TakeThumbnail();
    const std::string picture = co_await photo;
    const auto stored = StoreMap(level, picture);
    co_await stored;
    _map.SaveRecord();
    DeleteFile(DraftFile());
    Analytics::LogEvent("ov_user_level_save");
    Post(EditorNoticeEvent{LocalizationManager::Get("editor_saved")});
    Changed();
}

// ------------------------------------------------------------------------------------------- test play

bool UserLevelEditorController::IsEditing() const {
    return !TestPlay::IsRunning() && _stage && !_map.All<MapSetup>().empty();
}

void UserLevelEditorController::SetPlayMode(bool plays) {
    TakeSelect();
    if (plays) {
        KeepDraft();  // whatever happens there
        _stage->SetVisible(false);
        TestPlay::Begin(GetUserLevelDataSaved(_map));
    } else {
        TestPlay::End();
        _stage->SetVisible(true);
    }
    Changed();
}

// ------------------------------------------------------------------------------------------- tools

void UserLevelEditorController::TakeSelect() {
    _tool = std::make_unique<SelectTool>(*this);
    _editorMode = UserLevelEditorMode::Select;
    Unselect();
}
void UserLevelEditorController::TakeEraser() {
    _tool = std::make_unique<EraserTool>(*this);
    _editorMode = UserLevelEditorMode::Eraser;
    Unselect();
}
void UserLevelEditorController::SetTileType(TileType type) {
    _tool = std::make_unique<BlockTool>(*this, type);
    _editorMode = UserLevelEditorMode::Tile;
    Unselect();
}
void UserLevelEditorController::SetInteractionType(InteractionType type, const std::string& subType) {
    _tool = std::make_unique<ObjectTool>(*this, GetDefaultSave(type, subType));
    _editorMode = UserLevelEditorMode::Interaction;
    Unselect();
}
void UserLevelEditorController::SetDecorationID(int id) {
    _tool = std::make_unique<DecorationTool>(*this, id);
    _editorMode = UserLevelEditorMode::Decoration;
    Unselect();
}

void UserLevelEditorController::TouchOff(Vector2 at) {
    _tool->TouchOff(CellAt(at));
    Changed();
}

void UserLevelEditorController::Hover(std::optional<Vector2> at) {
    _pointer = at ? std::optional(CellAt(*at)) : std::nullopt;
}

// ------------------------------------------------------------------------------------------- the selected one

const PlacedObject* UserLevelEditorController::SelectedObject() const {
    return _selected && !_selected->IsDecoration ? _map.Find<PlacedObject>(_selected->Cell) : nullptr;
}

void UserLevelEditorController::Select(const Selection& what) {
    _selected = what;
    Changed();
}

void UserLevelEditorController::Unselect() {
    _selected.reset();
    Changed();
}

void UserLevelEditorController::EraseSelected() {
    if (!_selected) return;
    const Selection what = *_selected;
    Unselect();
    const EditedMap::Edit edit(_map);
    if (what.IsDecoration)
        _map.Set<PlacedDecoration>(what.Cell, {});
    else
        ClearInteractionInfoOnCell(_map, what.Cell, true);
}

void UserLevelEditorController::RotateSelect() {
    if (!_selected) return;
    if (_selected->IsDecoration)
        RotateDecoration(_map, _selected->Cell);
    else
        RotateInteraction(_map, _selected->Cell);
    Changed();
}

void UserLevelEditorController::ApplySettings(const InteractionSave& settings) {
    if (!SelectedObject()) return;
    ApplyInteractionSettings(_map, _selected->Cell, settings);
    Changed();
}

// ------------------------------------------------------------------------------------------- all of the map

void UserLevelEditorController::Undo() {
    Unselect();
    _map.Undo();
    Changed();
}

void UserLevelEditorController::Redo() {
    Unselect();
    _map.Redo();
    Changed();
}

void UserLevelEditorController::SetGameMode(ModeType mode) {
    Unselect();
    Orvanta::SetGameMode(_map, mode);
    Changed();
}

void UserLevelEditorController::ChangeTheme(int id) {
    const EditedMap::Edit edit(_map);
    MapSetup setup = _map.Setup();
    setup.ThemeID = id;
    _map.SetSetup(setup);
    Changed();
}

// ------------------------------------------------------------------------------------------- what the player is told

std::string UserLevelEditorController::TextOf(EditResult result) {
    switch (result) {
        case EditResult::Done:
            return {};
        case EditResult::OutsideMap:
            return LocalizationManager::Get("editor_outside_map");
        case EditResult::TooManyBlocks:
            return LocalizationManager::Get("editor_too_many_blocks");
        case EditResult::TooManyInteractions:
            return LocalizationManager::Get("editor_too_many_objects");
        case EditResult::TooManyNpcs:
            return LocalizationManager::Get("editor_too_many_creatures");
        case EditResult::TooManyDecorations:
            return LocalizationManager::Get("editor_too_many_decorations");
        case EditResult::Taken:
            return LocalizationManager::Get("editor_taken");
    }
    return {};
}

void UserLevelEditorController::Tell(EditResult result) {
    if (result != EditResult::Done) Post(EditorNoticeEvent{TextOf(result)});
}

static Vector2 MiddleOf(const CellArea& area) {
    return {float(area.Start.x) + float(area.Size.x) / 2, float(area.Start.y) + float(area.Size.y) / 2};
}

// What can't be seen in a level is written on it.
static std::string SignOf(const PlacedObject& object, const MapSetup& setup) {
    if (object.Type() == InteractionType::SpawnPoint) return LocalizationManager::Get("editor_start");
    if (object.Type() == InteractionType::CheckPoint) {
        const auto place = std::ranges::find(setup.CheckPoints, object.Grid()) - setup.CheckPoints.begin();
        return Format("{0}", place + 1);
    }
    std::string sign;
    const auto add = [&sign](const UserBotTriggerSave& trigger) {
        constexpr const char* signs[] = {"◀", "▶", "▲"};
        sign += signs[size_t(trigger.BotTriggerType)];
    };
    if (const auto* trigger = std::get_if<UserBotTriggerSave>(&object.Save)) add(*trigger);
    for (const UserBotTriggerSave& trigger : object.MoreTriggers) add(trigger);
    return sign;
}

void UserLevelEditorController::ShowMarks() {
    const MapSetup& setup = _map.Setup();
    _marks->Frame(GetMapArea(), {1, 1, 1, 0.6f}, 0.3f);
    for (const auto& [cell, object] : _map.All<PlacedObject>())
        if (const std::string sign = SignOf(object, setup); !sign.empty())
            _marks->Write(MiddleOf(GetAreaOf(object)), sign, {1, 1, 1, 1});
    const auto middle = [this](Vector2Int cell) {
        const PlacedObject* object = _map.Find<PlacedObject>(cell);
        return object ? MiddleOf(GetAreaOf(*object)) : Vector2{float(cell.x), float(cell.y)};
    };
    for (const auto* links : {&setup.TeleportAreas, &setup.Waygates})
        for (const auto& [start, end] : *links) _marks->Way({middle(start), middle(end)}, {0.7f, 0.4f, 1, 1});
    for (const auto& [cell, object] : _map.All<PlacedObject>())
        if (const auto* fan = std::get_if<UserWindmillSave>(&object.Save); fan && fan->IsTriggerAction)
            for (const auto& [from, other] : _map.All<PlacedObject>())
                if (const auto* area = std::get_if<UserTriggerAreaSave>(&other.Save);
                    area && area->TriggerID == fan->TriggerID)
                    _marks->Way({middle(from), middle(cell)}, {1, 0.6f, 0.2f, 1});
    std::vector<Vector2> race;
    for (const Vector2Int cell : setup.CheckPoints) race.push_back(middle(cell));
    if (race.size() > 1) _marks->Way(race, {1, 0.85f, 0.25f, 0.8f});

    if (_selected) {
        const PlacedDecoration* decoration = _map.Find<PlacedDecoration>(_selected->Cell);
        const PlacedObject* object = SelectedObject();
        if (_selected->IsDecoration && decoration)
            _marks->Frame(GetAreaOf(_map, _selected->Cell, *decoration), {0.25f, 0.55f, 1, 1}, 0.18f);
        if (object) _marks->Frame(GetAreaOf(*object), {0.25f, 0.55f, 1, 1}, 0.18f);
    }
    _tool->ShowHelp(*_marks, _pointer);
}

}  // namespace Orvanta
