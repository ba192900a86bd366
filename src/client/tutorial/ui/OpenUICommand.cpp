/*
 * A tutorial step that opens the view whose class name its data gives, and passes nothing to it.
 */
#include "presentation/UIManager.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

class OpenUICommand final : public TutorialAction {
    void Do() override { UIManager::Instance().OpenUI(_targetUIClass); }

    std::string _targetUIClass;
    TEMPLATE_FIELDS(_targetUIClass)
};
REGISTER_COMPONENT(OpenUICommand)

}  // namespace Orvanta
