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
    constexpr size_t firstShot = 0;
    _isPlaying = true;
    BeginShot(firstShot);
}

void Film::Stop() {
    if (!_isPlaying) return;
    _isPlaying = false;
    constexpr float normalSpeed = 1;
    Time().Scale = normalSpeed;
}

void Film::SetSpeed(float speed) {
    _speed = speed;
    if (_isPlaying) UpdateTimeScale();
}

// Sets the speed of the game's clock, by which everything in a film moves.
void Film::UpdateTimeScale() const {
    Time().Scale = _speed * _shots[_currentShot]->Pace;
}

void Film::BeginShot(size_t index) {
    const FilmShot& next = *_shots.at(index);
    _shots[_currentShot]->Object().SetActive(false);
    _currentShot = index;
    _shownTime = 0;
    next.Object().SetActive(true);
    UpdateTimeScale();
    ShotBegan.Call(next);
}

void Film::OnUpdate() {
    if (!_isPlaying) return;
    const FilmShot& shot = *_shots[_currentShot];
    // The shot's pace changes the speed of the game's clock, and thus Delta(). It must not change how long
    // the shot lasts.
    const float secondsAtNormalPace = Time().Delta() / shot.Pace;
    _shownTime += secondsAtNormalPace;
    if (_shownTime < shot.Seconds) return;
    const size_t nextShot = _currentShot + 1;
    if (nextShot < _shots.size()) return BeginShot(nextShot);
    Stop();
    Ended.Call();
}

}  // namespace Orvanta
