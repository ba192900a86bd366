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
    BeginShot(0);
}

void Film::Stop() {
    if (!_isPlaying) return;
    _isPlaying = false;
    Time().Scale = 1;
}

void Film::SetSpeed(float speed) {
    _speed = speed;
    if (_isPlaying) UpdateTimeScale();
}

// Everything in a film moves by the game's clock, so the time scale sets its speed.
void Film::UpdateTimeScale() const {
    Time().Scale = _speed * _shots[_current]->Pace;
}

void Film::BeginShot(size_t index) {
    const FilmShot& next = *_shots.at(index);
    _shots[_current]->Object().SetActive(false);
    _current = index;
    _shownTime = 0;
    next.Object().SetActive(true);
    UpdateTimeScale();
    ShotBegan.Call(next);
}

void Film::OnUpdate() {
    if (!_isPlaying) return;
    _shownTime += Time().Delta() / _shots[_current]->Pace;
    if (_shownTime < _shots[_current]->Seconds) return;
    if (_current + 1 < _shots.size()) return BeginShot(_current + 1);
    Stop();
    Ended.Call();
}

}  // namespace Orvanta
