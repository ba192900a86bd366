#pragma once

#include "screens/Screen.h"

namespace Orvanta {

// The background of the runners screen, with one colour for each runner.
class RunnersBackground final : public View {
public:
    void SelectBackground(int key);  // takes a runner's id
    void SetVisibility(bool state) const { Self().SetActive(state); }

private:
    Widget BackgroundOf(int key) const;

    int _selectedKey = 0;

    std::vector<Widget> _backgrounds;
    BIND(_backgrounds)
};

}  // namespace Orvanta
