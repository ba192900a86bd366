/*
 * Supplies the race dialog with its texts and settings. They are stored in the command itself, in
 * a nested object that implements the interface the dialog reads.
 */
#include "tutorial/race/screens/InGameDialogUI.h"

namespace Orvanta {

class InGameDialogCommand final : public UIControlCommand<InGameDialogUI, IDialogData> {
    struct DialogData final : IDialogData {
        std::vector<TextKey> dialogKeys;
        BlockRaycastType blockRaycast{};
        bool finishImmediatelyOnLastLog = false;

        const std::vector<TextKey>& DialogKeys() const override { return dialogKeys; }
        BlockRaycastType BlockRaycast() const override { return blockRaycast; }
        bool FinishImmediatelyOnLastLog() const override { return finishImmediatelyOnLastLog; }
        TEMPLATE_FIELDS(dialogKeys, blockRaycast, finishImmediatelyOnLastLog)
    };

    // Returns a reference to the member, so the command has to outlive the dialog's use of it.
    const IDialogData& Parameter() const override { return _dialogData; }

    DialogData _dialogData;
    TEMPLATE_FIELDS(_dialogData)
};
REGISTER_COMPONENT(InGameDialogCommand)

}  // namespace Orvanta
