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
    _btnBlocks.Clicked().Add([this] { _palette->Open(Piece::E::Ground); });
    _btnObjects.Clicked().Add([this] { _palette->Open(Piece::E::Object); });
    _btnNpcs.Clicked().Add([this] { _palette->Open(Piece::E::Npc); });
    _btnDecorations.Clicked().Add([this] { _palette->Open(Piece::E::Decoration); });
    _palette->Chosen.Add([this] { SetKeysInMenu(false); });
    Self().When("BackToMap", [this] { SetKeysInMenu(false); });
}

void UserLevelEditorUI::OnEnabled() {
    StartListening();
    _actions.Enable();
    SetKeysInMenu(false);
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

// Lets direction keys move the focus through the buttons, or the selected cell over the map.
void UserLevelEditorUI::SetKeysInMenu(bool inMenu) {
    _areKeysInMenu = inMenu;
    Self().SetSetting("keysInMenu", inMenu);
}

void UserLevelEditorUI::OnUpdate() {
    if (_isOutdated) {
        _isOutdated = false;
        Refresh();
    }
    const InputSystem& input = PlayerInput();
    if (!UIManager::Instance().IsOpenedUI<UserLevelEditorUI>() || UIManager::Instance().CountUIList() > 1)
        return;
    if (_actions.Buttons.WasPressed()) return SetKeysInMenu(!_areKeysInMenu);
    if (_actions.Save.WasPressed()) {
        _selection->SubmitText();
        if (Editor().IsRequireSave()) Save();
    }
    const struct {
        Control Key;
        const Button* ToolButton;
    } keys[] = {{"<Keyboard>/digit1", &_btnSelect}, {"<Keyboard>/digit2", &_btnEraser},
        {"<Keyboard>/digit3", &_btnBlocks}, {"<Keyboard>/digit4", &_btnObjects},
        {"<Keyboard>/digit5", &_btnNpcs}, {"<Keyboard>/digit6", &_btnDecorations},
        {"<Keyboard>/p", &_btnPlay}, {"<Gamepad>/start", &_btnPlay}};
    for (const auto& [key, button] : keys)
        if (input.WasPressed(key)) return button->Clicked().Call();
}

// ------------------------------------------------------------------------------------------- state

void UserLevelEditorUI::Refresh() {
    if (!*UserLevelEditorController::Instance) return;
    const EditedMap& map = Editor().Map();
    _btnUndo.SetInteractable(map.CanUndo());
    _btnRedo.SetInteractable(map.CanRedo());
    _btnSave.SetInteractable(map.IsRequireSave());

    using enum UserLevelEditorMode;
    const UserLevelEditorMode mode = Editor().EditorMode();
    if (_mode != mode) {
        _mode = mode;
        SetKeysInMenu(false);
        if (mode == Select) _palette->HideHelp();
    }
    const bool isNpc = Editor().ChosenPiece() && Editor().ChosenPiece()->Kind == Piece::E::Npc;
    _btnSelect.SetSetting("taken", mode == Select);
    _btnEraser.SetSetting("taken", mode == Eraser);
    _btnBlocks.SetSetting("taken", mode == Tile);
    _btnObjects.SetSetting("taken", mode == Interaction && !isNpc);
    _btnNpcs.SetSetting("taken", isNpc);
    _btnDecorations.SetSetting("taken", mode == Decoration);

    ShowCounts(map);
    const bool isDetail = Editor().Detail();
    _palette->Self().SetActive(!isDetail);
    Self().SetSetting("editsDetail", isDetail);
    _palette->Refresh();
    _selection->Refresh();
    _detail->Refresh();
}

static void ShowCount(const Text& text, int count, int limit) {
    text.Set(Format("{0}<color=#c9c4dd>/{1}</color>", count, limit));
    text.SetColor(count < limit ? Color{1, 1, 1, 1} : Color{1, 0.45f, 0.45f, 1});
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
    _txtSuperCoins.SetColor(coins < wantedCoins ? Color{1, 0.45f, 0.45f, 1} : Color{0.4f, 0.95f, 0.6f, 1});
}

// Refuses to change the map if another window or device has published it meanwhile. If the store has a
// version that this editor hasn't opened, saves the map under a free name instead.
static Task<> SaveMap() {
    const CommonLoadingUI::Shown waiting;
    const std::string name = EditorFiles::MapName();
    for (bool savesCopy = false;; savesCopy = true) {
        const Task<MapList> request = MapListProvider::GetMyMapList({}, {});
        const MapList maps = co_await request;
        const auto isPublished = [&](const MapSlotData& map) {
            return map.Entry.mapname() == name && map.IsPublished();
        };
        if (!savesCopy && std::ranges::any_of(maps, isPublished))
            co_return AnnouncementUI::Open(LocalizationManager::Get("editor_map_is_out"));
        const Task<> saved =
            savesCopy ? Editor().SaveLevel(FreeMapName(name, maps), name) : Editor().SaveLevel(name);
        try {
            co_return co_await saved;
        } catch (const MapStoreInterface::Conflict& error) {
            DebugPrint::Log("UserLevelEditorUI", "{0}", error.what());
        }
    }
}

void UserLevelEditorUI::Save() {
    Utils::PopupOnErrorAsync(SaveMap(), LocalizationManager::Get("editor_not_saved"));
}

// Goes back by one step: ends the detail tool, or else clears the tool and the selection, or else leaves the
// editor.
bool UserLevelEditorUI::HandleBackKey() {
    _selection->SubmitText();
    if (Editor().Detail())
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
