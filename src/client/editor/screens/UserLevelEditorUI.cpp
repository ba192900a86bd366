#include "editor/screens/UserLevelEditorUI.h"

#include <algorithm>

#include "controls/InputSystem.h"
#include "core/Text.h"
#include "data/constants/GameConfigData.h"
#include "data/localization/LocalizationManager.h"
#include "editor/screens/EditorMapUI.h"
#include "editor/screens/EditorPlayModeUI.h"
#include "foundations/DebugPrint.h"
#include "interfaces/MapStore.h"
#include "interfaces/PopupOnError.h"
#include "lobby/world/MapListProvider.h"
#include "lobby/world/mine/FreeMapName.h"
#include "online/EditorFiles.h"
#include "presentation/UIManager.h"
#include "presentation/popups/AnnouncementUI.h"
#include "presentation/popups/CommonDialogUI.h"
#include "presentation/popups/CommonLoadingUI.h"

namespace Orvanta {

REGISTER_COMPONENT(UserLevelEditorUI)

void UserLevelEditorUI::OnCreated() {
    _btnQuit.Clicked().Add(&UserLevelEditorUI::OnQuitClicked);
    _btnUndo.Clicked().Add([] { Editor().Undo(); });
    _btnRedo.Clicked().Add([] { Editor().Redo(); });
    _btnMap.Clicked().Add([] { UIManager::Instance().OpenUI<EditorMapUI>(); });
    _btnSave.Clicked().Add(*this, &UserLevelEditorUI::Save);
    _btnPlay.Clicked().Add([] {
        Utils::PopupOnErrorAsync(EditorPlayModeUI::Open(), LocalizationManager::Get("editor_no_test_play"));
    });
    _btnSelect.Clicked().Add([] { Editor().ChooseSelectTool(); });
    _btnEraser.Clicked().Add([] { Editor().ChooseEraser(); });
    _btnBlocks.Clicked().Add([this] { _palette->Open(PieceKind::Ground); });
    _btnObjects.Clicked().Add([this] { _palette->Open(PieceKind::Object); });
    _btnNpcs.Clicked().Add([this] { _palette->Open(PieceKind::Npc); });
    _btnDecorations.Clicked().Add([this] { _palette->Open(PieceKind::Decoration); });
    _palette->Chosen.Add([this] { MoveFocusTo(FocusArea::Map); });
    Self().When("BackToMap", [this] { MoveFocusTo(FocusArea::Map); });
}

void UserLevelEditorUI::OnEnabled() {
    StartListening();
    _actions.Enable();
    MoveFocusTo(FocusArea::Map);
    Refresh();
}

void UserLevelEditorUI::OnDisabled() {
    StopListening();
    _actions.Disable();
}

void UserLevelEditorUI::OnEvent(const EditorNoticeEvent& notice) {
    _txtNotice.Set(notice.Text);
    Self().Play("Notice");
}

// -------------------------------------------------------------------------------------------- keys

void UserLevelEditorUI::MoveFocusTo(FocusArea area) {
    _focusArea = area;
    Self().SetSetting("keysInMenu", area == FocusArea::Buttons);
}

void UserLevelEditorUI::OnUpdate() {
    if (_isOutdated) {
        _isOutdated = false;
        Refresh();
    }
    const bool isOnlyScreen =
        UIManager::Instance().IsOpenedUI<UserLevelEditorUI>() && UIManager::Instance().CountUIList() == 1;
    if (isOnlyScreen) HandleKeys();
}

void UserLevelEditorUI::HandleKeys() {
    if (_actions.SwitchFocusArea.WasPressed())
        return MoveFocusTo(_focusArea == FocusArea::Map ? FocusArea::Buttons : FocusArea::Map);
    if (_actions.Save.WasPressed()) {
        _selection->SubmitText();  // so that the map also has the text that the player is still typing
        if (Editor().IsRequireSave()) Save();
    }
    // Each of these keys presses a button on the screen. What the player types into a text field doesn't
    // count as a press.
    struct ButtonKey {
        Control Key;
        const Button* PressedButton;
    };
    const ButtonKey buttonKeys[] = {{"<Keyboard>/digit1", &_btnSelect}, {"<Keyboard>/digit2", &_btnEraser},
        {"<Keyboard>/digit3", &_btnBlocks}, {"<Keyboard>/digit4", &_btnObjects},
        {"<Keyboard>/digit5", &_btnNpcs}, {"<Keyboard>/digit6", &_btnDecorations},
        {"<Keyboard>/p", &_btnPlay}, {"<Gamepad>/start", &_btnPlay}};
    for (const auto& [key, button] : buttonKeys)
        if (PlayerInput().WasPressed(key)) return button->Clicked().Call();
}

// ------------------------------------------------------------------------------------------- state

void UserLevelEditorUI::Refresh() {
    if (!IsEditorLoaded()) return;
    const EditedMap& map = Editor().Map();
    _btnUndo.SetInteractable(map.CanUndo());
    _btnRedo.SetInteractable(map.CanRedo());
    _btnSave.SetInteractable(map.IsRequireSave());
    const UserLevelEditorMode mode = Editor().EditorMode();
    if (_shownMode != mode) OnModeChanged(mode);
    HighlightTool();
    ShowCounts(map);

    // A detail is the path of a platform, or the trigger of a fan.
    const bool isEditingDetail = Editor().CurrentDetailTool();
    _palette->Self().SetActive(!isEditingDetail);
    Self().SetSetting("editsDetail", isEditingDetail);
    _palette->Refresh();
    _selection->Refresh();
    _detail->Refresh();
}

void UserLevelEditorUI::OnModeChanged(UserLevelEditorMode mode) {
    _shownMode = mode;
    MoveFocusTo(FocusArea::Map);  // so that the player can use the new tool at once
    if (mode == UserLevelEditorMode::Select) _palette->HideHelp();
}

void UserLevelEditorUI::HighlightTool() const {
    using enum UserLevelEditorMode;
    const UserLevelEditorMode mode = Editor().EditorMode();
    const std::optional<Piece>& piece = Editor().ChosenPiece();
    // Creatures are placed in Interaction mode, like objects, but have their own button.
    const bool isNpc = piece && piece->Kind == PieceKind::Npc;
    _btnSelect.SetSetting("chosen", mode == Select);
    _btnEraser.SetSetting("chosen", mode == Eraser);
    _btnBlocks.SetSetting("chosen", mode == Tile);
    _btnObjects.SetSetting("chosen", mode == Interaction && !isNpc);
    _btnNpcs.SetSetting("chosen", mode == Interaction && isNpc);
    _btnDecorations.SetSetting("chosen", mode == Decoration);
}

static constexpr Color WhiteText{1, 1, 1, 1}, RedText{1, 0.45f, 0.45f, 1}, GreenText{0.4f, 0.95f, 0.6f, 1};

static void ShowCount(const Text& text, int count, int limit) {
    text.Set(Format("{0}<color=#c9c4dd>/{1}</color>", count, limit));
    text.SetColor(count < limit ? WhiteText : RedText);
}

void UserLevelEditorUI::ShowCounts(const EditedMap& map) const {
    const auto& config = *DataManager::GameConfig;
    ShowCount(_txtBlocks, GetTotalBlockCount(map), config.LevelEditorBlockLimit);
    ShowCount(_txtObjects, GetInteractionCount(map), config.LevelEditorInteractionLimit);
    ShowCount(_txtNpcs, GetNpcCount(map), config.LevelEditorNpcLimit);
    ShowCount(_txtDecorations, int(map.All<PlacedDecoration>().size()), config.LevelEditorDecorationLimit);
    constexpr int wantedCoins = 3;  // each stage should have this many super coins
    const int coins = GetSuperCoinCount(map);
    _txtSuperCoins.Set(Format("{0}", coins));
    _txtSuperCoins.SetColor(coins < wantedCoins ? RedText : GreenText);
}

// Saves the map. Returns false if the map store has another version of it, which this editor has neither
// opened nor saved.
static Task<bool> SaveUnlessConflict(std::string name, std::string takenName = "") {
    try {
        const Task<> save = Editor().SaveLevel(std::move(name), std::move(takenName));
        co_await save;
        co_return true;
    } catch (const MapStoreInterface::Conflict& error) {
        DebugPrint::Log("UserLevelEditorUI", "{0}", error.what());
    }
    co_return false;
}

// Saves the map under a free name that is similar to the taken one, such as "Castle 2" for "Castle". If
// another map gets this name meanwhile, tries again with the next free name.
static Task<> SaveUnderFreeName(std::string takenName) {
    bool isSaved = false;
    while (!isSaved) {
        const Task<MapList> request = MapListProvider::GetMyMapList();
        const MapList maps = co_await request;
        const std::string freeName = FreeMapName(takenName, maps);
        const Task<bool> save = SaveUnlessConflict(freeName, takenName);
        isSaved = co_await save;
    }
}

// Saves the map. If another window or device has published the map, shows a message instead, because
// published maps can't be changed. If another window or device has saved the map since this editor opened or
// saved it, doesn't replace that version, but saves this one under a free name.
static Task<> SaveMap() {
    const CommonLoadingUI::Shown loadingScreen;
    const std::string name = EditorFiles::MapName();
    const Task<MapList> request = MapListProvider::GetMyMapList();
    const MapList maps = co_await request;
    const auto isPublished = [&](const MapSlotData& map) {
        return map.Entry.mapname() == name && map.IsPublished();
    };
    if (std::ranges::any_of(maps, isPublished))
        co_return AnnouncementUI::Open(LocalizationManager::Get("editor_map_is_out"));

    const Task<bool> save = SaveUnlessConflict(name);
    const bool isSaved = co_await save;
    if (isSaved) co_return;
    const Task<> renamedSave = SaveUnderFreeName(name);
    co_await renamedSave;
}

void UserLevelEditorUI::Save() {
    Utils::PopupOnErrorAsync(SaveMap(), LocalizationManager::Get("editor_not_saved"));
}

// Goes back by one step: ends the detail tool, or else clears the tool and the selection, or else leaves the
// editor.
bool UserLevelEditorUI::HandleBackKey() {
    _selection->SubmitText();
    if (Editor().CurrentDetailTool())
        Editor().ExitDetail();
    else if (Editor().SelectedArea() || Editor().EditorMode() != UserLevelEditorMode::Select)
        Editor().ChooseSelectTool();
    else
        OnQuitClicked();
    return true;
}

void UserLevelEditorUI::OnQuitClicked() {
    if (Editor().IsRequireSave())
        CommonDialogUI::Open(LocalizationManager::Get("editor_leave"), [] { Editor().Leave(); });
    else
        UIManager::Instance().OpenUI<PauseUI>();
}

}  // namespace Orvanta
