#pragma once

#include "core/Clock.h"
#include "events/EventBus.h"
#include "films/Film.h"
#include "presentation/IBaseUI.h"
#include "presentation/InputPlayerActions.h"
#include "screens/Menu.h"
#include "screens/Pointer.h"

namespace Orvanta {

// What a new player sees before anything else: a film that makes them want to run, and then the first race. They can skip
// the film, or hold a finger, a key or a button down to see it faster.
class FirstAccessSequenceUI final : public IBaseUI, public HearsPress, Listener<MenuBackEvent> {
public:
    // False for who has been through it.
    static bool TryOpenIfFirstAccess();
    // The first race without the film. False if the player has been taught, or if it can't begin.
    static Task<bool> EnterLessons();

private:
    void OnCreated() override;
    Task<> OnOpen() override;
    void OnPointerDown(const Pointer& /*pointer*/) override { Hold(); }
    void OnPointerUp(const Pointer& /*pointer*/) override { LetGo(); }
    void Hold() { _pressedAt = Time().UnscaledNow(); }
    void LetGo() { _pressedAt.reset(); }
    void OnUpdate() override;
    void OnEvent(const MenuBackEvent&) override { OnVideoSkip(); }

    void OnShotBegan(const FilmShot& shot);
    void OnVideoEnded();
    void OnClickSkip();
    void OnVideoSkip();
    void LeaveFilm();
    static Task<> EnterFirstRace();

    float _holdTime = 1;  // seconds, until the film goes faster
    TEMPLATE_FIELDS(_holdTime)

    InputPlayerActions _actions;
    Ref<Film> _film;
    std::optional<double> _pressedAt;

    Text _caption;
    Widget _layerHold;
    Button _btnSkip;
    BIND(_caption, _layerHold, _btnSkip)
};

}  // namespace Orvanta
