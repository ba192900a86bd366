#pragma once

#include "presentation/UIManager.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

// Opens a view, which gets its data from this command. The command is completed when the view has finished:
//
//     class HighlightUICommand final : public UIControlCommand<HighlightMaskUI, IHighlightUIData> {
//         const IHighlightUIData& Parameter() const override { return _highlightUIData; }
//         ...
//     };
template <class...>
class UIControlCommand;

// The functions that a view calls on its command. The view only knows this base class, which doesn't depend
// on the type of the view.
template <class Param>
class UIControlCommand<Param> : public TutorialCommand {
public:
    virtual const Param& Parameter() const = 0;
    virtual void OnUIFinished() = 0;
};

template <class UI, class Param>
class UIControlCommand<UI, Param> : public UIControlCommand<Param> {
public:
    void Execute() override {
        TutorialCommand::Execute();
        UI* view = UIManager::Instance().OpenUI<UI>();
        if (!view) return this->SetIsCompleted(true);
        view->Initialize(*this);
        view->ExecuteUI();
    }
    void OnUIFinished() override {
        if (!_remainUIAfterFinished) Close();
        this->SetIsCompleted(true);
    }
    void Init() override {
        Close();
        TutorialCommand::Init();
    }

private:
    // Closes the view, unless it already belongs to another command.
    void Close() {
        if (!UIManager::Exists()) return;
        UI* view = UIManager::Instance().GetUI<UI>();
        if (view && view->Release(*this)) UIManager::Instance().CloseUI<UI>();
    }

    // Keeps the view open until the tutorial ends or another command uses it.
    bool _remainUIAfterFinished = false;
    TEMPLATE_FIELDS(_remainUIAfterFinished)
};

}  // namespace Orvanta
