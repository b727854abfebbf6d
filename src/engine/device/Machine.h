#pragma once
#include <cstdint>
#include <string>

// What can be known of the machine that the game runs on.
namespace engine::machine {

std::string Name();  // that its owner has given it
std::string Model();
std::string OperatingSystem();
std::string Language();  // such as "en"
std::string Processor();
int ProcessorCount();
int MemoryMegabytes();
uint64_t UsedMemory();  // by this program, in bytes

// Of the graphics that the window uses; nothing without one.
std::string GraphicsCard();
std::string GraphicsApi();
int GraphicsVersion();  // 30 for 3.0
int MaxTextureSize();

}  // namespace engine::machine
