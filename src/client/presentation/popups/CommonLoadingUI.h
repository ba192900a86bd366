#pragma once

#include "events/EventBus.h"
#include "objects/Scenes.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// Nothing can be pressed while a request is under way. The next scene ends it too.
class CommonLoadingUI final : public IBaseUI, Listener<SceneLoadedEvent> {
public:
    static void Open();
    static void Close();

    // As long as this lives, so also if the answer is an error.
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
