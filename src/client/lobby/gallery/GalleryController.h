#pragma once

#include "core/GameInstance.h"
#include "core/Quaternion.h"
#include "events/EventBus.h"
#include "objects/GameObject.h"
#include "objects/templates/TemplateFields.h"
#include "online/GroupSessionManager.h"
#include "tasks/Routine.h"

namespace Orvanta {

// Where the camera stands on a screen of the lobby that shows the runner, and how far the player can zoom.
struct GalleryControlData {
    Vector3 CameraPosition, ZoomInLimit, ZoomOutLimit;
    Quaternion CameraRotation;
    // If true, the screen focuses on the runner. The runner is then moved by the offset GalleryPosition from
    // Heroes.tsv, so that runners of all sizes are easy to see.
    bool IsRunnerFocused = false;
    TEMPLATE_FIELDS(CameraPosition, ZoomInLimit, ZoomOutLimit, CameraRotation, IsRunnerFocused)

    // Returns where the camera is after it has moved `distance` cells away from the runner, but not beyond
    // the limits. A negative distance moves the camera closer to the runner.
    Vector3 GetZoomedPosition(Vector3 cameraPosition, float distance) const;
};

// Shows the player's runner in the middle of the lobby. The runner looks at the pointer and reacts to a
// press.
class GalleryController final : public Component, Listener<GroupLobbyEvent> {
public:
    static GalleryController* Instance() { return _instance->Get(); }

    void SetHero(int heroId, int skinId);
    void Play(std::string_view gesture);
    Vector3 RunnerPosition() const { return _heroRoot->Position(); }

    // --- for screens that show the runner differently
    void SetGalleryControlData(const GalleryControlData& data);
    void ResetGalleryControlData();
    void ShowHeroModel(bool show) { _heroRoot->SetActive(show); }
    void SetPlatformVisibility(bool show) { _heroPlatform->SetActive(show); }
    void SetRunnerUIPlatformEffect(bool show) { _runnerUIPlatformEffect->SetActive(show); }

private:
    void OnCreated() override;
    void OnEnabled() override { StartListening(); }
    void OnStarted() override { GreetNowAndThen(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const GroupLobbyEvent& party) override;
    void OnUpdate() override;

    void HandlePress();
    void PlayRandomReaction();
    float CameraDistanceChange() const;
    void TurnRunner();
    void UpdateGaze();
    Vector2 GazeTowards(Vector2 screenPoint) const;
    void Greet();
    Routine GreetNowAndThen();
    void UpdateCharacterPosition();

    static inline PerGameInstance<Ref<GalleryController>> _instance;

    Ref<GameObject> _heroVirtualCamera, _heroRoot, _heroPlatform, _runnerUIPlatformEffect;
    GalleryControlData _lobbyGalleryData, _socialLobbyGalleryData;  // without and with a party
    float _pinchZoomSpeed = 0.005f, _mouseZoomSpeed = 0.5f;
    TEMPLATE_FIELDS(_heroVirtualCamera, _heroRoot, _heroPlatform, _runnerUIPlatformEffect, _lobbyGalleryData,
        _socialLobbyGalleryData, _pinchZoomSpeed, _mouseZoomSpeed)

    GalleryControlData _galleryControlData;
    bool _showsParty = false;
    Ref<GameObject> _selectedHero;  // shows the runner's model
    Vector3 _lobbyPosition;         // the runner's position in the lobby
    Vector3 _camPos;                // the position that the camera approaches
    Vector2 _gaze;                  // where the runner looks: degrees to the right and up
    Vector2 _lastPointer;
    double _lookEndTime = 0;  // when the runner stops looking at the pointer
    float _modelAngle = 0;    // degrees by which the player has turned the runner
    float _dragDistance = 0;  // points that the pointer has moved since the press
    Vector2 _prevPos;
    bool _dragging = false;
    int _currentHeroId = 0;
};

}  // namespace Orvanta
