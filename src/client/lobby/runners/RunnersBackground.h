#pragma once

#include "screens/Screen.h"

namespace Orvanta {

// The colour in which the runners' screen lies: each runner has one.
class RunnersBackground final : public View {
public:
    void SelectBackground(int key);  // the runner's id
    void SetVisibility(bool state) const { Self().SetActive(state); }

private:
    Widget BackgroundOf(int key) const;

    int _selectedKey = 0;

    std::vector<Widget> _backgrounds;
    BIND(_backgrounds)
};

}  // namespace Orvanta
