#pragma once

#include "core/Clock.h"
#include "events/EventBus.h"
#include "films/Film.h"
#include "presentation/IBaseUI.h"
#include "presentation/InputPlayerActions.h"
#include "screens/Menu.h"
#include "screens/Pointer.h"

namespace Orvanta {

// The introduction for new players: a film, and then the first race. The player can skip the film, or hold a
// finger, a key or a button down to play it faster.
class FirstAccessSequenceUI final : public IBaseUI, public HandlesPress, Listener<MenuBackEvent> {
public:
    // Opens the introduction, unless the player has already started the first race. Returns whether the
    // introduction was opened.
    static bool TryOpenIfFirstAccess();
    // Starts the tutorial's race without the film. Returns false if the race can't begin, or if the player
    // has already completed it.
    static Task<bool> TryEnterTutorialRace();

private:
    void OnCreated() override;
    Task<> OnOpen() override;
    void OnPointerDown(const Pointer& /*pointer*/) override { Press(); }
    void OnPointerUp(const Pointer& /*pointer*/) override { Release(); }
    void Press() { _pressedAt = Time().UnscaledNow(); }
    void Release() { _pressedAt.reset(); }
    void OnUpdate() override;
    void OnEvent(const MenuBackEvent&) override { OnVideoSkip(); }

    void OnShotBegan(const FilmShot& shot);
    void OnVideoEnded();
    void OnClickSkip();
    void OnVideoSkip();
    void LeaveFilm();
    static Task<> EnterFirstRace();

    float _holdTime = 1;  // seconds of holding until the film plays faster
    TEMPLATE_FIELDS(_holdTime)

    InputPlayerActions _actions;
    Ref<Film> _film;
    std::optional<double> _pressedAt;  // when the player began to hold; empty if nothing is held

    Text _caption;
    Widget _layerHold;
    Button _btnSkip;
    BIND(_caption, _layerHold, _btnSkip)
};

}  // namespace Orvanta
