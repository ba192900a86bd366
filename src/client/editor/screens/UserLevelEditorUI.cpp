#include "editor/screens/UserLevelEditorUI.h"

#include <ranges>

#include "data/constants/GameConfigData.h"
#include "data/localization/LocalizationManager.h"
#include "data/maps/EditorInfoData.h"
#include "data/maps/ThemeData.h"
#include "data/npcs/NpcData.h"
#include "foundations/Utils.h"
#include "level/editor/ObjectPlacement.h"
#include "match/ModeType.h"
#include "ports/Controls.h"
#include "presentation/UIManager.h"
#include "presentation/popups/CommonDialogUI.h"
#include "presentation/popups/CommonLoadingUI.h"

namespace Orvanta {

REGISTER_COMPONENT(UserLevelEditorUI)
REGISTER_COMPONENT(EditorPlayModeUI)

static UserLevelEditorController& Editor() {
    return **UserLevelEditorController::Instance;
}

void UserLevelEditorUI::OnCreated() {
    _btnQuit.Clicked().Add(&UserLevelEditorUI::OnQuitClicked);
    _btnUndo.Clicked().Add([] { Editor().Undo(); });
    _btnRedo.Clicked().Add([] { Editor().Redo(); });
    _btnSave.Clicked().Add(*this, &UserLevelEditorUI::Save);
    _btnPlay.Clicked().Add(
        Utils::PopupOnError(&EditorPlayModeUI::Open, LocalizationManager::Get("editor_no_test_play")));
    _btnSelect.Clicked().Add([this] { _taken.clear(), Editor().TakeSelect(); });
    _btnEraser.Clicked().Add([this] { _taken.clear(), Editor().TakeEraser(); });
    _btnBlocks.Clicked().Add([this] { ShowPalette(Palette::Blocks); });
    _btnObjects.Clicked().Add([this] { ShowPalette(Palette::Objects); });
    _btnNpcs.Clicked().Add([this] { ShowPalette(Palette::Npcs); });
    _btnDecorations.Clicked().Add([this] { ShowPalette(Palette::Decorations); });
    _btnMode.Clicked().Add([] {
        constexpr ModeType modes[] = {ModeType::TimeAttack, ModeType::Main, ModeType::FallingSky};
        const auto now = std::ranges::find(modes, Editor().Map().Setup().ModeType) - std::begin(modes);
        const auto change = [next = modes[size_t(now + 1) % std::size(modes)]] {
            Editor().SetGameMode(next);
        };
        if (Editor().Map().Setup().CheckPoints.empty()) return change();
        CommonDialogUI::Open(LocalizationManager::Get("editor_change_mode"), change);
    });
    _btnTheme.Clicked().Add([] {
        const auto themes = std::views::keys(*DataManager::ThemeData);
        const auto next = std::ranges::upper_bound(themes, Editor().Map().Setup().ThemeID);
        Editor().ChangeTheme(next == themes.end() ? *themes.begin() : *next);
    });
    _btnTurn.Clicked().Add([] { Editor().RotateSelect(); });
    _btnErase.Clicked().Add([] { Editor().EraseSelected(); });
    _btnDuplicate.Clicked().Add([] { DuplicateCheckPoint(Editor().Map(), Editor().Selected()->Cell); });
}

void UserLevelEditorUI::OnEnabled() {
    StartListening();
    _txtNotice.SetActive(false);
    Refresh();
}

void UserLevelEditorUI::OnEvent(const EditorNoticeEvent& notice) {
    _txtNotice.Set(notice.Text);
    _txtNotice.SetActive(true);
    Self().Play("Notice");
}

// ------------------------------------------------------------------------------------------- what one can build with

void UserLevelEditorUI::ShowPalette(Palette palette) {
    _shownPalette = palette;
    _palette->SetData(SlotsOf(palette));
    _palette->ScrollToStart();
}

std::vector<PaletteSlotData> UserLevelEditorUI::SlotsOf(Palette palette) {
    std::vector<PaletteSlotData> slots;
    const auto add = [&](std::string name, std::string icon, std::function<void()> take) {
        slots.push_back({name, std::move(icon),
            [this, name, take = std::move(take)] {
                _taken = name;
                take();
            },
            name == _taken});
    };
    switch (palette) {
        case Palette::Blocks:
            for (const auto& [type, info] : DataManager::TileInfoData)
                add(info.Name(), "piece/" + std::string(EnumName(type)),
                    [type] { Editor().SetTileType(type); });
            break;
        case Palette::Objects:
            for (const auto& [type, info] : DataManager::InteractionInfoData)
                if (type != InteractionType::Npc && type != InteractionType::TutorialTrigger)
                    add(info.Name(), "piece/" + std::string(EnumName(type)),
                        [type] { Editor().SetInteractionType(type); });
            break;
        case Palette::Npcs:
            for (const auto& [id, npc] : DataManager::NpcBaseData)
                add(LocalizationManager::Get(npc.NameKey), "piece/" + id,
                    [id] { Editor().SetInteractionType(InteractionType::Npc, id); });
            break;
        case Palette::Decorations:
            for (const DecorationData& one : ThemeOf(Editor().Map()).DecorationData)
                add(Format("{0}", one.ID), Format("piece/decoration_{0}", one.ID),
                    [id = one.ID] { Editor().SetDecorationID(id); });
            break;
    }
    return slots;
}

// ------------------------------------------------------------------------------------------- state

void UserLevelEditorUI::Refresh() {
    if (!*UserLevelEditorController::Instance) return;
    const EditedMap& map = Editor().Map();
    _btnSave.SetInteractable(map.IsRequireSave());
    _txtMode.Set(Localized(map.Setup().ModeType));
    _txtTheme.Set(DataManager::ThemeData[map.Setup().ThemeID].Name);
    const auto& config = *DataManager::GameConfig;
    _txtCount.Set(Format("{0} / {1}   {2} / {3}", GetTotalBlockCount(map), config.LevelEditorBlockLimit,
        GetInteractionCount(map), config.LevelEditorInteractionLimit));
    _palette->SetData(SlotsOf(_shownPalette));
    ShowSettings();
}

void UserLevelEditorUI::ShowSettings() {
    const auto& selected = Editor().Selected();
    const PlacedObject* object = Editor().SelectedObject();
    _settings.SetActive(bool(selected));
    if (!selected) return;
    const InteractionInfoData* info = object ? &DataManager::InteractionInfoData[object->Type()] : nullptr;
    _txtName.Set(info ? info->Name() : LocalizationManager::Get("editor_decorations"));
    _txtDescription.Set(info ? info->Desc() : "");
    _btnTurn.SetActive(!info || info->AngleType != InteractionAngleType::NONE);
    _btnDuplicate.SetActive(object && object->Type() == InteractionType::CheckPoint);
    const std::vector<ObjectSetting> settings =
        object ? ObjectSetting::Of(object->Type()) : std::vector<ObjectSetting>();
    for (size_t i = 0; i < _slots.size(); ++i) {
        _slots[i]->Self().SetActive(i < settings.size());
        if (i < settings.size()) _slots[i]->Show(settings[i], object->Save);
    }
}

void UserLevelEditorUI::Save() {
    static const auto save = []() -> Task<> {
        const CommonLoadingUI::Shown waiting;
        const Task<> saved = Editor().SaveLevel();
        co_await saved;
    };
    Utils::PopupOnErrorAsync(save(), LocalizationManager::Get("editor_not_saved"));
}

bool UserLevelEditorUI::LeadsBack() {
    OnQuitClicked();
    return true;
}

void UserLevelEditorUI::OnQuitClicked() {
    const auto leave = [] { Editor().Leave(); };
    if (Editor().IsRequireSave())
        CommonDialogUI::Open(LocalizationManager::Get("editor_leave"), leave);
    else
        leave();
}

// ------------------------------------------------------------------------------------------- test play

void EditorPlayModeUI::OnCreated() {
    _btnClose.Clicked().Add(*this, &EditorPlayModeUI::Close);
}

// Beside the stack of screens, for a run alone stands still while one of those is open.
void EditorPlayModeUI::Open() {
    try {
        Editor().SetPlayMode(true);
    } catch (const std::exception& error) {
        Editor().SetPlayMode(false);
        throw;
    }
    UIManager::Instance().CloseUI<UserLevelEditorUI>();
    UIManager::Instance().GetUI<EditorPlayModeUI>()->Self().SetActive(true);
    Controls->Show();
}

void EditorPlayModeUI::Close() {
    Controls->Hide();
    Self().SetActive(false);
    Editor().SetPlayMode(false);
    UIManager::Instance().OpenUI<UserLevelEditorUI>();
}

bool EditorPlayModeUI::LeadsBack() {
    Close();
    return true;
}

}  // namespace Orvanta
