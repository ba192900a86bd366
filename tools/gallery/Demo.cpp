/*
 * Builds a scene in code: a level, four runners with a name label each, and a camera that follows
 * the second runner. Each puppet joins a list as it is created, and the outline, the camera and
 * finally the scoreboard take their runners from that list.
 */
#include "Demo.h"

#include "Puppet.h"
#include "Strip.h"
#include "animation/Animator.h"
#include "assets/Assets.h"
#include "show/Visual.h"
#include "show/WorldText.h"
#include "sound/AudioListener.h"
#include "view/VirtualCamera.h"
#include "views/Scoreboard.h"

namespace Orvanta {

void StartDemo() {
    const Strip& strip = GameObject::Create("Strip").Add<Strip>();

    const struct {
        const char* name;
        Color tint;
    } heroes[] = {{"Dozavi", {1, 0.32f, 0.22f}}, {"Zivor", {1, 0.76f, 0.13f}}, {"Zuziru", {0.55f, 0.3f, 1}},
        {"Reru", {0.12f, 0.56f, 1}}};
    std::vector<const Puppet*> puppets;
    for (const auto& [name, tint] : heroes) {
        GameObject& runner = GameObject::Create(name);
        runner.Add<Animator>().SetDefinition(Assets().Load<AnimatorDefinition>("animators/runner"));
        runner.Add<Visual>().SetAsset(name);
        Puppet& puppet = runner.Add<Puppet>();
        puppet.Tint = tint;
        // The list doesn't contain this runner yet, so its size is the runner's index: the first
        // gets 10 and 7.5, the fourth 5.2 and 7.14.
        puppet.Set(strip, 10 - 1.6f * float(puppets.size()), 7.5f - 0.12f * float(puppets.size()));
        puppets.push_back(&puppet);

        GameObject& label = GameObject::Create("Name", &runner);
        label.SetLocalPosition({0, 2.75f});
        WorldText& text = label.Add<WorldText>();
        text.Text = name;
        text.Size = 0.34f;
    }

    // Index 1 is Zivor. The camera below uses the same index, so change both together.
    Visual& own = *puppets[1]->Object().Get<Visual>();
    own.Set("_IsMyCharacter", 1);
    own.Set("_UseMyCharacterOutlineColor", 1);

    GameObject& eye = GameObject::Create("Camera");
    eye.Add<AudioListener>();
    eye.SetRotation(Quaternion::FromEuler({5, 0, 0}));
    VirtualCamera& camera = eye.Add<VirtualCamera>();
    camera.Follow = &puppets[1]->Object();
    camera.Distance = 15;
    camera.ScreenY = 0.66f;
    camera.Damping = {0.4f, 0.8f, 0.5f};

    // Gives the list away, so this has to stay behind the last use of puppets.
    View::Create<Scoreboard>().Show(std::move(puppets));
}

}  // namespace Orvanta
