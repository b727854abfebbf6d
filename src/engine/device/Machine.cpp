#include "engine/device/Machine.h"

#include <GLES3/gl3.h>
#include <SDL.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <fstream>

#include "engine/draw/Window.h"

namespace engine::machine {

static std::string FirstLine(const char* file) {
    std::string line;
    std::getline(std::ifstream(file), line);
    return line;
}

std::string Name() {
    utsname name{};
    uname(&name);
    return name.nodename;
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

static std::string GraphicsText(unsigned name) {
    if (!Window::Instance()) return {};
    auto* text = reinterpret_cast<const char*>(glGetString(name));
    return text ? text : "";
}
static int GraphicsNumber(unsigned name) {
    int number = 0;
    if (Window::Instance()) glGetIntegerv(name, &number);
    return number;
}

std::string GraphicsCard() { return GraphicsText(GL_RENDERER); }
std::string GraphicsApi() { return GraphicsText(GL_VERSION); }
int GraphicsVersion() { return GraphicsNumber(GL_MAJOR_VERSION) * 10 + GraphicsNumber(GL_MINOR_VERSION); }
int MaxTextureSize() { return GraphicsNumber(GL_MAX_TEXTURE_SIZE); }

}  // namespace engine::machine
