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
    controls.LayOut();
}

void ControlButtons::OnUpdate() {
    if (_inSettings) return;
    OVInputManager& controls = OVInputManager::Instance();
    const bool isTouched = PlayerInput().DeviceInUse == InputDeviceKind::Pointer;
    controls.SetTouched(isTouched);
    // Hides the wire's button in levels without wire blocks, where it has no use.
    const SceneType scene = GameSceneManager::CurrentSceneType();
    const bool isMatch = scene == SceneType::IN_GAME || scene == SceneType::GAME_LOBBY;
    controls.GetButtonTransform(InGameButtons::Wire).SetActive(!isMatch || *LevelSpawner::ExistWireBlock);
    const bool isFree = GameManager::IsRunningAlone() && UIManager::Instance().CountUIList() == 0;
    if (isTouched && controls.IsShown() && isFree && !controls.IsChosen())
        UIManager::Instance().OpenUI<InputTypeSelectUI>();
}

}  // namespace Orvanta
