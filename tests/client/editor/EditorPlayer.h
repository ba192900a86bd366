#pragma once

#include "BackendServer.h"
#include "data/constants/GameConfigData.h"
#include "level/editor/CellArea.h"
#include "level/storage/FolderMapStore.h"
#include "lobby/world/LyrithWorldUI.h"
#include "lobby/world/cards/MapSlotUI.h"
#include "support/FreshFolder.h"
#include "title/TestClient.h"
#include "view/CameraRig.h"

namespace Orvanta {

// A player with a device and an account of their own, for whom no part of the game is closed.
class EditorPlayer final {
public:
    EditorPlayer(const BackendServer& backend, const std::string& sharedMaps, std::string_view name,
        const std::string& device = FreshFolder())
        : Game(backend.Address(), backend.Certificate(), device, SceneType::LOBBY),
          _store(sharedMaps) {
        EXPECT_TRUE(Game.WaitsFor("_playerName"));
        Game.Type(std::string(name) + "\n");
        EXPECT_TRUE(Game.WaitsFor("_btnGetReward")) << "the attendance reward should open";
        EXPECT_TRUE(Game.GoesToTheLobby());
        Game.On([this] {
            MapStore.Plug(_store);
            GameConfigValues config = *DataManager::GameConfig;
            config.OutgameClosedContents.clear();
            DataManager::GameConfig.Install(std::make_shared<const GameConfigValues>(config));
        });
    }

    // Drags across the map in the editor, from one cell to another.
    void Draw(SimulatedFinger hand, Vector2Int from, Vector2Int to) {
        const auto screenPointOf = [this](Vector2Int cell) {
            return Game.On([cell] { return MainCamera().ToScreen(CellArea{cell}.Middle()).xy(); });
        };
        const Vector2 start = screenPointOf(from), end = screenPointOf(to);
        Game.RunFrames(2);  // so that the editor has processed earlier touches
        Game.On([&] { hand.Press(start); });
        Game.RunFrames(2);
        Game.On([&] { hand.MoveTo(end); });
        Game.RunFrames(2);
        Game.On([&] { hand.Release(); });
        Game.RunFrames(2);
    }
    // Presses and releases each key in turn.
    void Press(std::initializer_list<Control> keys) {
        for (const Control key : keys) Game.Press(key, 2);
    }
    // Runs to the right and keeps jumping until the condition is true. Returns false if it still isn't after
    // 60 jumps.
    bool RunsUntil(const std::function<bool()>& condition) {
        Game.On([this] { Game.Hands().Press("<Keyboard>/d"); });
        for (int jumps = 0; jumps < 60 && !Game.On(condition); ++jumps) {
            Game.Press("<Keyboard>/space", 12);
            Game.RunFrames(13);
        }
        Game.On([this] { Game.Hands().ReleaseAll(); });
        return Game.On(condition);
    }
    // The published maps that the open map screen lists.
    static const MapList& Maps() { return Tab().GetInChildren<MapSlotListUI>()->Data(); }
    static const GameObject* FirstMap() {
        const MapSlotUI* slot = Tab().GetInChildren<MapSlotUI>();
        return slot ? &slot->Object() : nullptr;
    }

    TestClient Game;

private:
    static const GameObject& Tab() {
        return *UIManager::Instance().GetUI<LyrithWorldUI>()->Object().FindBelow("_mapsTab");
    }

    FolderMapStore _store;
};

}  // namespace Orvanta
