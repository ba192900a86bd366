#pragma once

#include "data/heroes/HeroLevelData.h"
#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

// Describes what a level of a runner brings. Levels that improve the skill have a star.
class RunnerUpgradeDescriptionUI final : public View {
public:
    struct Record {
        const HeroLevelData* Level;
        int ReachedLevel;  // 0 if the player doesn't own the runner
    };
    void ApplyData(const Record& record) { SetDescription(*record.Level, record.ReachedLevel); }
    void SetDescription(const HeroLevelData& row, int reachedLevel) const;

private:
    Widget _layerSkillStar, _layerLocked;
    Text _txtRunnerLevel, _txtDescription;
    BIND(_layerSkillStar, _layerLocked, _txtRunnerLevel, _txtDescription)
};

class RunnerLevelsUI final : public OVScrollListUI<RunnerUpgradeDescriptionUI> {};

}  // namespace Orvanta
