#pragma once

#include <string>
#include <vector>

#include "core/Ref.h"
#include "events/Callbacks.h"
#include "objects/Component.h"

namespace Orvanta {

// A shot of a film, which is a part that has no cuts. Its camera, scenery and actors are children of its
// object.
class FilmShot final : public Component {
public:
    float Seconds = 0;    // duration
    std::string Caption;  // the key of the text that is shown over the shot
    float Pace = 1;       // speed of the shot; below 1 for slow motion

private:
    TEMPLATE_FIELDS(Seconds, Caption, Pace)
};

// A film that is rendered while it plays. Its shots are children of its object, of which only the current one
// is active.
//
//     Film& intro = *Assets().Load<Template>("templates/films/intro")->Create().Get<Film>();
//     intro.Ended.Add(*this, &FirstAccessSequenceUI::OnVideoEnded);
//     intro.Play();
class Film final : public Component {
public:
    Callbacks<const FilmShot&> ShotBegan;
    Callbacks<> Ended;

    void Play();
    void Stop();  // keeps showing the last shot, and doesn't call Ended
    bool IsPlaying() const { return _isPlaying; }
    void SetSpeed(float speed);  // 2 is fast forward

private:
    void OnCreated() override;
    void OnUpdate() override;
    void OnDisabled() override { Stop(); }
    void BeginShot(size_t index);
    void UpdateTimeScale() const;

    std::vector<Ref<FilmShot>> _shots;
    size_t _currentShot = 0;  // index
    float _shownTime = 0;     // how much of the current shot has been shown, in seconds
    float _speed = 1;
    bool _isPlaying = false;
};

}  // namespace Orvanta
