/*
 * Carries questions to the system's plug-ins and their answers back as text. AskPlugin hands a
 * call to the plug-ins of the current Outside, or to a DesktopPlugins of its own if there is none.
 * DesktopPlugins answers device questions from a table of functions and passes what it doesn't
 * know to the plug-ins it wraps. PrintedPlugins wraps others in the same way, but logs both calls
 * and messages as they pass.
 */
#include "core/device/Plugins.h"

#include <alsa/asoundlib.h>
#include <fmt/core.h>

#include <chrono>
#include <future>
#include <thread>

#include "base/Log.h"
#include "base/Text.h"
#include "core/Config.h"
#include "engine/device/Machine.h"
#include "engine/device/OnlineStatus.h"

namespace core {
namespace {

// Has the signature that ALSA wants of an error handler, and replaces the default one, which
// prints to stderr.
void IgnoreError(const char*, int, const char*, int, const char*, ...) {}

// The volume that the sound card has for the whole system, from 0 to 1; 0 without a card.
class SystemMixer {
public:
    SystemMixer() {
        snd_lib_error_set_handler(IgnoreError);  // a missing card is no error
        snd_mixer_selem_id_t* master = nullptr;
        // This memory is on the stack and ends with the constructor, so only the element found by
        // it is kept.
        snd_mixer_selem_id_alloca(&master);
        snd_mixer_selem_id_set_name(master, "Master");
        // The first step that fails ends the chain and leaves the element null, for which Volume
        // gives 0. The mixer may be open by then, so the destructor looks at it alone.
        if (snd_mixer_open(&_mixer, 0) == 0 && snd_mixer_attach(_mixer, "default") == 0 &&
            snd_mixer_selem_register(_mixer, nullptr, nullptr) == 0 && snd_mixer_load(_mixer) == 0)
            _master = snd_mixer_find_selem(_mixer, master);
    }
    ~SystemMixer() {
        if (_mixer) snd_mixer_close(_mixer);
    }
    double Volume() {
        if (!_master) return 0;
        // Takes in changes made since the last call; without it the volume would stay as first
        // loaded.
        snd_mixer_handle_events(_mixer);
        long low = 0, high = 0, now = 0;
        snd_mixer_selem_get_playback_volume_range(_master, &low, &high);
        snd_mixer_selem_get_playback_volume(_master, SND_MIXER_SCHN_FRONT_LEFT, &now);
        // In a range from 0 to 200 a value of 50 gives 0.25. An empty range gives 0 instead of a
        // division by zero.
        return high > low ? static_cast<double>(now - low) / static_cast<double>(high - low) : 0;
    }

private:
    snd_mixer_t* _mixer = nullptr;
    snd_mixer_elem_t* _master = nullptr;
};

// A sound server that hangs keeps whoever opens its mixer for half a minute: that is a thread of its own.
std::shared_future<std::shared_ptr<SystemMixer>> OpenMixer() {
    std::packaged_task<std::shared_ptr<SystemMixer>()> open([] { return std::make_shared<SystemMixer>(); });
    // Taken before the task moves into its thread. Unlike a future of std::async, this one doesn't
    // wait for the work when it is destroyed.
    std::shared_future mixer = open.get_future().share();
    std::thread(std::move(open)).detach();
    // Gives a mixer that opens quickly the time to be ready for the first question; after half a
    // second the caller goes on without it.
    mixer.wait_for(std::chrono::milliseconds(500));
    return mixer;
}

std::string SystemVolume() {
    // Opened once, at the first question, which alone may wait. Later ones only look whether it is
    // ready, and get 0 until it is.
    static const auto mixer = OpenMixer();
    const bool isOpen = mixer.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
    return fmt::format("{}", isOpen ? mixer.get()->Volume() : 0);
}

// What a phone's plug-in tells of its device, as this computer answers it.
struct Fact {
    std::string_view method;
    std::string (*tell)();
};
// Lambdas without captures turn into plain function pointers. The shift by 20 divides by
// 1,048,576, so 524,288,000 becomes "500".
constexpr Fact Facts[] = {
    {"APIVersion", [] { return std::string("0"); }},  // this is no phone
    {"GetVersionCode", [] { return std::to_string(CiConfig::VersionCode); }},
    {"GetBundleVersion", [] { return std::string(CiConfig::Version); }},
    {"GetSystemLanguage", engine::machine::Language},
    {"GetSystemVolume", SystemVolume},
    {"NetworkType", [] { return std::string("0"); }},
    {"UsedRamMemory", [] { return std::to_string(engine::machine::UsedMemory() >> 20); }},
    {"UpdateNetworkInfo", [] { return std::string(); }},
};

}  // namespace

std::string DesktopPlugins::Call(const std::string& className, const std::string& method,
                                 const std::vector<std::string>& texts) {
    // Any method but "Register" ends the listening.
    if (className == DeviceInfoReceiver) return ListenToNetwork(method == "Register"), "";
    const auto fact = std::ranges::find(Facts, method, &Fact::method);
    if (className == DeviceInfoDelegate && fact != std::end(Facts)) return fact->tell();
    return _others ? _others->Call(className, method, texts) : "";
}

void DesktopPlugins::ListenToNetwork(bool listen) {
    engine::OnlineStatus* network = engine::OnlineStatus::Instance();
    // The texts must match those that OnPluginMessage in Hardware compares. The lambda holds this,
    // and the subscription is a member, so it ends with the object.
    _network = listen && network ? network->OnChanged.Add([this](bool isOnline) {
        OnMessage("DeviceInfoListiner", "OnChanged_Connectivity", isOnline ? "true" : "false");
    })
                                 : nullptr;
}

// The others must not be null. Their messages are sent on as this object's own, since listeners
// subscribe to the wrapper.
PrintedPlugins::PrintedPlugins(std::shared_ptr<engine::Plugins> others) : _others(std::move(others)) {
    _messages = _others->OnMessage.Add([this](auto& object, auto& method, auto& text) {
        logs::Info("plug-in: {}.{}({})", object, method, text);
        OnMessage(object, method, text);
    });
}

std::string PrintedPlugins::Call(const std::string& className, const std::string& method,
                                 const std::vector<std::string>& texts) {
    // Called before the log line is written, as that shows the answer too; messages sent during
    // the call are therefore logged above it.
    std::string answer = _others->Call(className, method, texts);
    logs::Info("plug-in: {}.{}({}) -> \"{}\"", className, method, text::Join({texts.begin(), texts.end()}, ", "),
               answer);
    return answer;
}

std::string AskPlugin(const char* className, const char* method, const std::vector<std::string>& texts) {
    static DesktopPlugins withoutOutside;  // for tools that have no Outside
    engine::Outside* outside = engine::Outside::Instance();
    engine::Plugins& plugins = outside ? *outside->plugins : withoutOutside;
    return plugins.Call(className, method, texts);
}

}  // namespace core
