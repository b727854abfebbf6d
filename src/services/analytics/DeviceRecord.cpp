/*
 * Fills the device fields of a record. What can't change during a run is read once into a static
 * Machine and copied from there; screen, network, volume and memory are asked anew at each call.
 */
#include "services/analytics/DeviceRecord.h"

#include "core/device/Hardware.h"
#include "core/device/OperatingSystem.h"
#include "engine/Screen.h"
#include "engine/device/Machine.h"
#include "engine/device/OnlineStatus.h"
#include "services/analytics/GameEventData.h"

namespace services {
namespace {

namespace machine = engine::machine;

// What stays the same as long as the program runs: reading it costs more than all the rest of a record.
struct Machine {
    // Members are initialized in the order of their declaration, so `system` must stay first and
    // osName before osType. The latter is osName up to its first space: "Windows 10" gives
    // "Windows", and a name without a space is taken whole.
    const core::IOperatingSystemInfo& system = core::OperatingSystem::Info();
    std::string platform = system.ExternalPlatformName(), language = core::OperatingSystem::LanguageName("Unknown"),
                name = machine::Name(), model = system.DeviceModel(), osName = system.Version(),
                osType = osName.substr(0, osName.find(' ')), engineVersion = system.EngineVersion(),
                gameVersion = system.GameVersion();
    std::string gpu = machine::GraphicsCard(), gpuApi = machine::GraphicsApi(), cpu = machine::Processor();
    int cpuCount = machine::ProcessorCount(), textureSize = machine::MaxTextureSize(),
        shaderLevel = machine::GraphicsVersion();
};

// When online, an UNKNOWN network type is reported as "local" and every other one as "cellular".
const char* Connection(bool isOnline) {
    if (!isOnline) return "no";
    return core::Hardware::Info().NetworkType() == core::ENetworkType::UNKNOWN ? "local" : "cellular";
}

}  // namespace

void DescribeDevice(GameEventData& record) {
    // Built at the first call, so the system and graphics queries must be ready to answer by then.
    static const Machine own;
    record.platform = own.platform;
    record.lang = own.language;
    record.device_name = own.name;
    record.device_type = "Desktop";
    record.device_model = own.model;
    record.os_type = own.osType;
    record.os_name = own.osName;
    record.orvex_version = own.engineVersion;
    record.client_version = own.gameVersion;
    record.gpu_name = own.gpu;
    record.gpu_api = own.gpuApi;
    record.cpu_type = own.cpu;
    record.cpu_count = own.cpuCount;
    record.max_texture_size = own.textureSize;
    record.shader_level = own.shaderLevel;

    const engine::Vec2 screen = engine::Screen::Instance().Size();
    // Without an OnlineStatus the device counts as offline.
    const engine::OnlineStatus* network = engine::OnlineStatus::Instance();
    const bool isOnline = network && network->IsOnline();
    record.resolution = core::OperatingSystem::Info().Resolution();
    // A square screen counts as landscape.
    record.orient = screen.x < screen.y ? "portrait" : "landscape";
    record.connection = Connection(isOnline);
    record.online_status = isOnline ? "online" : "offline";
    record.volume = core::OperatingSystem::Info().SystemVolume();
    // The value is capped before the cast, which would otherwise wrap: 5000000000 becomes
    // 4294967295 and not 705032704.
    record.used_memory = static_cast<uint32_t>(std::min<uint64_t>(machine::UsedMemory(), UINT32_MAX));
}

}  // namespace services
