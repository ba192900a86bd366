#include "network/NetworkRunner.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

namespace {

// Everything stands still when nothing comes from the host any more. This says why.
class SilentLineUI final : public IBaseUI {
    bool IsAlwaysThere() const override { return true; }
    void OnUpdate() override {
        constexpr double longestPause = 2;  // seconds
        const NetworkRunner* session = NetworkRunner::Current();
        _notice.SetActive(session && session->SecondsSilent() > longestPause);
    }

    Widget _notice;
    BIND(_notice)
};
REGISTER_COMPONENT(SilentLineUI)

}  // namespace

}  // namespace Orvanta
