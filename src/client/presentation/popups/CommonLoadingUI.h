#pragma once

#include "events/EventBus.h"
#include "objects/Scenes.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// Blocks touches and the back key while a request is running. Closes at the latest when another scene has
// loaded.
class CommonLoadingUI final : public IBaseUI, Listener<SceneLoadedEvent> {
public:
    static void Open();
    static void Close();

    // Keeps the screen open as long as this object exists. So the screen also closes after an exception.
    struct Shown {
        Shown() { Open(); }
        ~Shown() { Close(); }
        Shown(const Shown&) = delete;
        Shown& operator=(const Shown&) = delete;
    };

private:
    bool IsCache() const override { return true; }
    bool IsOverlay() const override { return true; }
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const SceneLoadedEvent& /*scene*/) override { Close(); }
};

}  // namespace Orvanta
