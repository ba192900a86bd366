#include "controls/ControlButtons.h"

#include "controls/InputSystem.h"
#include "controls/InputTypeSelectUI.h"
#include "level/spawner/LevelSpawner.h"
#include "match/GameManager.h"
#include "presentation/UIManager.h"
#include "scenes/GameSceneManager.h"

namespace Orvanta {

REGISTER_COMPONENT(ControlButtons)

void ControlButtons::OnCreated() {
    OVInputManager& controls = OVInputManager::Instance();
    (_inSettings ? controls.Config : controls.Hud) = &Object();
    controls.PlaceButtonsOfAllLayouts();
}

// The wire has no use on levels without wire blocks, so matches there don't show its button.
static bool IsWireButtonNeeded() {
    const SceneType scene = GameSceneManager::CurrentSceneType();
    const bool isInMatch = scene == SceneType::IN_GAME || scene == SceneType::GAME_LOBBY;
    return !isInMatch || *LevelSpawner::ExistWireBlock;
}

void ControlButtons::OnUpdate() {
    if (_inSettings) return;
    OVInputManager& controls = OVInputManager::Instance();
    const bool usesTouchScreen = PlayerInput().IsTouchScreenInUse();
    controls.SetUsesTouchScreen(usesTouchScreen);
    controls.GetButtonTransform(InGameButtons::Wire).SetActive(IsWireButtonNeeded());

    // InputTypeSelectUI asks for the input type, which is the layout of the controls. It only opens in a solo
    // run, which is paused meanwhile. A match with several players would continue.
    const bool showsTouchControls = usesTouchScreen && controls.IsShown();
    const bool mustChooseInputType = showsTouchControls && !controls.HasChosenInputType();
    if (!mustChooseInputType || !GameManager::IsInSinglePlayerRace()) return;
    const bool isScreenOpen = UIManager::Instance().CountUIList() > 0;
    if (!isScreenOpen) UIManager::Instance().OpenUI<InputTypeSelectUI>();
}

}  // namespace Orvanta
