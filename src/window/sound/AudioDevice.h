#pragma once

#include <cstdint>
#include <functional>
#include <future>
#include <memory>
#include <span>

namespace Orvanta {

// The player's loudspeakers or headphones. If there are none, or if they are lost, tries every few seconds to
// open the system's current ones. This happens on another thread, because an attempt can take a minute
// while the sound server doesn't respond. There can only be one AudioDevice per process.
class AudioDevice {
public:
    // Fills the span with the next samples, which are stereo and have the rate AudioClip::DefaultRate.
    using RenderFunction = std::function<void(std::span<int16_t> samples)>;

    explicit AudioDevice(RenderFunction render);  // other threads call `render` until the destructor returns
    ~AudioDevice();

    bool IsOpen() const;
    bool IsMissing() const;  // false during the first attempt to open a device

private:
    struct Shared;

    std::shared_ptr<Shared> _shared;
    std::future<void> _threadEnd;
};

}  // namespace Orvanta
