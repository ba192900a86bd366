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
    bool Leaves = false;  // from here on he isn't seen any more
    TEMPLATE_FIELDS(At, Place, Does, Rise, Hook, Ease, Sound, Leaves)
};

// Moves its object by a script, whenever that comes on. It looks to where it goes; a runner also runs, jumps and swings as he does
// in a race. Who comes later isn't seen before his first step.
class FilmActor final : public Component {
    void OnEnabled() override;
    void OnUpdate() override;

    void Begin(const FilmStep& step);
    void Appear(bool isThere) const;
    Vector3 PlaceAt(float share) const;
    void Turn(float way) const;
    void Run(bool isMoving, float above) const;
    void HangOn(const GameObject* hook) const;

    std::vector<FilmStep> _steps;
    TEMPLATE_FIELDS(_steps)

    float _age = 0;
    size_t _next = 0;  // the step that he isn't at yet
};

}  // namespace Orvanta
