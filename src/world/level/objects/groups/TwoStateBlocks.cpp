#include "collision/Collider.h"
#include "interfaces/Sounds.h"
#include "level/format/InteractionSaves.h"
#include "level/objects/groups/GroupObject.h"
#include "objects/GameObject.h"
#include "show/Visual.h"
#include "simulation/actor/Agent.h"

namespace Orvanta {

// This group determines the colour of the whole level: red while the group is pressed, otherwise blue.
constexpr Group LevelColor{Group::E::Colors, 0};

// A red or blue block. It is solid while the level has the same colour, and otherwise only an outline.
class TwoStateBlock final : public GroupObject, public IFromInteractionSave<UserTwoStateBlockSave> {
    void SetUserData(const UserTwoStateBlockSave& save) override {
        SetGroup(LevelColor);
        _isRed = save.State != TwoStateType::Blue;
        Object().GetInChildren<Visual>()->Set("red", _isRed);
    }
    void ChangeGroupEvent(bool isLevelRed) override {
        const bool isSolid = isLevelRed == _isRed;
        Object().Get<Collider>()->SetEnabled(isSolid);
        Object().GetInChildren<Visual>()->Set("solid", isSolid);
    }

    bool _isRed = false;
};
REGISTER_COMPONENT(TwoStateBlock)

// A switch that changes the level's colour when an agent steps on it. After each change, all switches of this
// kind are inactive for a moment.
class TwoStateSwitch final : public GroupObject, public IFromInteractionSave<UserTwoStateSwitchSave> {
    void SetUserData(const UserTwoStateSwitchSave&) override { SetGroup(LevelColor); }
    void OnTriggerEnter(Collider& other) override {
        const Agent* agent = AgentOf(other);
        if (!agent || !agent->HasStateAuthority() || !Groups()) return;
        if (!IsRaceRunning() || !_pauseTimer.ExpiredOrNotRunning()) return;
        const bool isRed = IsPressed();
        if (isRed)
            Groups()->Release(LevelColor);
        else
            Groups()->Press(LevelColor);
    }
    void ChangeGroupEvent(bool) override {
        if (!IsRaceRunning()) return;
        _pauseTimer = TickTimer::FromSeconds(_switchActivationDelay);
        // The sound is played without a position, because the change concerns all runners.
        Sounds->Play(SoundName::Switch, SameClipPlayType::StopAndPlay);
    }

    float _switchActivationDelay = 0.5f;  // seconds
    TEMPLATE_FIELDS(_switchActivationDelay)

    TickTimer _pauseTimer;
};
REGISTER_COMPONENT(TwoStateSwitch)

}  // namespace Orvanta
