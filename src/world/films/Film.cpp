#include "films/Film.h"

#include "core/Clock.h"
#include "objects/GameObject.h"

namespace Orvanta {

REGISTER_COMPONENT(FilmShot)
REGISTER_COMPONENT(Film)

void Film::OnCreated() {
    for (FilmShot* shot : Object().GetAll<FilmShot>(Inactive::Include)) _shots.emplace_back(shot);
}

void Film::Play() {
    _isPlaying = true;
    Begin(0);
}

void Film::Stop() {
    if (!_isPlaying) return;
    _isPlaying = false;
    Time().Scale = 1;
}

void Film::SetSpeed(float speed) {
    _speed = speed;
    if (_isPlaying) KeepPace();
}

// Everything in a film moves by the game's clock, so the time scale sets its speed.
void Film::KeepPace() const {
    Time().Scale = _speed * _shots[_current]->Pace;
}

void Film::Begin(size_t shot) {
    const FilmShot& next = *_shots.at(shot);
    _shots[_current]->Object().SetActive(false);
    _current = shot;
    _passed = 0;
    next.Object().SetActive(true);
    KeepPace();
    ShotBegan.Call(next);
}

void Film::OnUpdate() {
    if (!_isPlaying) return;
    _passed += Time().Delta() / _shots[_current]->Pace;
    if (_passed < _shots[_current]->Seconds) return;
    if (_current + 1 < _shots.size()) return Begin(_current + 1);
    Stop();
    Ended.Call();
}

}  // namespace Orvanta
