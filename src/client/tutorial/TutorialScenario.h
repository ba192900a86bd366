#pragma once

#include <vector>

#include "data/progression/TutorialStep.h"
#include "objects/Component.h"
#include "tasks/Task.h"
#include "tutorial/TutorialCommand.h"
#include "tutorial/conditions/TutorialCondition.h"

namespace Orvanta {

// A tutorial from a file in `content/tutorials`. The root object has this component and the conditions. Each
// child has a set of commands. The sets, and the commands in each set, are executed one after the other.
class TutorialScenario final : public Component {
public:
    TutorialStep TargetStep() const { return _targetStep; }
    std::vector<TutorialCondition*> Conditions() const;
    bool IsPlayableCondition() const;  // all conditions are met
    bool IsPlaying() const { return _isPlaying; }
    bool IsInFirstSet() const { return _currentCommandSetIndex == 0; }

    void Init();
    void ResetConditions() const;
    void Preload() const;
    // Starts the tutorial when the backend has stored that the player has seen it. If that fails, the
    // tutorial is cancelled, unless `forceExecute` is true. After an interruption, it starts from the
    // beginning, unless _goesOnWhereLeft is set.
    Task<> Execute(bool forceExecute);
    Task<> RequestTutorialComplete() const;
    void Cancel();
    // Returns to an earlier command of the current set, and repeats the commands that follow it.
    void ContinueAfter(const TutorialCommand& earlier);

private:
    void ExecuteNext();
    void OnExecute();

    const std::vector<GameObject*>& CommandSets() const;
    std::vector<TutorialCommand*> CommandsOfCurrentSet() const;
    std::vector<TutorialCommand*> AllCommands() const;
    void ReportCompletedSet() const;

    TutorialStep _targetStep = TutorialStep::None;
    bool _isPlaying = false;
    size_t _currentCommandSetIndex = 0, _currentCommandIndex = 0;
    size_t _resumeAtSet = 0;  // the set to continue with after the first one; 0 skips none

    // After an interruption, skips the sets that the player has completed. Only the first set is repeated,
    // because it leads to the place where the others happen.
    bool _goesOnWhereLeft = false;
    TEMPLATE_FIELDS(_targetStep, _goesOnWhereLeft)
};

}  // namespace Orvanta
