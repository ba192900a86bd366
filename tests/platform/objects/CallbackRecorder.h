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

// The lifecycle callbacks of all CallbackRecorders of a game instance, such as "door enabled".
struct CallbackLog {
    std::vector<std::string> Entries;
    std::map<std::string, std::function<void()>> When;  // functions that are called when an entry is written

    std::vector<std::string> Take() { return std::exchange(Entries, {}); }
    void Write(const std::string& entry) {
        Entries.push_back(entry);
        if (const auto reaction = When.find(entry); reaction != When.end()) reaction->second();
    }
};

// Writes each lifecycle callback that it gets to the log.
class CallbackRecorder : public Component {
public:
    static inline PerGameInstance<CallbackLog> Log;

    void OnCreated() override { Write("created"); }
    void OnEnabled() override { Write("enabled"); }
    void OnStarted() override { Write("started"); }
    void OnDisabled() override { Write("disabled"); }
    void OnDestroyed() override { Write("destroyed"); }

private:
    void Write(const char* callback) { Log->Write(Object().Name() + " " + callback); }
};

// A game instance without a window. The test runs its frames one by one.
struct TestWorld {
    GameInstance instance;
    GameInstance::Scope scope{instance};

    TestWorld() { Time().Drive({}); }
    void RunOneFrame() { RunFrame(1.0 / 60); }
};

}  // namespace Orvanta
