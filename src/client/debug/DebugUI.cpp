#include "controls/InputAction.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

namespace {

struct DebugActions final : InputActionMap {
    DebugActions() : InputActionMap("Debug") {}

    InputAction Numbers{this, "Numbers", {"<Keyboard>/f3"}};
    InputAction Objects{this, "Objects", {"<Keyboard>/f4"}};
};

}  // namespace

// Information for developers: F3 shows numbers, F4 a list of the scene's objects. The keys work in all
// scenes.
class DebugUI final : public IBaseUI {
    bool IsCache() const override { return true; }
    bool IsOverlay() const override { return true; }
    bool IsAlwaysThere() const override { return true; }
    void OnCreated() override {
        const auto showOrHide = [](const Widget& panel) {
            return [panel](const InputContext&) { panel.SetActive(!panel.ActiveSelf()); };
        };
        _actions.Numbers.Started.Add(showOrHide(_numbers));
        _actions.Objects.Started.Add(showOrHide(_objects));
        _actions.Enable();
    }

    DebugActions _actions;
    Widget _numbers, _objects;
    BIND(_numbers, _objects)
};
REGISTER_COMPONENT(DebugUI)

}  // namespace Orvanta
