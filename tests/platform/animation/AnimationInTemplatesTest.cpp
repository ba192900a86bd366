/*
 * Checks that animators and curves can be written in template files. Create puts the given
 * components into a new template, loads it by name through Assets and makes an object of it, whose
 * components the tests then examine.
 */
#include <gtest/gtest.h>

#include "animation/AnimationCurve.h"
#include "animation/Animator.h"
#include "assets/Assets.h"
#include "core/Clock.h"
#include "core/Files.h"
#include "core/GameInstance.h"
#include "core/Text.h"
#include "loop/Frame.h"
#include "objects/GameObject.h"
#include "objects/templates/Template.h"
#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

class CrumblingBlock final : public Component {
public:
    // Written as "fall" in a template, without the underscore.
    AnimationCurve _fall;
    TEMPLATE_FIELDS(_fall)
};
REGISTER_COMPONENT(CrumblingBlock)

class AnimationInTemplates : public testing::Test {
protected:
    std::string content = FreshFolder();
    GameInstance instance;
    GameInstance::Scope scope{instance};

    AnimationInTemplates() {
        Time().Drive({});
        Assets().AddFolder(content);
    }

    // The file must be written before Load, which looks for the name in the folder that the
    // constructor added.
    GameObject& Create(const std::string& name, const std::string& components) {
        ReplaceFile(Format("{0}/{1}.template.json", content, name),
            Format(R"({ "name": "Block", "components": [{0}] })", components));
        return Assets().Load<Template>(name)->Create();
    }
};

TEST_F(AnimationInTemplates, AnimatorsHaveTheirDefinitionInTheTemplateOrInAFile) {
    ReplaceFile(
        content + "/blink.animator.json", R"({ "states": { "On": 0.5, "Off": 1 }, "fromAny": ["Off"] })");
    GameObject& block = Create("blinking", R"(
        { "type": "Animator", "definition": "blink", "speed": 2 },
        { "type": "Animator", "definition": { "states": { "Shake": 3 } } })");
    const std::vector<Animator*> animators = block.GetAll<Animator>();
    animators[0]->SetTrigger("Off");
    // The first frame enters Off at 0. The second adds 0.1 s at speed 2, which makes 0.2 of a clip
    // that lasts 1 s.
    RunFrame(0.1);
    RunFrame(0.1);
    EXPECT_EQ(animators[0]->State().Name, "Off");
    EXPECT_FLOAT_EQ(float(animators[0]->State().NormalizedTime), 0.2f);
    EXPECT_EQ(animators[1]->State().Length, 3);
}

TEST_F(AnimationInTemplates, CurvesAreListsOfPoints) {
    const AnimationCurve fall = Create(
        "crumbling", R"({ "type": "CrumblingBlock", "fall": [[0, 0], [1, 2], [2, 4, 0], [3, 4, 0, 1]] })")
                                    .Get<CrumblingBlock>()
                                    ->_fall;
    EXPECT_FLOAT_EQ(fall.Evaluate(0.25f), 0.5f) << "expected a straight line between points without slopes";
    // The last point arrives with slope 0 and leaves with slope 1. Taken the other way round, they
    // would give 3.875 here.
    EXPECT_FLOAT_EQ(fall.Evaluate(2.5f), 4) << "expected a level line between equal values";
    EXPECT_GT(fall.Evaluate(1.5f), 3) << "the curve must rise early, because it becomes level at its end";
    // Points in a template must be in order of time, although AnimationCurve itself takes its keys
    // in any order.
    EXPECT_THROW(
        Create("odd", R"({ "type": "CrumblingBlock", "fall": [[1, 0], [0, 2]] })"), std::runtime_error);
}

}  // namespace
}  // namespace Orvanta
