/*
 * Records the farthest save point of each player in a map that all save points share, and consults
 * it when a runner dies. A touch goes through Activate, which decides whether the save point is an
 * advance for the player. Only then, and only for the local player, do the flags, the button and
 * the sound follow. Kill looks the player up to decide on a hard reset. Reset empties the map for
 * all players, so the next touch counts as new again.
 */
#include <map>

#include "core/GameInstance.h"
#include "core/Ref.h"
#include "interfaces/Sounds.h"
#include "level/editor/UserLevelEditorEvent.h"
#include "level/format/InteractionSaves.h"
#include "level/objects/PlatformObject.h"
#include "level/objects/PlatformObjectEvent.h"
#include "level/objects/SavePointEvent.h"
#include "level/objects/SavePointManager.h"
#include "match/phases/GamePhaseChangedEvent.h"
#include "match/players/PlayerManager.h"
#include "objects/GameObject.h"
#include "objects/Scenes.h"
#include "scenes/GameSceneManager.h"
#include "show/Visual.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

namespace {
struct ActivatedSavePoint {
    Ref<GameObject> savePoint;
    int index;  // higher for save points farther along the level
};
PerGameInstance<std::map<PlayerRef, ActivatedSavePoint>> _activatedSavePoints;
}  // namespace

GameObject* SavePointManager::GetActivatedSavePoint(PlayerRef player) {
    // Uses find, because operator[] would add an empty entry for a player who has reached nothing.
    const auto found = _activatedSavePoints->find(player);
    return found == _activatedSavePoints->end() ? nullptr : found->second.savePoint.Get();
}

bool SavePointManager::Activate(PlayerRef player, GameObject& savePoint, int index) {
    ActivatedSavePoint& farthest = (*_activatedSavePoints)[player];
    // A new player's entry starts with a null save point and index 0. Without the null test, a
    // first save point with index 0 would be refused. With index 3 stored, 2 and 3 are refused and
    // 4 replaces it.
    const bool hasBetterOne = farthest.savePoint && farthest.index >= index;
    if (hasBetterOne) return false;
    farthest = {&savePoint, index};
    return true;
}

void SavePointManager::Clear() {
    _activatedSavePoints->clear();
}

void SavePointManager::Kill(Agent& agent) {
    if (agent.IsNpc()) return agent.OnDead();
    // Set ahead of the branch below, so it applies to the editor's respawn as well as to OnDead.
    if (Participant* player = PlayerManager::Get(agent.GetPlayerRef()))
        player->IsHardReset = !GetActivatedSavePoint(player->GetPlayerRef());
    if (GameSceneManager::IsEditorScene())
        return UserLevelEditorEvent::Trigger(UserLevelEditorEvent::E::Respawn);
    agent.OnDead();
}

// A point where runners who have touched it respawn. Its flag rises when the local player reaches the save
// point, and droops when the player reaches another one farther along the level.
class SavePoint final : public PlatformObject,
                        public IFromInteractionSave<UserSavePointSave>,
                        Listeners<GamePhaseChangedEvent, PlatformObjectEvent> {
    void SetUserData(const UserSavePointSave& save) override {
        _index = save.Index;
        Object().SetRotation(Quaternion::FromEuler({0, save.StartAngle, 0}));
    }
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const GamePhaseChangedEvent& event) override {
        if (event.Phase == GamePhase::Running || event.Phase == GamePhase::RoundResult) Reset();
    }
    void OnEvent(const PlatformObjectEvent& event) override {
        if (event.EventType == PlatformObjectEvent::E::AllDead) Reset();
    }
    void OnTriggerEnter(Collider& other) override;
    void Reset() {
        // Clears the entries of all players, not just those that refer to this save point.
        SavePointManager::Clear();
        ShowFlag(Flag::Waiting);
        SavePointEvent::Trigger(SavePointEvent::E::SavePointButtonOff);
    }
    enum class Flag { Waiting, Activated, LeftBehind };
    void ShowFlag(Flag flag) {
        Visual& model = *Object().GetInChildren<Visual>();
        model.Set("activated", flag == Flag::Activated);
        model.Set("leftBehind", flag == Flag::LeftBehind);
    }

    int _index = 0;  // higher for save points farther along the level
};
REGISTER_COMPONENT(SavePoint)

void SavePoint::OnTriggerEnter(Collider& other) {
    const Agent* agent = AgentOf(other);
    if (!agent) return;
    const bool isNew = SavePointManager::Activate(agent->GetPlayerRef(), Object(), _index);
    if (!isNew || !agent->IsLocal()) return;
    // Save points that the player has passed without touching droop too: reaching 5 after 2 also
    // changes 3 and 4.
    for (SavePoint* savePoint : LoadedScenes().GetAll<SavePoint>())
        if (savePoint->_index < _index) savePoint->ShowFlag(Flag::LeftBehind);
    ShowFlag(Flag::Activated);
    SavePointEvent::Trigger(SavePointEvent::E::SavePointButtonOn);  // the button restarts the player here
    Sounds->Play(SoundName::SavePoint, SameClipPlayType::StopAndPlay);
}

}  // namespace Orvanta
