#pragma once

#include "level/editor/UserLevelEditorEvent.h"
#include "level/format/UserLevelData.h"
#include "objects/Component.h"

namespace Orvanta {

// A test run through the map in the level editor. It has a scene of its own, so nothing that happens there
// changes the edited map. In maps for battle runs, bots take part.
class TestPlay final : public Component, Listener<UserLevelEditorEvent> {
public:
    // If this throws, call End, which removes what Begin has already created.
    static void Begin(const UserLevelData& map);
    static void End();
    static bool IsRunning() { return bool(*_current); }

private:
    void OnCreated() override { *_current = this; }
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnUpdate() override;
    void OnEvent(const UserLevelEditorEvent& event) override;

    bool _mustNotifyObjects = false;

    static inline PerGameInstance<Ref<TestPlay>> _current;
};

}  // namespace Orvanta
