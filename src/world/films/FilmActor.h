#pragma once

#include <string>
#include <vector>

#include "animation/Easing.h"
#include "core/Ref.h"
#include "core/Vector.h"
#include "objects/Component.h"

namespace Orvanta {

// Where somebody is at a moment, and what he does on his way to the next step.
struct FilmStep {
    float At = 0;  // seconds since he came on
    Vector3 Place;
    std::string Does;      // a trigger of his animator
    float Rise = 0;        // how high he flies on this way
    Ref<GameObject> Hook;  // what his wire holds on to meanwhile
    Orvanta::Ease Ease = Orvanta::Ease::Linear;
    int Sound = 0;
    TEMPLATE_FIELDS(At, Place, Does, Rise, Hook, Ease, Sound)
};

// Moves its object by a script, whenever that comes on. A runner turns to where he goes, and runs, jumps and swings as he does in
// a race; a camera or a rocket only moves. What comes later isn't seen before its first step.
class FilmActor final : public Component {
    void OnEnabled() override;
    void OnUpdate() override;

    void Begin(size_t step);
    Vector3 PlaceAt(float share) const;
    void Run(Vector3 way, float above) const;
    void HangOn(const GameObject* hook) const;

    std::vector<FilmStep> _steps;
    TEMPLATE_FIELDS(_steps)

    float _age = 0;
    size_t _next = 0;  // the step that he isn't at yet
};

}  // namespace Orvanta
