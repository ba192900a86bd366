#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "core/Clock.h"
#include "core/GameInstance.h"
#include "loop/Frame.h"
#include "objects/GameObject.h"

namespace Orvanta {

// Records the lifecycle steps of all witnesses, such as "door enabled". `When` has functions that are called
// during a step.
struct Diary {
    std::vector<std::string> Entries;
    std::map<std::string, std::function<void()>> When;

    std::vector<std::string> Take() { return std::exchange(Entries, {}); }
    void Write(const std::string& entry) {
        Entries.push_back(entry);
        if (const auto act = When.find(entry); act != When.end()) act->second();
    }
};

class Witness : public Component {
public:
    static inline PerGame<Diary> Notes;

    void OnCreated() override { Write("created"); }
    void OnEnabled() override { Write("enabled"); }
    void OnStarted() override { Write("started"); }
    void OnDisabled() override { Write("disabled"); }
    void OnDestroyed() override { Write("destroyed"); }

private:
    void Write(const char* step) { Notes->Write(Object().Name() + " " + step); }
};

// A game instance without a window. The test runs its frames one by one.
struct World {
    GameInstance instance;
    GameInstance::Scope scope{instance};

    World() { Time().Drive({}); }
    void Frame() { RunFrame(1.0 / 60); }
};

}  // namespace Orvanta
