#include <algorithm>
#include <cmath>
#include <map>

#include "assets/Assets.h"
#include "controls/InputAction.h"
#include "core/Text.h"
#include "data/effects/HapticAndCameraShakeData.h"
#include "data/heroes/HeroData.h"
#include "data/items/ItemData.h"
#include "data/localization/LocalizationManager.h"
#include "data/maps/EditorInfoData.h"
#include "data/npcs/NpcData.h"
#include "interfaces/Controls.h"
#include "level/drawing/MapCompiler.h"
#include "objects/templates/Template.h"
#include "presentation/IBaseUI.h"
#include "testroom/TestRoomData.h"
#include "testroom/TestRoomSlotUI.h"

namespace Orvanta {

namespace {

struct TestRoomActions final : InputActionMap {
    TestRoomActions() : InputActionMap("TestRoom") {}

    InputAction Panel{this, "Panel", {"<Keyboard>/f2"}};
};

using Entries = std::vector<TestRoomSlotUI::Record>;

TestRoomData& Room() {
    return TestRoomData::Instance();
}

Entries Items() {
    Entries entries;
    for (const auto& [id, item] : DataManager::Items)
        entries.push_back({item.Name(), [id = id] { Room().GetItem(id); }});
    return entries;
}

Entries Runners(void (*onChosen)(int heroId)) {
    Entries entries;
    for (const HeroData& hero : DataManager::AllHeroes())
        entries.push_back({hero.FullName(), [id = hero.ID, onChosen] { onChosen(id); }});
    return entries;
}

// Returns the last part of an asset's key, which is the name of its file.
std::string FileNameOf(const std::string& key) {
    return key.substr(key.rfind('/') + 1);
}

// Returns what can be placed: objects of maps (also called interactions), then NPCs, then objects that only
// appear during a match.
Entries Objects() {
    using enum InteractionType;
    Entries entries;
    for (const auto& [kind, info] : DataManager::InteractionInfoData) {
        // LevelSpawner::AddInteractions never places these kinds.
        const bool cannotBePlaced =
            kind == SpawnPoint || kind == CheckPoint || kind == BotTrigger || kind == InstantBoost;
        if (cannotBePlaced || kind == Npc) continue;  // each NPC has its own entry, see below
        entries.push_back({info.Name(), [kind = kind] { TestRoomData::PlaceObject(kind); }});
    }
    for (const auto& [id, npc] : DataManager::NpcBaseData)
        entries.push_back(
            {LocalizationManager::Get(npc.NameKey), [id = id] { TestRoomData::PlaceObject(Npc, id); }});
    for (const std::string& key : Assets().Keys<Template>("templates/level/spawned"))
        entries.push_back({FileNameOf(key), [key] { TestRoomData::PlaceTemplate(key); }});
    return entries;
}

// Returns the visible effects, and then the vibrations and camera shakes.
Entries Effects() {
    Entries entries;
    for (const std::string& path : TestRoomData::Effects())
        entries.push_back({path, [path] { Room().ShowEffect(path); }});
    for (const auto& [moment, feedback] : DataManager::HapticAndCameraShakeData)
        entries.push_back({moment, [moment = moment] { Controls->Haptic(moment); }});
    return entries;
}

Entries Maps() {
    Entries entries;
    for (const std::string& key : Assets().Keys<DrawnMap>("maps"))
        if (std::ranges::count(key, '/') == 1)  // subfolders contain recorded runs instead of maps
            entries.push_back({FileNameOf(key), [key] { Room().ChangeMap(key); }});
    return entries;
}

}  // namespace

// A panel beside the level that lists everything a developer can try out. F2 hides it. The panel isn't a
// menu, so keys still control the runner.
class TestRoomUI final : public IBaseUI {
    enum class Kind { Items, Runners, Dummies, Objects, Effects, Maps };

    bool IsAlwaysThere() const override { return true; }
    void OnCreated() override;
    void OnDestroyed() override { Room().ChangeUsingItemState(/*repeats=*/false); }
    void ShowList(Kind kind);
    void ShowNumbers() const;

    TestRoomActions _actions;
    Widget _panel;
    std::map<Kind, Toggle> _tabs;
    Slider _level, _interval;
    Text _txtLevel, _txtInterval;
    Toggle _usesItemRepeatedly, _checkpoints, _wireBoost, _runnerMarkers, _spawnPoints;
    Ref<TestRoomListUI> _list;
    Button _btnRemoveDummies, _btnReload;
    BIND(_panel, _tabs, _level, _interval, _txtLevel, _txtInterval, _usesItemRepeatedly, _checkpoints,
        _wireBoost, _runnerMarkers, _spawnPoints, _list, _btnRemoveDummies, _btnReload)
};
REGISTER_COMPONENT(TestRoomUI)

void TestRoomUI::OnCreated() {
    _actions.Panel.Started.Add(
        [panel = _panel](const InputContext&) { panel.SetActive(!panel.ActiveSelf()); });
    _actions.Enable();
    for (const auto& [kind, tab] : _tabs)
        tab.Changed().Add([this, kind = kind](bool isOn) {
            if (isOn) ShowList(kind);
        });
    _level.SetValueSilently(float(Room().Level));
    _interval.SetValueSilently(Room().RepeatInterval);
    _level.Changed().Add([this](float level) {
        Room().Level = int(std::lround(level));
        ShowNumbers();
    });
    _interval.Changed().Add([this](float seconds) {
        Room().RepeatInterval = seconds;
        ShowNumbers();
    });
    // Unlike the toggles below, this one doesn't keep its state in the next level: OnDestroyed ends the
    // repeated use, and the toggle of the new panel is off.
    _usesItemRepeatedly.Changed().Add([](bool isOn) { Room().ChangeUsingItemState(/*repeats=*/isOn); });
    const auto connectWithSetting = [](const Toggle& toggle, bool TestRoomData::*setting) {
        toggle.SetOnSilently(Room().*setting);
        toggle.Changed().Add([setting](bool isOn) { Room().*setting = isOn; });
    };
    connectWithSetting(_checkpoints, &TestRoomData::ShowCheckpointMarkers);
    connectWithSetting(_wireBoost, &TestRoomData::ShowWireBoostRange);
    connectWithSetting(_runnerMarkers, &TestRoomData::ShowRunnerMarkers);
    connectWithSetting(_spawnPoints, &TestRoomData::ShowSpawnPoints);
    _btnRemoveDummies.Clicked().Add([] { TestRoomData::DespawnAllDummyHero(); });
    _btnReload.Clicked().Add([] { Room().ReloadTrack(); });
    ShowNumbers();
    ShowList(Kind::Items);
}

void TestRoomUI::ShowList(Kind kind) {
    switch (kind) {
        case Kind::Items:
            return _list->SetData(Items());
        case Kind::Runners:
            return _list->SetData(Runners([](int heroId) { Room().ChangeHero(heroId); }));
        case Kind::Dummies:
            return _list->SetData(Runners([](int heroId) { Room().SpawnDummyHero(heroId); }));
        case Kind::Objects:
            return _list->SetData(Objects());
        case Kind::Effects:
            return _list->SetData(Effects());
        case Kind::Maps:
            return _list->SetData(Maps());
    }
}

void TestRoomUI::ShowNumbers() const {
    _txtLevel.Set(Format(LocalizationManager::Get("test_room_level"), Room().Level));
    _txtInterval.Set(
        Format(LocalizationManager::Get("test_room_again"), Format("{0:F1}", Room().RepeatInterval)));
}

}  // namespace Orvanta
