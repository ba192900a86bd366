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
    // First lets the backend store that the player has seen the tutorial. Then starts the tutorial. If the
    // backend fails, cancels the tutorial unless `forceExecute` is true.
    Task<> Execute(bool forceExecute);
    Task<> RequestTutorialComplete() const;
    void Cancel();
    // Continues with the command that follows `command`, which must belong to the current set.
    void ContinueAfter(const TutorialCommand& command);

private:
    Task<bool> StoreAsSeenAtBackend() const;
    void ExecuteNext();
    void OnExecute();
    void Finish();

    const std::vector<GameObject*>& CommandSets() const;
    std::vector<TutorialCommand*> CommandsOfCurrentSet() const;
    std::vector<TutorialCommand*> AllCommands() const;
    void ReportCompletedSet() const;

    TutorialStep _targetStep = TutorialStep::None;
    bool _isPlaying = false;
    size_t _currentCommandSetIndex = 0, _currentCommandIndex = 0;
    size_t _resumeAtCommandSet = 0;  // follows the first command set; 0 skips none

    // If true, an interrupted tutorial doesn't start from the beginning, but skips the sets that the player
    // has completed. Only the first set is repeated, because it opens the race in which the others take
    // place.
    bool _goesOnWhereLeft = false;
    TEMPLATE_FIELDS(_targetStep, _goesOnWhereLeft)
};

}  // namespace Orvanta
