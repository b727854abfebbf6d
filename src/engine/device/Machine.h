#pragma once
#include <cstdint>
#include <string>

// What can be known of the machine that the game runs on.
namespace engine::machine {

std::string Name();  // the name that the owner has given this machine
std::string Model();
std::string OperatingSystem();
std::string Language();  // the system's language, such as "en"
std::string Processor();
int ProcessorCount();
int MemoryMegabytes();
uint64_t UsedMemory();  // the memory that this program uses, in bytes

// The graphics card that draws the window, and its version; empty and 0 without a window.
std::string GraphicsCard();
std::string GraphicsApi();
int GraphicsVersion();  // the version of OpenGL ES, 30 for 3.0
int MaxTextureSize();

}  // namespace engine::machine
