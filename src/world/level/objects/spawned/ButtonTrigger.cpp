#include "level/objects/groups/Pressable.h"
#include "level/older/Records.h"

namespace Orvanta {

// A switch that is part of a template or of a level in the older format. Maps can't contain it. The template
// or the level says to which group the switch belongs.
class ButtonTrigger final : public Pressable, public Older::IFromGridObjectSave<Older::ButtonSave> {
    void SetData(const Older::ButtonSave& save) override {
        _groupID = save.GroupID;
        _duration = save.Duration;
        SetGroup({Group::E::Switches, _groupID});
    }
    void OnCreated() override { SetGroup({Group::E::Switches, _groupID}); }
    void OnStarted() override { RegisterInGroup(); }
    void OnTriggerEnter(Collider& other) override {
        if (AgentOf(other) && !IsPressed()) Press(TickTimer::FromSeconds(_duration));
    }

    int _groupID = 1;
    float _duration = 2;  // seconds, until it springs back
    TEMPLATE_FIELDS(_groupID, _duration)
};
REGISTER_COMPONENT(ButtonTrigger)

}  // namespace Orvanta
