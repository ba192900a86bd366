#pragma once

#include <vector>

#include "data/progression/TutorialStep.h"
#include "objects/Component.h"
#include "tasks/Task.h"
#include "tutorial/TutorialCommand.h"
#include "tutorial/conditions/TutorialCondition.h"

namespace Orvanta {

// One tutorial, as a file of `content/tutorials` has it: this component and the conditions on its root, and below it the sets
// of commands. They are executed one after the other, each when the one before it is completed.
class TutorialScenario final : public Component {
public:
    TutorialStep TargetStep() const { return _targetStep; }
    std::vector<TutorialCondition*> Conditions() const;
    bool IsPlayableCondition() const;  // all of them are complete
    bool IsPlaying() const { return _isPlaying; }
    bool IsInFirstSet() const { return _currentCommandSetIndex == 0; }

    void Init();
    void ResetConditions() const;
    void Preload() const;
    // It begins when the backend knows that the player has seen it. If that fails it is over, unless it is forced. After an
    // interruption it begins anew, or goes on where it was.
    Task<> Execute(bool forceExecute);
    Task<> RequestTutorialComplete() const;
    void Cancel();
    // Once more from there: an earlier command of the set that is under way.
    void GoOnAfter(const TutorialCommand& earlier);

private:
    void ExecuteNext();
    void OnExecute();

    const std::vector<GameObject*>& CommandSets() const;
    std::vector<TutorialCommand*> AllCommands() const;
    void TellSetIsOver() const;

    TutorialStep _targetStep = TutorialStep::None;
    bool _isPlaying = false;
    size_t _currentCommandSetIndex = 0, _currentCommandIndex = 0;
    size_t _setsDoneBefore = 0;

    bool _goesOnWhereLeft = false;  // after its first set, which leads there
    TEMPLATE_FIELDS(_targetStep, _goesOnWhereLeft)
};

}  // namespace Orvanta
