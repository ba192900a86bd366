#include "sound/AudioDevice.h"

#include <SDL2/SDL.h>
#include <pulse/context.h>
#include <pulse/introspect.h>
#include <pulse/mainloop.h>

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <cstdlib>
#include <mutex>
#include <string_view>
#include <thread>

#include "core/AtScopeExit.h"
#include "sound/AudioClip.h"

namespace Orvanta {

// How many milliseconds of sound the sound server buffers. With SDL's own choice, about 20, sounds stutter
// while the processor is busy.
[[maybe_unused]] static const int latencyResult = setenv("PULSE_LATENCY_MSEC", "80", /*overwrite=*/0);

// What an AudioDevice shares with its thread, which can outlive it.
struct AudioDevice::Shared {
    enum class State { Opening, Open, Missing };
    std::atomic<State> CurrentState = State::Opening;

    std::mutex Mutex;
    RenderFunction Render;  // null when the AudioDevice is destroyed
    std::condition_variable Destroyed;

    // Returns false at once when the AudioDevice is destroyed, otherwise true after the given time.
    bool Wait(std::chrono::milliseconds time) {
        std::unique_lock lock(Mutex);
        return !Destroyed.wait_for(lock, time, [this] { return !Render; });
    }
    static void RenderForSdl(void* shared, Uint8* bytes, int byteCount);
    void PlayUntilLost();
    void KeepPlaying();
};

// Called by a thread of SDL when the device needs more samples.
void AudioDevice::Shared::RenderForSdl(void* shared, Uint8* bytes, int byteCount) {
    const std::span samples(reinterpret_cast<int16_t*>(bytes), size_t(byteCount) / sizeof(int16_t));
    const std::lock_guard lock(static_cast<Shared*>(shared)->Mutex);
    if (const RenderFunction& render = static_cast<Shared*>(shared)->Render)
        render(samples);
    else
        std::ranges::fill(samples, int16_t(0));
}

// Returns true if SDL_AudioInit can choose PulseAudio. The environment variable can force another driver.
static bool CanUsePulseAudio() {
    const char* value = std::getenv("SDL_AUDIODRIVER");
    const std::string_view driver = value ? value : "";
    return driver.empty() || driver.find("pulse") != driver.npos;
}

// Returns true if there is a PulseAudio server without devices. SDL_AudioInit would then crash, because it
// expects that there are default devices.
static bool IsPulseAudioWithoutDevices() {
    const std::unique_ptr<pa_mainloop, void (*)(pa_mainloop*)> loop(pa_mainloop_new(), pa_mainloop_free);
    const std::unique_ptr<pa_context, void (*)(pa_context*)> context(
        pa_context_new(pa_mainloop_get_api(loop.get()), "Orvanta"), pa_context_unref);
    const auto runLoopWhile = [&loop](const auto& isWaiting) {
        while (isWaiting())
            if (pa_mainloop_iterate(loop.get(), /*block=*/1, nullptr) < 0) return;
    };
    const auto state = [&context] { return pa_context_get_state(context.get()); };
    pa_context_connect(context.get(), nullptr, PA_CONTEXT_NOFLAGS, nullptr);
    runLoopWhile([&state] { return PA_CONTEXT_IS_GOOD(state()) && state() != PA_CONTEXT_READY; });
    if (state() != PA_CONTEXT_READY) return false;

    bool hasDevices = true;
    const auto readResponse = [](pa_context*, const pa_server_info* server, void* result) {
        *static_cast<bool*>(result) = server && server->default_sink_name && server->default_source_name;
    };
    pa_operation* request = pa_context_get_server_info(context.get(), readResponse, &hasDevices);
    runLoopWhile([&request] { return pa_operation_get_state(request) == PA_OPERATION_RUNNING; });
    pa_operation_unref(request);
    pa_context_disconnect(context.get());
    return !hasDevices;
}

// Plays on the system's current device. Returns when the device is lost or the AudioDevice is destroyed, or
// at once if there is no device.
void AudioDevice::Shared::PlayUntilLost() {
    if (CanUsePulseAudio() && IsPulseAudioWithoutDevices()) return;
    // SDL_AudioInit chooses the sound server or driver. So this is repeated for each attempt: a server may
    // have started since the last one.
    const AtScopeExit quit([] { SDL_AudioQuit(); });  // also closes the device
    if (SDL_AudioInit(nullptr) != 0) return;
    constexpr int playback = 0;  // rather than recording
    // Without this check, ALSA would print many errors in each attempt.
    if (SDL_GetNumAudioDevices(playback) == 0) return;

    SDL_AudioSpec format{};
    format.freq = AudioClip::DefaultRate;
    format.format = AUDIO_S16SYS;
    format.channels = 2;
    format.samples = 1024;  // for each call of RenderForSdl; they last 21 ms
    format.callback = RenderForSdl;
    format.userdata = this;
    const SDL_AudioDeviceID device = SDL_OpenAudioDevice(nullptr, playback, &format, nullptr, 0);
    if (device == 0) return;
    SDL_PauseAudioDevice(device, /*pause_on=*/0);
    CurrentState = State::Open;
    while (SDL_GetAudioDeviceStatus(device) != SDL_AUDIO_STOPPED)
        if (!Wait(std::chrono::milliseconds(100))) return;
}

void AudioDevice::Shared::KeepPlaying() {
    do {
        PlayUntilLost();
        CurrentState = State::Missing;
        // Also wait after a loss. If the sound server is restarting, the game would otherwise open the sound
        // card without the server, which then couldn't use it.
    } while (Wait(std::chrono::seconds(2)));
}

AudioDevice::AudioDevice(RenderFunction render) : _shared(new Shared) {
    _shared->Render = std::move(render);
    std::packaged_task<void()> keepPlaying([shared = _shared] { shared->KeepPlaying(); });
    _threadEnd = keepPlaying.get_future();
    std::thread(std::move(keepPlaying)).detach();
}

AudioDevice::~AudioDevice() {
    {
        const std::lock_guard lock(_shared->Mutex);
        _shared->Render = nullptr;
    }
    _shared->Destroyed.notify_one();
    // Closing the device takes less than 0.1 seconds. If the sound server doesn't respond, don't wait for it:
    // the player wants to quit, and the thread ends with the process.
    _threadEnd.wait_for(std::chrono::seconds(1));
}

bool AudioDevice::IsOpen() const {
    return _shared->CurrentState == Shared::State::Open;
}

bool AudioDevice::IsMissing() const {
    return _shared->CurrentState == Shared::State::Missing;
}

}  // namespace Orvanta
