/*
 * Takes down the state of the game and the device when an error happens, and later writes it as
 * the nested document for the server. Fill runs once at the error, while ToJson may run much later
 * and repeatedly, as it changes nothing. The versions and the platform in the document come from
 * the facts given to ToJson, and the device is queried anew in each call; the rest is what the
 * report has kept.
 */
#include "core/log/LogForm.h"

#include <algorithm>
#include <limits>

#include "core/Config.h"
#include "core/log/Debug.h"
#include "core/util/TimeUtil.h"
#include "engine/Clock.h"
#include "engine/device/Machine.h"
#include "engine/device/OnlineStatus.h"

namespace core {

namespace {

namespace machine = engine::machine;

struct SystemData {
    std::string model = machine::Model(), os = machine::OperatingSystem();
    int memory = machine::MemoryMegabytes();
    std::string lang = machine::Language(), gpu_name = machine::GraphicsCard(), gpu_api = machine::GraphicsApi();
    std::string cpu_type = machine::Processor();
    int cpu_count = machine::ProcessorCount();
    int max_texture_size = machine::MaxTextureSize(), shader_level = machine::GraphicsVersion();
    FIELDS(model, os, memory, lang, gpu_name, gpu_api, cpu_type, cpu_count, max_texture_size, shader_level)
};

// ToJson fills this by position, so the order of the members has to match the list there. Swapping
// two of the same type, such as session_id and level, would still compile.
struct ErrorDic {
    std::string build_version;
    uint32_t session_id, level, event_level_id;
    std::string current_scene;
    uint32_t quest;
    // `register` is a reserved word in C++, hence the underscore.
    int64_t register_;
    bool isOnline;
    std::string message;
    uint32_t elapsed_time;
    std::string log, stack_trace;
    SystemData capabilities;
    std::string scene;
    uint32_t used_memory;
    int64_t clientStamp;
    FIELDS(build_version, session_id, level, event_level_id, current_scene, quest, register_, isOnline, message,
           elapsed_time, log, stack_trace, capabilities, scene, used_memory, clientStamp)
};

struct TypeDic {
    std::string build_type, build_lib;
    int64_t buildStamp;
    ErrorDic error;
    std::string syslog;
    FIELDS(build_type, build_lib, buildStamp, error, syslog)
};

struct UserDic {
    std::string platform, social_id, uid;
    FIELDS(platform, social_id, uid)
};

struct DataDic {
    TypeDic mobile;
    UserDic user;
    FIELDS(mobile, user)
};

}  // namespace

void LogForm::Fill(const GameFacts& facts) {
    // The cast drops the fraction before the multiplication: 12.7 seconds become 12000.
    elapsedTime = static_cast<uint32_t>(engine::Clock::Instance().RealTime()) * 1000;
    platform = facts.platform;
    uid = facts.uid;
    session_id = facts.session_id;
    level = facts.level;
    register_ = facts.registerStamp * 1000;
    // An error may come before there is an OnlineStatus; it then counts as offline.
    isOnline = engine::OnlineStatus::Instance() && engine::OnlineStatus::Instance()->IsOnline();
    scene = facts.scene.empty() ? "unknown" : facts.scene;
    // Limited while still in 64 bits: 5,000,000,000 becomes 4,294,967,295, where the cast alone
    // would wrap to 705,032,704.
    used_memory =
        static_cast<uint32_t>(std::min<uint64_t>(machine::UsedMemory(), std::numeric_limits<uint32_t>::max()));
    clientStamp = TimeUtil::GetTimestamp();
}

std::string LogForm::ToJson(const GameFacts& facts) const {
    ErrorDic error{facts.gameVersion, session_id, level,        event_level_id, current_scene, quest,
                   register_,         isOnline,   errorMessage, elapsedTime,    debugLog,      stackTrace,
                   SystemData(),      scene,      used_memory,  clientStamp};
    TypeDic mobile{Debug::isDebugBuild ? "debug" : "release", facts.libraryVersion, PreProcessData::BUILD_STAMP,
                   std::move(error), ""};
    // Without the leading `::` the name would find this method instead of the free function.
    return ::ToJson(DataDic{std::move(mobile), {facts.platform, social_id, uid}});
}

}  // namespace core
