#pragma once

#include <string>
#include <vector>

#include "core/Ref.h"
#include "events/Callbacks.h"
#include "objects/Component.h"

namespace Orvanta {

// A part of a film that is seen without a cut. What belongs to it stands below its object: camera, scenery, actors.
class FilmShot final : public Component {
public:
    float Seconds = 0;    // that it is seen
    std::string Caption;  // the key of what is written over it
    float Pace = 1;       // below 1 it is in slow motion

private:
    TEMPLATE_FIELDS(Seconds, Caption, Pace)
};

// A film that the stage plays itself: the shots are its children, hidden until their turn comes.
//
//     Film& intro = *Assets().Load<Template>("templates/films/intro")->Create().Get<Film>();
//     intro.Ended.Add(*this, &FirstAccessSequenceUI::OnVideoEnded);
//     intro.Play();
class Film final : public Component {
public:
    Callbacks<const FilmShot&> ShotBegan;
    Callbacks<> Ended;

    void Play();
    void Stop();  // the last picture stays, and nobody is told of an end
    bool IsPlaying() const { return _isPlaying; }
    void SetSpeed(float speed);  // 2 is fast forward

private:
    void OnCreated() override;
    void OnUpdate() override;
    void OnDisabled() override { Stop(); }
    void Begin(size_t shot);
    void KeepPace() const;

    std::vector<Ref<FilmShot>> _shots;
    size_t _current = 0;
    float _passed = 0;  // seconds of the shot, at the usual speed
    float _speed = 1;
    bool _isPlaying = false;
};

}  // namespace Orvanta
