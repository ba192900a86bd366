#include "network/NetworkRunner.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

namespace {

// Shows a message while nothing is received from the host, because the race then stands still.
class SilentLineUI final : public IBaseUI {
    bool IsAlwaysThere() const override { return true; }
    void OnUpdate() override {
        constexpr double maxSilence = 2;  // seconds without a packet
        const NetworkRunner* session = NetworkRunner::Current();
        _notice.SetActive(session && session->SecondsSilent() > maxSilence);
    }

    Widget _notice;
    BIND(_notice)
};
REGISTER_COMPONENT(SilentLineUI)

}  // namespace

}  // namespace Orvanta
