#pragma once

#include "screens/Screen.h"

namespace Orvanta {

// What one can do with the path of a moving platform while it is drawn.
class PathUI final : public View {
public:
    void Refresh();

private:
    void OnCreated() override;

    Button _btnDeleteNode, _btnClearPath, _btnExitPathMode;
    BIND(_btnDeleteNode, _btnClearPath, _btnExitPathMode)
};

}  // namespace Orvanta
