/*
 * Records the scene type when a scene has loaded, then lets the base class check the conditions
 * that compare against it.
 */
#pragma once

#include "events/EventBus.h"
#include "objects/Scenes.h"
#include "scenes/GameSceneManager.h"
#include "tutorial/conditions/TutorialConditionObserver.h"

namespace Orvanta {

// Checks its conditions when a scene has loaded.
class SceneInitObserver final : public TutorialConditionObserver, Listener<SceneLoadedEvent> {
public:
    SceneInitObserver() { StartListening(); }
    SceneType CurrentInitScene() const { return _currentInitScene; }

    void Notify() override {
        // Must be set before the base class notifies, because conditions read it through
        // CurrentInitScene during the check.
        _currentInitScene = GameSceneManager::NextOrCurrentSceneType();
        TutorialConditionObserver::Notify();
    }

private:
    void OnEvent(const SceneLoadedEvent& /*scene*/) override { Notify(); }

    SceneType _currentInitScene = SceneType::NONE;
};

}  // namespace Orvanta
