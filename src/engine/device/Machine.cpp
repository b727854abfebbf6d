#include "engine/device/Machine.h"

#include <SDL.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <fstream>

namespace engine::machine {

static std::string FirstLine(const char* file) {
    std::string line;
    std::getline(std::ifstream(file), line);
    return line;
}

std::string Model() { return FirstLine("/sys/devices/virtual/dmi/id/product_name"); }

std::string OperatingSystem() {
    utsname name{};
    uname(&name);
    return std::string(name.sysname) + " " + name.release;
}

std::string Language() {
    std::unique_ptr<SDL_Locale, void (*)(void*)> locales(SDL_GetPreferredLocales(), SDL_free);
    return locales && locales->language ? locales->language : "en";
}

std::string Processor() {
    std::ifstream file("/proc/cpuinfo");
    for (std::string line; std::getline(file, line);)
        if (line.starts_with("model name")) return line.substr(line.find(':') + 2);
    return "unknown";
}

int ProcessorCount() { return SDL_GetCPUCount(); }
int MemoryMegabytes() { return SDL_GetSystemRAM(); }

uint64_t UsedMemory() {
    uint64_t pages = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> pages >> resident;
    return resident * static_cast<uint64_t>(sysconf(_SC_PAGESIZE));
}

}  // namespace engine::machine
