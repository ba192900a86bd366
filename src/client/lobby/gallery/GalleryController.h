#pragma once

#include "core/GameInstance.h"
#include "core/Quaternion.h"
#include "events/EventBus.h"
#include "objects/GameObject.h"
#include "objects/templates/TemplateFields.h"
#include "online/GroupSessionManager.h"
#include "tasks/Routine.h"

namespace Orvanta {

// How a screen of the lobby looks at the runner. Nearer and farther away within limits.
struct GalleryControlData {
    Vector3 CameraPosition, ZoomInLimit, ZoomOutLimit;
    Quaternion CameraRotation;
    // He stands where Heroes.tsv says, so that small ones are seen as well as tall ones.
    bool IsRunnerFocused = false;
    TEMPLATE_FIELDS(CameraPosition, ZoomInLimit, ZoomOutLimit, CameraRotation, IsRunnerFocused)

    Vector3 GetZoomedPosition(Vector3 from, float amount) const;  // cells away
};

// The player's runner, large in the middle of the lobby. He breathes, looks at the pointer and likes to be touched.
class GalleryController final : public Component, Listener<GroupLobbyEvent> {
public:
    static GalleryController* Instance() { return _instance->Get(); }

    void SetHero(int heroId, int skinId);
    void Play(std::string_view gesture);
    Vector3 RunnerPosition() const { return _heroRoot->Position(); }

    // --- for the screens that show him in a way of their own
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

    void Operate();
    float WantedZoom() const;  // by wheel or two fingers
    void LookAtPointer();
    Routine GreetNowAndThen();
    void UpdateCharacterPosition();

    static inline const PerGame<Ref<GalleryController>> _instance;

    Ref<GameObject> _heroVirtualCamera, _heroRoot, _heroPlatform, _runnerUIPlatformEffect;
    GalleryControlData _lobbyGalleryData, _socialLobbyGalleryData;  // alone, and in a party
    float _pinchZoomSpeed = 0.005f, _mouseZoomSpeed = 0.5f;
    TEMPLATE_FIELDS(_heroVirtualCamera, _heroRoot, _heroPlatform, _runnerUIPlatformEffect, _lobbyGalleryData,
        _socialLobbyGalleryData, _pinchZoomSpeed, _mouseZoomSpeed)

    GalleryControlData _galleryControlData;
    bool _showsParty = false;
    Ref<GameObject> _selectedHero;
    Vector3 _place;   // of the runner in the lobby
    Vector3 _camPos;  // where the camera glides to
    Vector2 _gaze;    // degrees to the right and up
    Vector2 _lookedAt;
    double _interestUntil = 0;
    float _modelAngle = 0;  // degrees that the player has turned him
    float _dragged = 0;     // points since the press
    Vector2 _prevPos;
    bool _dragging = false;
    int _currentHeroId = 0;
};

}  // namespace Orvanta
