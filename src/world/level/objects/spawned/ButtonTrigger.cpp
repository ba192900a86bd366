#include "level/objects/groups/Pressable.h"

namespace Orvanta {

// A switch that no map places. Its template says which group it belongs to.
class ButtonTrigger final : public Pressable {
    void OnCreated() override {
        Join({Group::E::Switches, _groupID});
        TakePart();
    }
    void OnTriggerEnter(Collider& other) override {
        if (AgentOf(other) && !IsPressed()) Press(TickTimer::FromSeconds(_duration));
    }

    int _groupID = 1;
    float _duration = 2;  // seconds, until it springs back
    TEMPLATE_FIELDS(_groupID, _duration)
};
REGISTER_COMPONENT(ButtonTrigger)

}  // namespace Orvanta
