#pragma once

#include "screens/Screen.h"

namespace Orvanta {

// The background of the runners screen, with one colour for each runner.
class RunnersBackground final : public View {
public:
    void SelectBackground(int heroId);
    void SetVisibility(bool state) const { Self().SetActive(state); }

private:
    Widget BackgroundOf(int heroId) const;

    int _selectedKey = 0;  // the id of the runner whose background is shown

    std::vector<Widget> _backgrounds;
    BIND(_backgrounds)
};

}  // namespace Orvanta
